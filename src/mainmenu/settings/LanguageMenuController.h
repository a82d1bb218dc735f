#pragma once
#include <string>

#include "app/Menu.h"

class Button;
class Slider;
class Text;

// The player picks one of the game's languages, a notch of the slider for each. The main scene is built anew
// in it. What a new language needs stands in content/texts/README.md.
class LanguageMenuController : public Menu {
 public:
  std::string selectedLanguage;
  Ref<Slider> languageSlider;
  Ref<SceneObject> notches;
  Ref<Text> languageText;
  Ref<Button> confirmButton;

  void Display() override;
  void OnLanguageSliderScrolled(float index);
  void Confirm();
  FIELDS(LanguageMenuController)

 private:
  void Select(int index);
};
