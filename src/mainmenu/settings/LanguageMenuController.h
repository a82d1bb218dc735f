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
  FIELDS(LanguageMenuController, Menu)
  std::string selectedLanguage;
  FIELD(Ref<Slider>, languageSlider);
  FIELD(Ref<SceneObject>, notches);
  FIELD(Ref<Text>, languageText);
  FIELD(Ref<Button>, confirmButton);

  void Display() override;
  void OnLanguageSliderScrolled(float index);
  void Confirm();

 private:
  void Select(int index);
};
