#pragma once
#include <string>
#include <string_view>

// Whole files in the player's own folder. Writing returns at once: the disk's work is done beside the game,
// into a new file that then takes the old one's place, and the last good one is kept. `WaitForDisk` is for
// the moment the app pauses.
class Files {
 public:
  static bool Exists(const std::string& name);
  // The newest version that can be read whole; a damaged file falls back on the one kept before it.
  static bool Read(const std::string& name, std::string& bytes);
  // What was written last, also while it is still on its way. `path` gets the file's full path.
  static bool Write(const std::string& name, std::string bytes, std::string* path = nullptr);
  static bool Delete(const std::string& name);
  static void WaitForDisk();
  static std::string Folder();
  static void SetFolder(std::string path);  // tests; otherwise the system's folder for the app's data
};

// What is shipped with the game: scenes, templates, texts, pictures. Read only.
class Assets {
 public:
  static bool Exists(std::string_view path);
  static std::string Read(std::string_view path);  // absent: throws `Gone` with the path
  static std::string Folder();
};
