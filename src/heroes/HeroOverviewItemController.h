#pragma once
#include "gamedata/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;
class Card;
class InventoryItem;
class Text;

// A hero that the player owns, in the list of heroes: the own cards, the mastered modes, and how much of all
// there is to earn has been earned.
class HeroOverviewItemController : public Component {
 public:
  Held<HeroData> heroData;
  Ref<Text> heroNameText, progressText;
  Ref<Card> heroCharCard, heroCard;
  Ref<::InventoryItem> InventoryItem;
  Ref<SceneObject> progressBar, progressBarBg;
  Ref<Button> button;
  List<Ref<SceneObject>> masterCoins;  // standard, advanced, expert, ascension
  Template HeroDetailMenuPrefab{"HeroDetailMenu"};

  void Setup(Held<HeroData> heroData);
  void UpdateProgressBar(int progress, int total);
  void ShowDetail();
  FIELDS(HeroOverviewItemController)
};

// One that isn't there yet.
class HeroOverviewItemLockedController : public Component {
 public:
  Ref<Text> heroName;
  FIELDS(HeroOverviewItemLockedController)
};
