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
  FIELDS(DifficultyMenuController, Menu)
  Held<GameMode> gameMode;
  float difficutly = 1;
  FIELD(Ref<Slider>, slider);
  FIELD(Ref<Text>, headlineText, difficultyText);
  FIELD(Ref<Button>, playButton);
  FIELD(Ref<SceneObject>, playButtonText, lockIcon);

  void Display(Held<GameMode> gameMode);
  void OnSliderScrolled();
  void UpdateHeadlineText(int difficulty);
  void Play();
};
