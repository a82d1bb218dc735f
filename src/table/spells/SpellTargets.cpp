/*
 * Decides where a held spell may be cast and which cards the preview lights up. The rules come
 * from the spell's page in the book: its place says hero, lane or slot, and its takesLane or
 * takesTopCard judges a single lane. The two checks for slot and lane also fill the status that
 * the caller hands in. The preview puts the same lane check to each lane that has a top card, and
 * gathers cards from those that pass.
 */
#include "platform/base/Log.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellBook.h"

// Where a spell can be cast, and what stays lit while it is held: what a cast there would touch.

namespace {

using enum CardAbility::CardName;
using Target = CardAbilityController::SpellTargetType;
using Place = SpellPage::Place;
using LaneRef = Ref<LaneController>;
using Cards = List<Ref<Card>>;

SpellName SpellOf(const Ref<Card>& card) { return card->cardData->cardAbility->cardName; }

// One that the book doesn't know is cast nowhere.
bool IsCastOn(Place place, const Ref<Card>& spellCard) {
  const SpellPage* const page = FindSpell(SpellOf(spellCard));
  return page && page->target.place == place;
}

// In a lane that takes the spell.
Cards Touched(SpellName spell, const LaneRef& lane) {
  // Call this for a lane that has passed the check: the page is used below without a test, and a
  // spell without a page never passes.
  const Cards revealed = lane->currentLaneCards.Where(IsRevealed);
  if (spell == Stab || FindSpell(spell)->target.takesLane) return revealed;
  if (spell == Greed)
    return revealed.Where([](const Ref<Card>& card) { return card->cardClass == CardClass::coin; });
  // The lane may well accept the spell, yet with nothing hidden in it there is nothing to light.
  if (spell == Discover && !lane->currentLaneCards.Any(IsHidden)) return {};
  return {lane->TopCard()};
}

}  // namespace

// Lane is also the answer for a spell that has no page.
Target CardAbilityController::GetSpellTargetType(Ref<Card> spellCard) const {
  if (IsCastOn(Place::LaneOrSlot, spellCard)) return Target::LaneOrEquippedCard;
  return IsCastOn(Place::Hero, spellCard) ? Target::Hero : Target::Lane;
}

bool CardAbilityController::CheckIfSpellCanActivateVariant(Ref<Card> spellCard) const {
  return spellCard->cardUI->currentCardVariant != CardUI::CardVariant::normal;
}

bool CardAbilityController::CanSpellBeUsedOnHero(Ref<Card> spellCard) const {
  // A card showing another variant than the normal one goes on the hero whatever its page says.
  return CheckIfSpellCanActivateVariant(spellCard) || IsCastOn(Place::Hero, spellCard);
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnSlot(Ref<Card> spellCard, Ref<PlayerCardSlot> targetSlot,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  const bool isHero = targetSlot->playerCardSlotType == SlotType::hero;
  if (IsCastOn(Place::LaneOrSlot, spellCard)) return !isHero && targetSlot->currentCard;
  // This only reports. The next line then refuses the spell, since without a page it is cast on no
  // place.
  if (!FindSpell(spell)) LogError(NameOf(spell) + " NOT IMPLEMENTED");
  if (!isHero || !IsCastOn(Place::Hero, spellCard)) return false;
  if (spell == Siphon) status.healAmount = GetSiphoneHealthAmount(spellCard);
  return true;
}

bool CardAbilityController::CheckIfSpellCanBeUsedOnLane(Ref<Card> spellCard, LaneRef targetLane,
                                                        CardActionStatus& status) const {
  const SpellName spell = SpellOf(spellCard);
  // Filled in before the lane is judged, so these cards stand in the status even when the answer
  // is false.
  if (spell == Cleave) status.targetCards = GetAttackableCardsInAdjacentLanes(GetAdjacentLanes(targetLane));
  const SpellPage* const page = FindSpell(spell);
  // A rule for the whole lane takes precedence, and then no single target card is set.
  if (page && page->target.takesLane) return page->target.takesLane(targetLane);

  const Ref<Card> top = targetLane->TopCard();
  if (!page || !page->target.takesTopCard || !top || !page->target.takesTopCard(top)) return false;
  status.targetCard = top;
  return true;
}

SpellTargetInfo CardAbilityController::GetTargetCardsForSpell(Ref<Card> spellCard) const {
  const SpellName spell = SpellOf(spellCard);
  SpellTargetInfo info;
  info.canTargetAllLanes = spell == Push || spell == Crush;
  // For these two the flag says it all, and the list stays empty.
  if (info.canTargetAllLanes) return info;
  // The status is a throwaway here: only the verdict counts.
  for (const LaneRef& lane : Board().lanes)
    if (CardActionStatus status; lane->TopCard() && CheckIfSpellCanBeUsedOnLane(spellCard, lane, status))
      info.targetCards.AddAll(Touched(spell, lane));
  if (GetSpellTargetType(spellCard) == Target::LaneOrEquippedCard)
    info.targetCards.AddAll(GetAllPlayerSlotCards());
  return info;
}
