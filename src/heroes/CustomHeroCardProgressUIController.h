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
  FIELDS(CustomHeroCardProgressUIController)
  Held<HeroData> heroData;
  Held<HeroProgressionData> heroProgressionData;
  FIELD(List<Ref<SceneObject>>, masterCoins);  // standard, advanced, expert, ascension
  FIELD(Ref<Image>, lockIcon);
  FIELD(Ref<SceneObject>, cardPack, progressBar, progressBarBg);
  FIELD(Ref<Card>, card);
  FIELD(Ref<Text>, progressBarText, activateButtonText);
  FIELD(Ref<Button>, unlockButton, activateButton);

  void Setup(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData);
  void Unlock();
  void ToggleActive();
  void ToggleCustomCardStateTo(bool isActive);  // the next save keeps it

 protected:
  void OnCreated() override;

 private:
  void UpdateMasterCoins();
  void DisplayCustomCard();
  void UpdateButtons();
};
