/*
 * Runs the abilities of stickers and changes cards, deck, lanes and hero accordingly. A table ties
 * sticker names to routines and to the moments at which they are due. CoActAt reads it: at a
 * reveal or a draw it goes through the card, which is asked to activate its stickers, while at a
 * removal it calls the routines directly. The routines for moves, for shuffling back and for the
 * removal of other cards are not in the table and are called by name. Amounts come from the
 * sticker data, whose two numbers mean something different from one routine to the next.
 */
#include "table/spells/StickerAbilityController.h"

#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/scenes/Pool.h"
#include "playerdata/GameDataManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/spells/StickerController.h"

DESCRIBE(StickerAbilityController)

namespace {

bool IsPlainMonster(const Ref<Card>& card) { return card->isMonsterCard() && !card->isBoss(); }

// A boss's help is none of the player's doing: no quest counts it among the values that he has raised.
void RaiseForNoQuest(const Ref<Card>& card, int amount) {
  // RaiseValue runs through without waiting, so no other coroutine can raise a value between
  // saving and restoring the count.
  const int raised = Game().cardValuesIncreased;
  RaiseValue(card, amount, nullptr);
  Game().cardValuesIncreased = raised;
}

// Nothing here limits the stickers on a card, so callers first pick one that has at most one.
void AddStickerFrom(const Ref<Card>& to) {
  Board().AddStickerToCard(to);
  Bounce(to);
  ShowFx("ADD_STICKER_FX", to);
}

}  // namespace

// ---------------------------------------------------------------- when they act

namespace {

using Moment = StickerAbilityController::Moment;

// The stickers with an ability of their own. All others are but asked for by the rules that they change.
struct Ability {
  StickerName name;
  Co (*act)(Held<StickerData> sticker, Ref<Card> card);
  // An empty list means that CoActAt never finds the ability due. It can still be run through
  // CoActivateStickerOnCard.
  List<Moment> moments;
  bool isJoining = false;  // acts whenever one of its card's abilities does
};
const List<Ability>& Abilities() {
  using enum StickerData::StickerName;
  using enum StickerAbilityController::Moment;
// Wraps a call into a lambda without captures, so that it fits the plain function pointer in
// Ability. The casts to void keep quiet about parameters that a call doesn't use.
#define ABILITY(call) \
  [](Held<StickerData> sticker, Ref<Card> card) { return (void)sticker, (void)card, Stickers().call; }
  // Built once and kept, so the pointers that AbilityOf hands out stay valid. The order of the
  // rows is the order in which abilities act at a removal.
  static const List<Ability> abilities{{hoerni, ABILITY(CoHoerni(sticker, card)), {}},  // counts card actions
                                       {rage, ABILITY(CoRage(sticker, card)), {}, true},
                                       {drybones, ABILITY(CoDryBones(sticker, card)), {Reveal, Draw}, true},
                                       {bat, ABILITY(CoBat(sticker, card)), {Draw}, true},
                                       {ogor, ABILITY(CoOgor(sticker, card)), {Reveal}, true},
                                       {souleater, ABILITY(CoSoulEater(sticker)), {Reveal, Draw}, true},
                                       {goblinqueen, ABILITY(CoGoblinQueen(card)), {Reveal, Draw}, true},
                                       {slime, ABILITY(CoSlime(card)), {Removal}},
                                       {StickerAddOnRemove, ABILITY(CoStickerAddOnRemove(card)), {Removal}},
                                       {HeroMaxHealthReduce, ABILITY(CoHeroMaxHealthReduce()), {Removal}}};
#undef ABILITY
  return abilities;
}
const Ability* AbilityOf(StickerName name) {
  for (const Ability& ability : Abilities())
    if (ability.name == name) return &ability;
  return nullptr;
}

}  // namespace

Co StickerAbilityController::CoActivateStickerOnCard(Held<StickerData> stickerData, Ref<Card> card) {
  // This comes before the lookup, so a covered, hidden or departed card does nothing, even with a
  // sticker that would throw below.
  if (!IsInPlay(card) || card->IsCovered() || card->isHidden) co_return;
  const Ability* const ability = AbilityOf(stickerData->stickerName);
  if (!ability) throw std::out_of_range("no ability of the sticker " + NameOf(stickerData->stickerName));
  co_await ability->act(stickerData, card);
}

Co StickerAbilityController::CoActAt(Moment moment, Ref<Card> card) {
  if (moment == Moment::Removal) {  // each of them once, in this order
    // Goes by the table and not by the card's stickers, so two of the same name act once. The
    // routines are called directly because CoActivateStickerOnCard turns away a card that is no
    // longer in play.
    for (const Ability& ability : Abilities())
      if (ability.moments.Contains(moment) && card->HasSticker(ability.name))
        co_await ability.act(card->FirstSticker(ability.name), card);
    co_return;
  }
  // Walks a copy, because an ability may change the card's stickers during the waits. An empty
  // card reference gives an empty list.
  for (const Ref<StickerController>& sticker : card ? List(card->stickers) : List<Ref<StickerController>>()) {
    if (sticker && ActsAt(moment, sticker->stickerData->stickerName) && card) {
      if (moment == Moment::Reveal) co_await CoLetSee(1);  // who covered the boss may still burn above him
      // The card isn't told which sticker was due: with two due stickers it gets this call twice.
      co_await card->CoActivateSticker();
    }
  }
}

bool StickerAbilityController::ActsAt(Moment moment, StickerName name) {
  const Ability* const ability = AbilityOf(name);
  return ability && ability->moments.Contains(moment);
}

bool StickerAbilityController::IsJoining(StickerName name) {
  const Ability* const ability = AbilityOf(name);
  return ability && ability->isJoining;
}

// ---------------------------------------------------------------- bosses

Co StickerAbilityController::CoHoerni(Held<StickerData> stickerData, Ref<Card> card) {
  RaiseForNoQuest(card, stickerData->valueChangeAmount);
  for (const Ref<Card>& monster : Spells().GetAllRevealedLaneCards().Where(IsPlainMonster)) {
    // The bearer had its raise above. Without this line one that is a plain monster would get it
    // twice.
    if (monster == card) continue;
    RaiseForNoQuest(monster, stickerData->valueChangeAmount);
    ShowFx("INCREASE_CARD_VALUE_FX", monster);
  }
  // Having something to await makes this a coroutine; the same wait closes many of the routines
  // below.
  co_await NextFrame();
}

Co StickerAbilityController::CoRage(Held<StickerData> stickerData, Ref<Card> card) {
  Bounce(card);
  Game().DisplayTrail(card->object, Board().heroCard->object);
  co_await CoLetSee(0.4f);
  co_await Board().CoCardTakesDamage({}, Board().heroCard, stickerData->requiredAmount, false, {}, true);
  // The strike takes time, and the card or its sticker may be gone after it, so both are looked up
  // again.
  if (IsInPlay(card)) {
    // With a requiredAmount of 2 and a valueChangeAmount of 1 the hero takes 2, and the sticker is
    // left at 3.
    if (const Held<StickerData> own = card->FirstSticker(stickerData->stickerName))
      own->requiredAmount += own->valueChangeAmount;  // the next strike hits harder
    ShowFx("INCREASE_CARD_VALUE_FX", card);
  }
  co_await NextFrame();
}

Co StickerAbilityController::CoDryBones(Held<StickerData> stickerData, Ref<Card> card) {
  const Vector3 place = PlaceOf(card);
  // Here requiredAmount is the number of bones and valueChangeAmount the value of each.
  for (int i = 0; i < stickerData->requiredAmount; ++i) {
    const Held<CardData> data =
        New<CardData>(CardClass::monster, stickerData->valueChangeAmount, CardType::sharpbones);
    // The data is in the deck before the bone is even shown, so the waits below are only for the
    // animation.
    Board().InsertIntoDeck(data);
    // Scale 1 shows the bone at once, without the usual appearance.
    const Ref<Card> bone = NewCard(data, place, 1);
    bone->cardUI->ToggleDrag(true);
    ShowFx("BONE_FX", bone);
    Bounce(bone);
    Bounce(card);
    co_await Seconds(1);
    co_await bone->CoReturnToDeckAnimation(1, true);
    Hud().UpdateUI();
  }
  co_await NextFrame();
}

Co StickerAbilityController::CoBat(Held<StickerData> stickerData, Ref<Card> card) {
  // Other bosses are bitten too, as only the bearer itself is left out.
  const List<Ref<Card>> targets = Spells().GetAllRevealedLaneCards().Where(
      [&](const Ref<Card>& other) { return other->isMonsterCard() && other != card; });
  Log("Bat attack: " + std::to_string(targets.Count()));
  if (!targets.IsEmpty()) {
    List<Co> bites;
    for (const Ref<Card>& target : targets) {
      bites.Add(Board().CoCardTakesDamage({}, target, stickerData->requiredAmount, false, {}, true));
      Game().DisplayTrail(card->object, target->object);
    }
    co_await CoLetSee(0.4f);
    co_await Game().CoWaitForAllCoroutines(std::move(bites));
    // Counts the monsters bitten, not the damage done: three targets at a valueChangeAmount of 2
    // give 6. A bat that has left play meanwhile gains nothing.
    if (IsInPlay(card)) RaiseValue(card, targets.Count() * stickerData->valueChangeAmount);
  }
  co_await NextFrame();
}

Co StickerAbilityController::CoOgor(Held<StickerData>, Ref<Card> card) {
  List<Ref<LaneController>> open =
      Board().lanes.Where([](const Ref<LaneController>& lane) { return lane->HasSpaceForCard(); });
  // Half of the value in the card's data, not of its current one, with halves going to the even
  // neighbour: 9 gives 4, 11 gives 6.
  const int guardValue = RoundHalfEven(float(card->cardData->value) * 0.5f);
  const Vector3 place = PlaceOf(card);
  for (const CardType type : {CardType::ogorguard1, CardType::ogorguard2}) {
    if (open.IsEmpty()) break;
    Ref<LaneController> lane = ListExtensions::GetRandom(open);
    // Taken off the list so that the second guard picks another lane. With a single open lane only
    // one guard comes.
    open.Remove(lane);
    const Held<CardData> data = New<CardData>(CardClass::monster, guardValue, type);
    // The sticker goes onto the data first, so that it is there when the card is set up from it.
    data->AddSticker(GameDataManager::Instance->GetStickerOfType(StickerName::ogorguard));
    const Ref<Card> guard = NewCard(data, place);
    co_await CoAppear(guard);
    if (!lane->HasSpaceForCard()) lane = AnyOpenLane();  // filled up meanwhile, by another's guard
    // The guard has already been made, so it must be removed again. This also ends the routine,
    // and no second guard is tried.
    if (!lane) co_return co_await guard->CoRemoveCard(false, true, false);
    co_await lane->CoAddCardToLane(guard, false);
    co_await Seconds(1);
    // Checked again after the waits, since the guard may have fallen by then.
    if (IsInPlay(guard)) guard->isDraggable = true;
  }
}

Co StickerAbilityController::CoSlime(Ref<Card> bossCard) {
  const Held<StickerData> sticker = bossCard->FirstSticker(StickerName::slime);
  // Without the sticker there are no pieces, the loop is skipped and nothing is divided by 0.
  const int pieces = sticker ? sticker->requiredAmount : 0;
  // A slain one has nothing left by now: it splits what it once had.
  const bool isSlain = bossCard->isBoss() || bossCard->GetCardValue() == 0;
  // A boss always splits its maxHealth, and so does a card at 0. Another one, removed while it
  // still has value, splits what is left.
  const int whole = isSlain ? bossCard->cardData->maxHealth : bossCard->GetCardValue();
  // Noted before the first wait, as the card is on its way out.
  const Vector3 place = PlaceOf(bossCard);
  for (int i = 0; i < pieces; ++i) {
    // Each piece is rounded by itself, so the sum may differ from the whole: 10 in four pieces
    // gives 2 each, 7 in two pieces gives 4 each.
    const Held<CardData> data =
        New<CardData>(CardClass::monster, RoundHalfEven(float(whole) / float(pieces)), CardType::slimesmall);
    const Ref<Card> piece = NewCard(data, place);
    co_await CoAppear(piece, 0.3f);
    co_await CoLetSee(0.7f);
    Board().InsertIntoDeck(data);
    co_await piece->CoReturnToDeckAnimation(1, true);
  }
  co_await NextFrame();
}

Co StickerAbilityController::CoSoulEater(Held<StickerData> stickerData) {
  for (int i = 0; i < stickerData->requiredAmount; ++i) {
    // Looked up anew in each round, because the card just eaten is gone and the lanes have
    // changed.
    const List<Ref<Card>> souls = Spells().GetAllRevealedLaneCards().Where(
        [](const Ref<Card>& card) { return card->IsItemCard() || card->cardClass == CardClass::spell; });
    if (souls.IsEmpty()) break;
    const Ref<Card> eaten = ListExtensions::GetRandom(souls);
    ShowFx("DESTROY_CARD_FX", eaten);
    co_await eaten->CoRemoveCard(true, false, false);
  }
  // Once after the last round, also when nothing was eaten: a removal may have left a hidden card
  // on top.
  co_await Board().CoCheckForHiddenCard();
}

Co StickerAbilityController::CoGoblinQueen(Ref<Card> bossCard) {
  const Held<StickerData> sticker = bossCard->FirstSticker(StickerName::goblinqueen);
  // The court is settled once, and any uncovered revealed card but a boss belongs to it, not just
  // monsters.
  const List<Ref<Card>> court = Spells().GetAllRevealedLaneCards().Where(
      [&](const Ref<Card>& card) { return !card->IsCovered() && !card->isBoss() && card != bossCard; });
  for (int i = 0; sticker && i < sticker->requiredAmount; ++i) {
    // Filtered again each round, since every sticker given counts. A lone card without stickers
    // can be chosen twice, then has two and drops out, and the loop ends early.
    const List<Ref<Card>> open =
        court.Where([](const Ref<Card>& card) { return card->stickers.Count() <= 1; });
    if (open.IsEmpty()) break;
    const Ref<Card> chosen = ListExtensions::GetRandom(open);
    Game().DisplayTrail(bossCard->object, chosen->object);
    AddStickerFrom(chosen);
  }
  co_await NextFrame();
}

// ---------------------------------------------------------------- when a card leaves

Co StickerAbilityController::CoStickerAddOnRemove(Ref<Card> removedCard) {
  // The leaving card is excluded by name, as it may still be listed in its lane. One heir is drawn
  // at random, and with none the sticker is simply not given.
  const List<Ref<Card>> heirs = Spells().GetAllRevealedLaneCards().Where([&](const Ref<Card>& card) {
    return card != removedCard && card->cardClass != CardClass::spell &&
           card->cardClass != CardClass::chest && !card->isDead && card->stickers.Count() <= 1;
  });
  if (!heirs.IsEmpty()) AddStickerFrom(ListExtensions::GetRandom(heirs));
  co_await NextFrame();
}

Co StickerAbilityController::CoHeroMaxHealthReduce() {
  const Ref<Card> hero = Board().heroCard;
  Bounce(hero);
  // Card and data are set together so that they agree. The maximum never falls below 1, and the
  // hero's current value is not set here.
  hero->maxHealth = hero->cardData->maxHealth = std::max(1, hero->cardData->maxHealth - 1);
  hero->cardUI->UpdateUI();
  co_await NextFrame();
}

Co StickerAbilityController::CoCardWithStickerRemoved(Ref<Card> removedCard) {
  // Cards in slots gain as well. Whether the removed card bore a sticker is not asked here, so the
  // caller must have made sure of it.
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards())
    if (card != removedCard && card->HasSticker(StickerName::IncreaseOnStickerRemove))
      RaiseValue(card, card->FirstSticker(StickerName::IncreaseOnStickerRemove)->requiredAmount, nullptr);
  co_await NextFrame();
}

// ---------------------------------------------------------------- when a card moves

Co StickerAbilityController::CoWhenMoved(Ref<Card> card, List<StickerName> stickers) {
  for (const StickerName name : stickers) {
    // Asked before each sticker, because the one before may have taken the card out of play, as a
    // decrease to 0 does. The list's own order decides who acts first.
    if (!IsInPlay(card) || !card->HasSticker(name)) continue;
    if (name == StickerName::WhenMovedIncreaseValue) co_await CoIncreaseCardValue(card);
    if (name == StickerName::WhenMovedDecreaseValue) co_await CoDecreaseCardValue(card, name);
    if (name == StickerName::WhenMovedDealDamageToHero) co_await CoDealDamageToHero(card);
    if (name == StickerName::WhenMovedLoseCardAction) co_await CoDecreaseCardActions(card);
  }
}

Co StickerAbilityController::CoIncreaseCardValue(Ref<Card> card) {
  const int amount =
      card->GetStickerDataFromStickerWithName(StickerName::WhenMovedIncreaseValue)->valueChangeAmount;
  // The value in the data grows along with the shown one, so the raise also counts when
  // CoShuffleBackHalfValue later halves the data. A decrease leaves the data as it is.
  card->cardData->value += amount;
  RaiseValue(card, amount, nullptr);
  co_await NextFrame();
}

Co StickerAbilityController::CoDecreaseCardValue(Ref<Card> card, StickerName stickerName) {
  const bool isKnown = stickerName == StickerName::WhenCoveredDecreaseValue ||
                       stickerName == StickerName::WhenMovedDecreaseValue;
  // The amount is added, so it takes a negative one to lower the card: 3 with -1 gives 2. Any
  // other sticker name changes the value by 0.
  RaiseValue(card, isKnown ? card->GetStickerDataFromStickerWithName(stickerName)->valueChangeAmount : 0,
             nullptr);
  // ChangeValue stops at 0, so this also catches a decrease larger than what was left: 1 with -3
  // ends at 0 and the card goes.
  if (card->GetCardValue() == 0)
    co_await card->CoRemoveCard(false, false, false);
  else
    co_await NextFrame();
}

Co StickerAbilityController::CoDealDamageToHero(Ref<Card> card) {
  const int damage =
      card->GetStickerDataFromStickerWithName(StickerName::WhenMovedDealDamageToHero)->valueChangeAmount;
  co_await Board().CoCardTakesDamage({}, Board().heroCard, damage, false, {}, true);
}

Co StickerAbilityController::CoDecreaseCardActions(Ref<Card> card) {
  // A reference, so the board's own counter is changed.
  int& actions = Board().currentCardActions;
  // Again a negative amount takes away, and the count stops at 0: 1 action with -2 leaves 0.
  actions = std::max(
      0,
      actions +
          card->GetStickerDataFromStickerWithName(StickerName::WhenMovedLoseCardAction)->valueChangeAmount);
  ShowFloater(Board().heroCard, Floater::FloaterIconType::cardAction, -1);
  Bounce(Board().heroCard);
  Hud().UpdateUI();
  co_await NextFrame();
}

Co StickerAbilityController::CoCheckForPushAfterMove() {
  for (const Ref<Card>& card : Spells().GetAllRevealedLaneCards()) {
    if (!card->HasSticker(StickerName::PushAfterMoveDown)) continue;
    Bounce(card);
    // Each pushed card goes under all others of its lane, so of two in the same lane the one
    // handled later ends up at the very back.
    PushToBack(card);
  }
  co_await NextFrame();
}

Co StickerAbilityController::CoShuffleBackHalfValue(Ref<Card> card) {
  // Halves the value in the data and sets both to the result, so damage taken on the table is
  // forgotten. 7 gives 4, and 1 would round to 0 but is kept at 1.
  card->value = card->cardData->value = std::max(1, RoundHalfEven(float(card->cardData->value) / 2));
  card->cardUI->UpdateUI();
  // Walks a copy because stickers are removed on the way.
  for (const Ref<StickerController>& sticker : List(card->stickers)) {
    if (sticker->stickerData->stickerName != StickerName::ShuffleBackHalfValue) continue;
    card->stickers.Remove(sticker);
    Pool::Named("Game").GiveBack(sticker->object);
  }
  // Comes after the halving and the removal of the stickers, since the deck gets what GetCardData
  // returns at this point.
  Board().InsertIntoDeck(card->GetCardData());
  Bounce(card);
  co_await Seconds(0.5f);
  co_await card->CoReturnToDeckAnimation(1, true);
}

Co StickerAbilityController::CoIncreaseValueAfterCardActionAmount(Held<StickerData> stickerData,
                                                                  Ref<Card> card) {
  // Raises without counting for quests, like CoHoerni does for its own bearer.
  RaiseForNoQuest(card, stickerData->valueChangeAmount);
  co_await NextFrame();
}
