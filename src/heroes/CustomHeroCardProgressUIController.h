#pragma once
#include "gamedata/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/HeroProgressionData.h"

class Button;
class Card;
class Image;
class Text;

// The legendary picture that a hero earns by mastering three modes and the ascension.
class CustomHeroCardProgressUIController : public Component {
 public:
  Held<HeroData> heroData;
  Held<HeroProgressionData> heroProgressionData;
  List<Ref<SceneObject>> masterCoins;  // standard, advanced, expert, ascension
  Ref<Image> lockIcon;
  Ref<SceneObject> cardPack, progressBar, progressBarBg;
  Ref<Card> card;
  Ref<Text> progressBarText, activateButtonText;
  Ref<Button> unlockButton, activateButton;

  void Setup(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
  void Unlock();
  void ToggleActive();
  void ToggleCustomCardStateTo(bool isActive);  // the next save keeps it
  FIELDS(CustomHeroCardProgressUIController)

 protected:
  void OnCreated() override;

 private:
  void UpdateMasterCoins();
  void DisplayCustomCard();
  void UpdateButtons();
};
