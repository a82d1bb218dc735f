#include <map>

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/text/Localization.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "tutorial/TutorialManager.h"

// The road of one cast, from the drop to the card action it costs, and the bonus of a spell card's variant.

namespace {

struct Cast {
  Ref<Card> spell;
  Ref<LaneController> lane;  // a cast is onto a lane or onto a slot
  Ref<PlayerCardSlot> slot;
  Ref<Card> target;  // the lane's top card, or the slot's card; none in a lane that the variant has emptied
};

enum class SpellCard { LeavesAfter, LeavesBefore, IsSentOffByTheEffect, IsTheEffectsBusiness };

struct Effect {
  Co (*begin)(const Cast& cast);
  SpellCard card = SpellCard::LeavesAfter;
};

const Effect& EffectOf(SpellName spell) {
  using enum CardAbility::CardName;
  using enum SpellCard;
#define SPELL(name, call)                                        \
  {                                                              \
    name, {                                                      \
      [](const Cast& cast) { return (void)cast, Spells().call; } \
    }                                                            \
  }
#define SPELL_CARD(name, call, card)                                   \
  {                                                                    \
    name, {                                                            \
      [](const Cast& cast) { return (void)cast, Spells().call; }, card \
    }                                                                  \
  }
  static const std::map<SpellName, Effect> effects{
      // onto a lane
      SPELL(Bloodgold, CoBloodgold(cast.lane)), SPELL(Impale, CoImpale(cast.spell, cast.lane)),
      SPELL(Deny, CoDeny(cast.spell, cast.lane)), SPELL(Cleave, CoCleave(cast.spell, cast.lane)),
      SPELL(Push, CoPush(cast.spell, cast.lane)), SPELL(Swap, CoSwap(cast.lane)),
      SPELL(Leech, CoLeech(cast.lane)), SPELL(Betrayal, CoBetrayal(cast.lane)),
      SPELL(Revenge, CoRevenge(cast.lane)), SPELL(Study, CoStudy(cast.lane)),
      SPELL(Mirror, CoMirror(cast.lane)), SPELL(Split, CoSplit(cast.spell, cast.lane)),
      SPELL(Stab, CoStab(cast.spell, cast.lane)), SPELL(Buff, CoBuff(cast.spell, cast.target)),
      SPELL(Crush, CoCrush(cast.lane)), SPELL(Weaken, CoWeaken(cast.spell, cast.lane)),
      SPELL(Equalize, CoEqualize(cast.spell, cast.lane)), SPELL(Profit, CoProfit(cast.spell, cast.lane)),
      SPELL(Greed, CoGreed(cast.spell, cast.lane)), SPELL(Discover, CoDiscover(cast.spell, cast.lane)),
      SPELL(Splinter, CoSplinter(cast.spell, cast.lane)), SPELL(Spark, CoSpark(cast.spell, cast.lane)),
      SPELL(Fuse, CoFuse(cast.spell, cast.lane)), SPELL(Overflow, CoOverflow(cast.spell, cast.lane)),
      SPELL(Bloodpact, CoBloodpact(cast.spell, cast.lane)), SPELL(Charm, CoCharm(cast.spell, cast.lane)),
      SPELL(Devour, CoDevour(cast.spell, cast.lane)), SPELL(Death, CoDeath(cast.spell, cast.lane)),
      SPELL_CARD(Ambush, CoAmbush(cast.spell, cast.lane), IsTheEffectsBusiness),
      SPELL_CARD(Pickpocket, CoPickpocket(cast.spell, cast.lane), IsTheEffectsBusiness),
      // onto a lane or onto a card in a slot
      SPELL(Morph, CoMorph(cast.target)), SPELL(Alchemy, CoAlchemy(cast.target)),
      // onto the hero
      SPELL(Sharpen, CoSharpen(cast.spell, cast.slot)), SPELL(Bash, CoBash(cast.spell, cast.slot)),
      SPELL(Horn, CoHorn(cast.spell)), SPELL(Vision, CoVision(cast.spell, cast.slot)),
      SPELL(Replenish, CoReplenish(cast.spell, cast.slot)), SPELL(Siphon, CoSiphon(cast.spell, cast.slot)),
      SPELL(Flee, CoFlee(cast.spell)), SPELL(Lash, CoLash(cast.spell)),
      SPELL(Deadlyshot, CoDeadlyshot(cast.spell)), SPELL(Heist, CoHeist(cast.spell)),
      SPELL(Support, CoSupport(cast.spell)), SPELL(Peek, CoPeek(cast.spell)),
      SPELL(Chaos, CoChaos(cast.spell)), SPELL(Leak, CoLeak(cast.spell)), SPELL(Vigor, CoVigor(cast.spell)),
      SPELL(Strength, CoStrength(cast.spell)), SPELL(Swipe, CoSwipe(cast.spell)),
      SPELL(Blades, CoBlades(cast.spell)), SPELL(Supply, CoSupply(cast.spell)), SPELL(Clear, CoPurge()),
      SPELL(Steal, CoSteal(cast.spell)), SPELL(Map, CoMap(cast.spell)),
      SPELL(Sacrifice, CoSacrifice(cast.spell)), SPELL(Favor, CoFavor()),
      SPELL_CARD(Doom, CoDoom(), LeavesBefore), SPELL_CARD(Shapeshift, CoShapeshift(), LeavesBefore),
      SPELL_CARD(Gaze, CoGaze(cast.spell), LeavesBefore),
      SPELL_CARD(Poison, CoPoison(cast.spell), LeavesBefore),
      SPELL_CARD(Barrage, CoBarrage(cast.spell), LeavesBefore),
      SPELL_CARD(Pray, CoPray(cast.spell), LeavesBefore),
      SPELL_CARD(Focus, CoFocus(cast.spell), LeavesBefore),
      SPELL_CARD(Frenzy, CoFrenzy(cast.spell), LeavesBefore),
      SPELL_CARD(Shackle, CoShackle(cast.spell), LeavesBefore),
      SPELL_CARD(Poise, CoPoise(cast.spell), LeavesBefore),
      SPELL_CARD(Aim, CoAim(cast.spell), IsTheEffectsBusiness),
      SPELL_CARD(Meditate, CoMeditate(cast.spell), IsSentOffByTheEffect),
      SPELL_CARD(Refresh, CoRefresh(cast.spell), IsSentOffByTheEffect)};
#undef SPELL
#undef SPELL_CARD
  return effects.at(spell);
}

SpellName NameOfSpell(const Ref<Card>& card) { return card->cardData->cardAbility->cardName; }

CardActionStatus StatusOfCast(const Ref<Card>& spellCard) {
  CardActionStatus status(true, true);
  status.cardActionType = CardActionStatus::CardActionType::spellUsed;
  status.draggedCard = spellCard;
  status.hasTriggeredCardVariantAction = Spells().CheckIfSpellCanActivateVariant(spellCard);
  return status;
}

void PlayCastSounds(const Ref<Card>& spellCard) {
  PlaySound(SoundName::SpellActivate);
  const CardUI::CardVariant variant = spellCard->cardUI->currentCardVariant;
  if (variant != CardUI::CardVariant::normal)
    PlaySound(EnumExtensions::ToEnum<SoundName>(Format("{0}Spell", {std::string(NameOf(variant))})));
}

void CountCast(SpellName spell) {
  Game().hasUsedSpellCard = true;
  ++Game().spellsCasted;
  if (Game().spellCardsUsed.Contains(spell)) Achieve(Achievement::achievement11);
  Game().spellCardsUsed.Add(spell);
  if (!CurrentGame().heroData->currentSpellCards.Contains(spell)) Achieve(Achievement::achievement18);
}

Co CoCast(ReturnCardActionStatus callback, CardActionStatus status, Cast cast, bool isCheck) {
  if (!status.hasTriggeredSpellAction && !status.hasTriggeredCardVariantAction) {
    callback({});
    co_return;
  }
  if (isCheck) {
    callback(status);
    co_return;
  }
  CardAbilityController& spells = Spells();
  const SpellName spell = NameOfSpell(cast.spell);
  const bool isBonusLast = spell == SpellName::Bloodpact && cast.lane;
  Lesson().OnMove(status);
  PlayCastSounds(cast.spell);
  co_await spells.CoActivateSpell(cast.spell);
  if (!isBonusLast) co_await spells.CoCheckSpellCardVariant(cast.spell);

  SpellCard card = SpellCard::LeavesAfter;
  if (status.hasTriggeredSpellAction) {
    const Effect& effect = EffectOf(spell);
    card = effect.card;
    if (card == SpellCard::LeavesBefore) co_await spells.CoRemoveSpellCard(cast.spell);
    cast.target = cast.lane ? cast.lane->TopCard() : cast.slot->currentCard;
    co_await effect.begin(cast);
  }
  if (isBonusLast) co_await spells.CoCheckSpellCardVariant(cast.spell);
  if (card == SpellCard::LeavesAfter) co_await spells.CoRemoveSpellCard(cast.spell);

  if (status.hasTriggeredSpellAction) CountCast(spell);  // before the run is saved
  Start(GameController::Instance->boardController, Board().CoPerfomCardAction());
  callback(status);
}

}  // namespace

Co CardAbilityController::CoMoveSpellFromCardSlotToLane(ReturnCardActionStatus callback, Ref<Card> spellCard,
                                                        Ref<LaneController> targetLane,
                                                        bool isDeathWarningCheck) {
  const bool isInBackpack = Board().GetPlayerCardSlot(SlotType::backpack)->currentCard == spellCard;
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
  const SpellCard card = EffectOf(spell).card;
  return card == SpellCard::LeavesBefore || card == SpellCard::IsSentOffByTheEffect;
}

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

Co CardAbilityController::CoCheckForActivations(Ref<Card> excludeCard) {
  for (const Ref<Card>& card : GetAllRevealedLaneAndSlotCards()) {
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
  for (int i = 0; i < 3; ++i) cards.Add(New<CardData>(ListExtensions::GetRandom(classes), 3));
  return CoShowAndShuffleIn(cards, PlaceOf(spellCard));
}

// Up to three monsters change values with as many items.
Co CoFoilBonus(Cards inPlay) {
  const auto pick = [&](auto isWanted) {
    Cards picked = inPlay.Where(
        [&](const Ref<Card>& card) { return card->CardHasValue() && !card->isBoss() && isWanted(card); });
    ExtensionMethods::Shuffle(picked);
    return picked.Slice(0, std::min(3, picked.Count()));
  };
  const Cards monsters = pick([](const Ref<Card>& card) { return card->isMonsterCard(); });
  const Cards items = pick([](const Ref<Card>& card) { return card->IsItemCard(); });
  const int swapCount = std::min(monsters.Count(), items.Count());
  if (swapCount == 0) co_return;
  for (int i = 0; i < swapCount; ++i) {
    const Ref<Card> monster = monsters[i], item = items[i];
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
  co_await Spells().CoCheckForActivations({});
}

}  // namespace

Co CardAbilityController::CoCheckSpellCardVariant(Ref<Card> spellCard) {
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
