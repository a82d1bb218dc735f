#pragma once
#include "app/FMODAudioManager.h"
#include "app/Menu.h"
#include "platform/drawing/Sprite.h"
#include "platform/scenes/Template.h"

class Button;
class Image;
class Slider;
class Text;

// Pauses a run: says which game is played, sets the volumes and the way cards are moved, and leads on to the
// tavern, a new run, the rules, the quests and the report of faults. `UIController` opens it.
class PauseMenuController : public Menu {
 public:
  FIELDS(PauseMenuController, Menu)
  FIELD(Ref<Button>, RestartButton, QuitButton, DebugButton, DailyQuestButton, tutorialButton,
        continueButton);
  FIELD(Ref<Text>, restartButtonText, modeText);
  FIELD(Ref<Slider>, soundSlider, musicSlider, interactionSlider);
  FIELD(Ref<SceneObject>, interactionSliderUI, moreUI);
  FIELD(Ref<Image>, bannerImg, modeIcon);
  FIELD(Atlas, menuAtlas);
  Template DailyQuestMenuPrefab{"DailyQuestMenu"}, VersionMenuPrefab{"VersionMenu"},
      DebugMenuPrefab{"DebugMenu"};

  void Display() override;
  void Close() override;  // the run goes on
  void Restart();         // gives it up for a new one
  void Quit();            // it waits for the player's return
  void Tutorial();
  void DisplayDailyQuests();
  void SendDebugLog();
  Co CoCheckVersion();
  void OnSoundSliderScrolled(float amount);
  void OnMusicSliderScrolled(float amount);
  void OnInteractionSliderScrolled(float amount);

 private:
  void ListenToControls();
  void HideWhatIsNotOffered();
  void ShowGame();
  static void ChangeVolume(FMODAudioManager::FMODVolumeType type, float amount);
};
