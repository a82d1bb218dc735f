/*
 * Shows the hero of a challenge with the spells and items he carries. Setup fills the hero card
 * first, adjusts its health for one challenge type, then goes through the spell and item views by
 * index and hides those with nothing to show. The spell display is shared with the menu where
 * spells are given up, so both look alike.
 */
#include "live/challenges/ChallengesHeroItemController.h"

#include "collection/SpellViews.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/HeroViews.h"
#include "table/items/InventoryItem.h"

DESCRIBE(ChallengesHeroItemController)

namespace {

// Death takes three of his health for each game that was won.
void ShowHealth(const Ref<Card>& hero, int games) {
  // The first game gives 13, the second 10 and the fifth 1. The card and its data are set alike,
  // with current health equal to the maximum, so he appears unhurt.
  hero->cardData->health = hero->cardData->maxHealth = hero->health = hero->maxHealth = 13 - 3 * (games - 1);
  hero->cardUI->UpdateUI();
  hero->cardUI->SetDamageDisplay(0);
  hero->cardUI->cardHealthUnderlay->object->SetActive(true);
}

}  // namespace

void ShowChallengeSpell(const Ref<Card>& card, CardAbility::CardName spell) {
  ShowSpell(card, spell);
  card->cardUI->valueText->object->SetActive(false);
  card->cardUI->cardNameText->object->SetActive(false);
}

void ChallengesHeroItemController::Setup(Held<ChallengeData> challenge) {
  using Type = ChallengeTypeData::ChallengeType;
  const GameDataManager& data = *GameDataManager::Instance;
  heroNameText->SetText(NameOfHero(challenge->HeroName));
  ShowHero(heroCard, data.GetHeroDataFromHeroName(challenge->HeroName));
  // This follows ShowHero so that the reduced health is the last value written to the card.
  if (challenge->challengeType == Type::DeathsDeal) ShowHealth(heroCard, challenge->Games());

  const bool isBare = challenge->challengeType == Type::BareBones;
  // The range is tested first, so a view beyond the names never reads one. Removed names count
  // only for bare bones; for the other types those lists are ignored. A removed name leaves its
  // view hidden and the later ones in place.
  const auto isCarried = [&](int i, const auto& names, const auto& removed) {
    return i < names.Count() && !(isBare && removed.Contains(names[i]));
  };
  for (int i = 0; i < heroSpellCards.Count(); ++i) {
    const bool isShown = isCarried(i, challenge->heroCardNames, challenge->removedCardNames);
    heroSpellCards[i]->object->SetActive(isShown);
    if (isShown) ShowChallengeSpell(heroSpellCards[i], challenge->heroCardNames[i]);
  }
  for (int i = 0; i < heroItems.Count(); ++i) {
    const bool isShown = isCarried(i, challenge->heroItemNames, challenge->removedItemNames);
    heroItems[i]->object->SetActive(isShown);
    if (isShown) heroItems[i]->Setup(data.GetInventoryItemDataFromName(challenge->heroItemNames[i]));
  }
}
