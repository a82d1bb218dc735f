/*
 * Turns a dropped spell card into a status that tells whether the spell, its variant's bonus or
 * both apply, and then plays it out. The two entries, for a lane and for a slot, fill in the
 * status and hand it to `CoCast`, which refuses, merely reports, or runs the steps in order. The
 * spell's page decides when the card leaves. The bonuses work on a list of revealed cards taken as
 * they begin, and those that set item values end with `CoCheckForActivations`, so that the new
 * values take effect. Board and run are shared state, so the order of the steps matters.
 */
#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/text/Localization.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/LessonRules.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellBook.h"
#include "table/spells/SpellSteps.h"

// The road of one cast, from the drop to the card action it costs, and the bonus of a spell card's variant.

namespace {

using SpellCard = SpellPage::SpellCard;

SpellName NameOfSpell(const Ref<Card>& card) { return card->cardData->cardAbility->cardName; }

CardActionStatus StatusOfCast(const Ref<Card>& spellCard) {
  CardActionStatus status(true, true);
  status.cardActionType = CardActionStatus::CardActionType::spellUsed;
  status.draggedCard = spellCard;
  status.hasTriggeredCardVariantAction = Spells().CheckIfSpellCanActivateVariant(spellCard);
  return status;
}

// The sound of a variant is found by name, so a new variant needs a `SoundName` spelled as the
// variant's name followed by Spell.
void PlayCastSounds(const Ref<Card>& spellCard) {
  PlaySound(SoundName::SpellActivate);
  const CardUI::CardVariant variant = spellCard->cardUI->currentCardVariant;
  if (variant != CardUI::CardVariant::normal)
    PlaySound(EnumExtensions::ToEnum<SoundName>(Format("{0}Spell", {std::string(NameOf(variant))})));
}

void CountCast(SpellName spell) {
  Game().hasUsedSpellCard = true;
  ++Game().spellsCasted;
  // Must look before the spell is added below, or the first cast would already count as a repeat.
  if (Game().spellCardsUsed.Contains(spell)) Achieve(Achievement::achievement11);
  Game().spellCardsUsed.Add(spell);
  if (!CurrentGame().heroData->currentSpellCards.Contains(spell)) Achieve(Achievement::achievement18);
}

// Calls back once on each path: with an empty status when neither spell nor variant applies, with
// the full one otherwise. A drop that triggers the variant alone still costs the card and the card
// action, but skips the effect and isn't counted as a cast.
Co CoCast(ReturnCardActionStatus callback, CardActionStatus status, Cast cast, bool isCheck) {
  if (!status.hasTriggeredSpellAction && !status.hasTriggeredCardVariantAction) {
    callback({});
    co_return;
  }
  // A check ends before anything on the board or in the run is touched.
  if (isCheck) {
    callback(status);
    co_return;
  }
  CardAbilityController& spells = Spells();
  const SpellName spell = NameOfSpell(cast.spell);
  // For this spell on a lane the bonus waits for the effect, and so picks its cards from the board
  // as the effect has left it.
  const bool isBonusLast = spell == SpellName::Bloodpact && cast.lane;
  Lesson().OnMove(status);
  PlayCastSounds(cast.spell);
  co_await spells.CoActivateSpell(cast.spell);
  if (!isBonusLast) co_await spells.CoCheckSpellCardVariant(cast.spell);

  SpellCard card = SpellCard::LeavesAfter;
  if (status.hasTriggeredSpellAction) {
    const SpellPage& page = *FindSpell(spell);
    card = page.card;
    if (card == SpellCard::LeavesBefore) co_await spells.CoRemoveSpellCard(cast.spell);
    // Read only now, because the variant's bonus may have removed the card that was on top when
    // the spell was dropped.
    cast.target = cast.lane ? cast.lane->TopCard() : cast.slot->currentCard;
    co_await page.effect(cast);
  }
  if (isBonusLast) co_await spells.CoCheckSpellCardVariant(cast.spell);
  if (card == SpellCard::LeavesAfter) co_await spells.CoRemoveSpellCard(cast.spell);

  if (status.hasTriggeredSpellAction) CountCast(spell);  // before the run is saved
  // Started on the board controller and not awaited, so the callback doesn't wait for the card
  // action to end.
  Start(GameController::Instance->boardController, Board().CoPerfomCardAction());
  callback(status);
}

}  // namespace

Co CardAbilityController::CoMoveSpellFromCardSlotToLane(ReturnCardActionStatus callback, Ref<Card> spellCard,
                                                        Ref<LaneController> targetLane,
                                                        bool isDeathWarningCheck) {
  const bool isInBackpack = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard == spellCard;
  // A hero spell is turned away here, before its variant is looked at. Another spell on an
  // unsuitable lane can still go through for the bonus alone.
  if (isInBackpack || GetSpellTargetType(spellCard) == SpellTargetType::Hero) {
    callback({});
    co_return;
  }
  CardActionStatus status = StatusOfCast(spellCard);
  status.targetLane = targetLane;
  status.hasTriggeredSpellAction = CheckIfSpellCanBeUsedOnLane(spellCard, targetLane, status);
  co_await CoCast(callback, status, {spellCard, targetLane, {}, {}}, isDeathWarningCheck);
}

Co CardAbilityController::CoMoveSpellFromCardSlotToCardSlot(ReturnCardActionStatus callback,
                                                            Ref<Card> spellCard,
                                                            Ref<PlayerCardSlot> targetSlot,
                                                            bool isDeathWarningCheck) {
  if (Board().GetPlayerCardSlot(SlotType::backpack)->currentCard == spellCard) {
    callback({});
    co_return;
  }
  CardActionStatus status = StatusOfCast(spellCard);
  status.hasTriggeredSpellAction = CheckIfSpellCanBeUsedOnSlot(spellCard, targetSlot, status);
  co_await CoCast(callback, status, {spellCard, {}, targetSlot, {}}, isDeathWarningCheck);
}

// ---------------------------------------------------------------- the spell card

bool CardAbilityController::LeavesBeforeEffect(SpellName spell) {
  const SpellPage* const page = FindSpell(spell);
  return page && (page->card == SpellCard::LeavesBefore || page->card == SpellCard::IsSentOffByTheEffect);
}

// Just the show: the card remains in play until `CoRemoveSpellCard`, or the effect, deals with it.
Co CardAbilityController::CoActivateSpell(Ref<Card> spellCard) {
  Game().CreateUIParticle("UISpellParticle", PlaceOf(spellCard));
  co_await spellCard->cardUI->CoDissolveSpell();
}

Co CardAbilityController::CoRemoveSpellCard(Ref<Card> spellCard) {
  if (!IsInPlay(spellCard)) co_return;  // a card dealt above its slot may have destroyed it
  if (!CanUseItem(ItemName::Tome)) {
    co_await spellCard->CoRemoveCard(true, false, true);
    co_return;
  }
  RestItem(ItemName::Tome);
  co_await Seconds(0.1f);
  const bool couldPlay = Game().canPlay;  // not when the spell's effect is still to come
  Game().canPlay = false;
  co_await spellCard->cardUI->CoResolveSpell();
  const Ref<PlayerCardSlot> slot = spellCard->currentPlayerCardSlot;
  // With the Tome the card is kept, in one of three ways: still in its slot it is laid back; if
  // the slot has been emptied it is put in again; without a slot, or with another card there, its
  // data goes into the deck.
  if (slot && slot->currentCard == spellCard) {
    co_await CoLayBack(spellCard);
  } else if (slot && !slot->currentCard) {
    spellCard->cardUI->ToggleDrag(false);
    co_await slot->CoAddCardToSlot(spellCard);
  } else {
    Board().InsertIntoDeck(spellCard->GetCardData());
    co_await spellCard->CoReturnToDeckAnimation(1, true);
  }
  if (couldPlay) AllowPlay();
}

Co CardAbilityController::CoRemoveCard(Ref<Card> targetCard, bool forceDissolve, bool forceRemove) {
  return targetCard->CoRemoveCard(forceDissolve, forceRemove, false);
}

// Settles cards whose values have changed. A slot card worth 1 or more is used again, one at 0 is
// consumed, and a lane card at 0 is dissolved; a lane card with value left stays as it is. Spells
// never count as spent.
Co CardAbilityController::CoCheckForActivations(Ref<Card> excludeCard) {
  for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards()) {
    // The list was taken before the loop, and settling one card may have removed another.
    if (!IsInPlay(card) || card->cardClass == CardClass::chest || card == excludeCard) continue;
    const bool isSpent = card->cardClass != CardClass::spell && card->GetCardValue() == 0;
    if (card->currentPlayerCardSlot && card->GetCardValue() >= 1) {
      co_await CoUseAgain(card);
    } else if (card->currentPlayerCardSlot && isSpent) {
      co_await Board().CoConsumeCard(card, false);
    } else if (card->currentLane && isSpent) {
      co_await CoRemoveCard(card, true, false);
    }
  }
  co_await NextFrame();
}

// ---------------------------------------------------------------- what the variants add

namespace {

using Cards = List<Ref<Card>>;

Co CoHoloBonus(Cards inPlay) {
  const Cards targets = inPlay.Where(IsAttackable);
  if (targets.IsEmpty()) co_return;
  co_await CoHitAll(targets, CardAbilityController::variantAmount, true, "");
  co_await Board().CoCheckForHiddenCard();
}

Co CoPolyBonus(Cards inPlay) {
  for (const Ref<Card>& card : inPlay)
    if (card->IsItemCard()) RaiseValue(card, CardAbilityController::variantAmount);
  co_await Spells().CoCheckForActivations({});
}

Co CoGoldBonus(Cards inPlay) {
  // Two coins and one gold spell give a count of 3, and at 3 gold each that makes 9. With none of
  // them in play the amount is 0.
  const int count = inPlay.CountOf([](const Ref<Card>& card) {
    return card->cardClass == CardClass::coin ||
           (card->cardClass == CardClass::spell &&
            card->cardUI->currentCardVariant == CardUI::CardVariant::gold);
  });
  return Game().CoCoinCollectAnimation(Board().heroCard, CardAbilityController::variantAmount * count, false);
}

Co CoNegativeBonus(Ref<Card> spellCard) {
  static const List<CardClass> classes{CardClass::sword, CardClass::shield, CardClass::potion,
                                       CardClass::coin};
  List<Held<CardData>> cards;
  // Each class is drawn on its own, so the same one may come up more than once. These numbers
  // don't follow `variantAmount`.
  for (int i = 0; i < 3; ++i) cards.Add(New<CardData>(ListExtensions::GetRandom(classes), 3));
  return CoShowAndShuffleIn(cards, PlaceOf(spellCard));
}

// Up to three monsters change values with as many items.
Co CoFoilBonus(Cards inPlay) {
  const auto pick = [&](auto isWanted) {
    Cards picked = inPlay.Where(
        [&](const Ref<Card>& card) { return card->CardHasValue() && !card->isBoss() && isWanted(card); });
    // Shuffling before the cut makes the choice random when more than three cards qualify.
    ExtensionMethods::Shuffle(picked);
    return picked.Slice(0, std::min(3, picked.Count()));
  };
  const Cards monsters = pick([](const Ref<Card>& card) { return card->isMonsterCard(); });
  const Cards items = pick([](const Ref<Card>& card) { return card->IsItemCard(); });
  // Five monsters and two items give picks of 3 and 2, hence two swaps; the third monster keeps
  // its value.
  const int swapCount = std::min(monsters.Count(), items.Count());
  if (swapCount == 0) co_return;
  for (int i = 0; i < swapCount; ++i) {
    const Ref<Card> monster = monsters[i], item = items[i];
    // Kept aside because the next line overwrites it: a monster of 8 and a sword of 3 end as 3 and
    // 8.
    const int monsterValue = monster->GetCardValue();
    ChangeValue(monster, item->GetCardValue());
    ChangeValue(item, monsterValue);
    Game().DisplayTrail(monster->object, item->object);
    Game().DisplayTrail(item->object, monster->object);
    co_await Seconds(0.3f);
    ShowFx("SWAP_CARD_VALUE_FX", monster);
    ShowFx("SWAP_CARD_VALUE_FX", item);
    co_await Seconds(1);
  }
  Hud().UpdateUI();
  // Comes after the last swap, so that no picked card is used up while others still wait for their
  // turn.
  co_await Spells().CoCheckForActivations({});
}

}  // namespace

Co CardAbilityController::CoCheckSpellCardVariant(Ref<Card> spellCard) {
  // Taken before the bonus starts, so cards revealed while it runs don't share in it.
  const Cards inPlay = GetAllRevealedLaneAndSlotCards();
  switch (spellCard->cardUI->currentCardVariant) {
    case CardUI::CardVariant::normal:
      break;
    case CardUI::CardVariant::holo:
      co_await CoHoloBonus(inPlay);
      break;
    case CardUI::CardVariant::poly:
      co_await CoPolyBonus(inPlay);
      break;
    case CardUI::CardVariant::gold:
      co_await CoGoldBonus(inPlay);
      break;
    case CardUI::CardVariant::negative:
      co_await CoNegativeBonus(spellCard);
      break;
    case CardUI::CardVariant::foil:
      co_await CoFoilBonus(inPlay);
      break;
  }
}
