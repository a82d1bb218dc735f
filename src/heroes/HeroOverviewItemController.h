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
  FIELDS(HeroOverviewItemController)
  Held<HeroData> heroData;
  FIELD(Ref<Text>, heroNameText, progressText);
  FIELD(Ref<Card>, heroCharCard, heroCard);
  FIELD(Ref<::InventoryItem>, InventoryItem);
  FIELD(Ref<SceneObject>, progressBar, progressBarBg);
  FIELD(Ref<Button>, button);
  FIELD(List<Ref<SceneObject>>, masterCoins);  // standard, advanced, expert, ascension
  Template HeroDetailMenuPrefab{"HeroDetailMenu"};

  void Setup(Held<HeroData> heroData);
  void UpdateProgressBar(int progress, int total);
  void ShowDetail();
};

// One that isn't there yet.
class HeroOverviewItemLockedController : public Component {
 public:
  FIELDS(HeroOverviewItemLockedController)
  FIELD(Ref<Text>, heroName);
};
