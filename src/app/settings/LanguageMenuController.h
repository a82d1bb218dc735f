#pragma once
#include "app/Menu.h"

class Button;
class Slider;
class Text;

// The player picks one of the game's languages. The main scene is built anew in it. What a new language needs
// stands in content/texts/README.md.
class LanguageMenuController : public Menu {
 public:
  // As the preference "language" and the folders of content/texts call them.
  ENUM(Languages, English, German, Spanish, Portuguese, Russian, Japanese, ChineseSimplified)

  Languages selectedLanguage = Languages::English;
  Ref<Slider> languageSlider;
  Ref<Text> languageText;
  Ref<Button> confirmButton, closeButton;

  void Display();
  void OnLanguageSliderScrolled(float index);
  void Confirm();
  FIELDS(LanguageMenuController)

 private:
  void Select(Languages language);
};
