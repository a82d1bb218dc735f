#pragma once
#include <functional>
#include <string>

#include "table/run/RunStart.h"

// How a menu looks when it is full: `./play --show ResultMenu` puts it on screen alone, over the scene it
// belongs to, with a player in the middle of his collection. Each folder's menus have a file here,
// `RunScreensSamples.cpp` and so on, with a line for each menu and for each of its faces worth a look:
//
//   const Sample resultLost("ResultMenu.lost", {.mode = GameMode::Mode::expert},
//                           [] { Hud().DisplayResultMenu(false); });
//   const Sample settings("SettingsMenu", "MainScene",
//                         [] { Create<SettingsMenuController>("SettingsMenu")->Display(); });
//
// The player's own save is never touched.
class Sample {
 public:
  Sample(std::string name, const RunStart& run, std::function<void()> show);       // over the table
  Sample(std::string name, const std::string& scene, std::function<void()> show);  // over another scene
  Sample(const Sample&) = delete;
  Sample& operator=(const Sample&) = delete;

  static const Sample* Find(const std::string& name);
  static List<std::string> Names();

  // Loads the scene, waits until it is ready, and shows the sample: called before every frame until it is
  // true.
  bool Show() const;

 private:
  void SetUp() const;
  std::string name, scene;
  RunStart run;
  std::function<void()> show;
  mutable bool isSetUp = false;
};

// A folder for the files of a program that only shows something; it goes with the program.
class SampleFolder {
 public:
  SampleFolder();
  ~SampleFolder();
  SampleFolder(const SampleFolder&) = delete;
  SampleFolder& operator=(const SampleFolder&) = delete;

 private:
  std::string path;
};
