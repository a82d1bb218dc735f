#pragma once
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;
class Card;
class HeroSelectionMenuController;
class InventoryItem;
class Text;

// A hero in the choice of who plays: the card, the own spell and item, and how the hero has fared in this
// mode.
class HeroSelectionMenuSlotController : public Component {
 public:
  FIELDS(HeroSelectionMenuSlotController)
  Held<HeroData> heroData;  // of the heroes' table itself
  Ref<::HeroSelectionMenuController> HeroSelectionMenuController;
  FIELD(Ref<Text>, heroText, highscoreText);
  FIELD(Ref<Card>, heroCharCard, spellCard);
  FIELD(Ref<InventoryItem>, inventoryItem);
  FIELD(Ref<SceneObject>, ascensionUI);
  FIELD(Ref<Button>, playButton);

  void Setup(Held<HeroData> heroData, Held<GameMode> gameMode);
  void Play();

 private:
  std::string HighscoreText(const GameMode& gameMode) const;
  void ShowAsChampion();
};
