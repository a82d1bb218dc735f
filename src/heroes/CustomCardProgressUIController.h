#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/HeroProgressionData.h"

class Button;
class Card;
class Image;
class Text;

// A win that counts towards a hero's own sword or shield, with a tick once it is won.
class CustomCardProgressTaskUIController : public Component {
 public:
  FIELDS(CustomCardProgressTaskUIController)
  FIELD(Ref<Text>, taskText);
  FIELD(Ref<Image>, taskIcon);
  void Setup(const HeroProgressionCardUnlockRequirementData& requirement, bool isCompleted);
};

// The sword or shield that a hero can earn: which wins it takes, how many there are, and once it is there the
// switch that lets the hero carry it.
class CustomCardProgressUIController : public Component {
 public:
  FIELDS(CustomCardProgressUIController)
  CardData::CardClass customCardClass = CardData::CardClass::sword;
  Held<HeroData> heroData;
  Held<HeroProgressionData> heroProgressionData;
  FIELD(Ref<Text>, progressHeadlineText, heroCardHeadlineText, progressBarText, activateButtonText);
  FIELD(Ref<SceneObject>, cardPack, progressBar, progressBarBg);
  FIELD(Ref<Card>, card);
  FIELD(List<Ref<CustomCardProgressTaskUIController>>, taskUIs);
  FIELD(Ref<Button>, unlockButton, activateButton);
  Template cardUnlockMenu{"PackUnlockMenu"};

  void Setup(Held<HeroData> heroData, Held<HeroProgressionData> heroProgressionData,
             CardData::CardClass customCardClass);
  void Unlock();
  void ToggleCustomCardState();
  void ToggleCustomCardStateTo(bool isActive);  // the next save keeps it

 protected:
  void OnCreated() override;

 private:
  void ShowCard();
  void ShowTasks();
  Co CoUnlock();
  bool IsSword() const { return customCardClass == CardData::CardClass::sword; }
  bool& IsUnlocked() const;
  bool& IsActive() const;
};
