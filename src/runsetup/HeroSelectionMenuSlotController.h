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
  Held<HeroData> heroData;  // of the heroes' table itself
  Ref<::HeroSelectionMenuController> HeroSelectionMenuController;
  Ref<Text> heroText, highscoreText;
  Ref<Card> heroCharCard, spellCard;
  Ref<InventoryItem> inventoryItem;
  Ref<SceneObject> ascensionUI;
  Ref<Button> playButton;

  void Setup(Held<HeroData> heroData, Held<GameMode> gameMode);
  void Play();
  FIELDS(HeroSelectionMenuSlotController)

 private:
  std::string HighscoreText(const GameMode& gameMode) const;
  void ShowAsChampion();
};
