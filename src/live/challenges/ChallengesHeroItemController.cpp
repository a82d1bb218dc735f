#include "live/challenges/ChallengesHeroItemController.h"

#include "app/heroes/HeroViews.h"
#include "board/Card.h"
#include "board/GameDataManager.h"
#include "cards/CardUI.h"
#include "collection/SpellViews.h"
#include "items/InventoryItem.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"

DESCRIBE(ChallengesHeroItemController, heroNameText, heroCard, heroSpellCards, heroItems)

namespace {

// Death takes three of his health for each game that was won.
void ShowHealth(const Ref<Card>& hero, int games) {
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
  if (challenge->challengeType == Type::DeathsDeal) ShowHealth(heroCard, challenge->Games());

  const bool isBare = challenge->challengeType == Type::BareBones;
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
