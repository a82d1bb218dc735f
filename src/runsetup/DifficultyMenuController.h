#pragma once
#include "app/Menu.h"
#include "gamedata/GameMode.h"

class Button;
class Slider;
class Text;

// How hard shall it be? The last step of the modes with difficulties: the slider shows them all, and the ones
// that the hero hasn't earned yet can't be played.
class DifficultyMenuController : public Menu {
 public:
  Held<GameMode> gameMode;
  float difficutly = 1;
  Ref<Slider> slider;
  Ref<Text> headlineText, difficultyText;
  Ref<Button> playButton;
  Ref<SceneObject> playButtonText, lockIcon;

  void Display(Held<GameMode> gameMode);
  void OnSliderScrolled();
  void UpdateHeadlineText(int difficulty);
  void Play();
  FIELDS(DifficultyMenuController)
};
