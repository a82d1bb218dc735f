/*
 * Lets the player remove one of up to three monsters from the deck and gives the others a sticker.
 * Display starts CoSetup, which takes the cards from the pool, flies them in and then connects the
 * buttons. A press goes through Select to CoSelect, which removes the chosen card, marks the rest,
 * sends them back and settles the menu. Without a player the same path runs with a random choice
 * and without the flights.
 */
#include "table/screens/GazeMenuController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "widgets/SineWaveRotation.h"

DESCRIBE(GazeMenuController)

void GazeMenuController::Display(List<Held<CardData>> monsters) {
  object->name = "GazeMenu";
  object->SetParent(Game().dragAnchor, false);
  object->SetLocalPosition({});
  monsterCardData = std::move(monsters);
  Start(this, CoSetup());
}

// ---------------------------------------------------------------- the cards come

Co GazeMenuController::CoSetup() {
  overlay->SetAlpha(0);
  glow->SetAlpha(0);
  closeText->SetAlpha(0);
  closeTextBg->SetAlpha(0);
  const int amount = std::min(monsterCardData.Count(), 3);
  OneCardUI->SetActive(amount == 1);
  TwoCardUI->SetActive(amount == 2);
  ThreeCardUI->SetActive(amount == 3);

  // With no monsters there is nothing to press, so the menu has to settle by itself.
  if (amount == 0) {
    co_await CoEnd();
    co_return;
  }
  // One or two monsters appear in list order; from three on they are drawn at random, so five
  // monsters give three random cards.
  const bool isChoosing = monsterCardData.Count() > 2;
  List<Routine> flights;
  for (int i = 0; i < amount; ++i) {
    const Held<CardData> monster =
        isChoosing ? ListExtensions::TakeRandom(monsterCardData) : monsterCardData[i];
    const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
    card->Setup(monster, false);
    // Record and card go into the two lists at the same index, and CoSelect and GiveStickers rely
    // on that pairing.
    selectedMonsterCardData.Add(monster);
    selectedMonsterCards.Add(card);
    if (!HasPlayer()) continue;
    flights.Add(Start(this, CoDrawFromDeckAnimation(card, amount, i)));
    if (amount > 1) co_await Seconds(0.2f);
  }
  if (!HasPlayer()) {
    // Set here because this path calls CoSelect directly and skips Select, which otherwise sets
    // it.
    hasSelected = true;
    co_await CoSelect(Chance::Range(0, amount));
    co_return;
  }
  Darken(true);
  // The buttons are connected only after all flights have ended, so no card can be chosen while it
  // is still on its way.
  co_await CoWaitForAll(std::move(flights));
  // Child i of the chosen layout belongs to card i, so the children's order must match the
  // positions in CoDrawFromDeckAnimation.
  const Ref<SceneObject> places = amount == 1 ? OneCardUI : amount == 2 ? TwoCardUI : ThreeCardUI;
  for (int i = 0; i < amount; ++i)
    places->Child(i)->Get<Button>()->onClick.Join(this, [this, i] { Select(i); });
}

void GazeMenuController::Darken(bool isDark) {
  TweenFade(overlay, isDark ? 0.6f : 0, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(glow, isDark ? 0.3f : 0, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(closeText, isDark ? 1.0f : 0, 0.3f)->SetEase(Ease::OutSine);
  TweenFade(closeTextBg, isDark ? 0.55f : 0, 0.3f)->SetEase(Ease::OutSine);
}

Co GazeMenuController::CoDrawFromDeckAnimation(Ref<Card> card, int amount, int index) {
  // The row is the number of cards less one, the column the card's index: the second of two cards
  // goes to x 210, a single card to 0.
  static const float places[3][3] = {{0}, {-210, 210}, {-320, 0, 320}};
  const Ref<SceneObject> flying = card->object;
  // The flight starts at the last card of the deck pile, or at the pile's anchor when no card is
  // left there.
  const Ref<SceneObject> pile = Game().deckCards.IsEmpty() ? Game().deckAnchor : Game().deckCards.Last();
  flying->SetParent(CardUI);
  flying->SetPosition(pile->Position());
  flying->SetSiblingIndex(1);
  flying->SetLocalScale(0.3f);
  flying->SetLocalAngles({-80, -50, float(Chance::Range(-3, 3))});
  card->cardUI->ToggleCardSide(true);

  TweenScale(CardUI, 1.1f, 0.3f)->SetEase(Ease::InOutSine);
  TweenScale(flying, 1.1f, 0.3f)->SetEase(Ease::InOutSine);
  TweenLocalPosition(flying, {places[amount - 1][index], 0}, 0.3f)->SetEase(Ease::InOutSine);
  TweenLocalAngles(flying, {0, 0, float(Chance::Range(-3, 3))}, 0.3f)->SetEase(Ease::InOutSine);
  co_await Seconds(0.3f);
  card->object->GetOrAdd<SineWaveRotation>()->canRotate = true;
  PlaySound(SoundName::CardFlip);
  co_await card->cardUI->CoToggleCardSide(true, 1, 0.2f, true);
  card->cardUI->ToggleDrag(true);
}

// ---------------------------------------------------------------- one goes

void GazeMenuController::Select(int index) {
  // One press decides. Without hasSelected, a second press during the animations would remove
  // another monster.
  if (hasSelected || index >= selectedMonsterCards.Count()) return;
  hasSelected = true;
  Start(this, CoSelect(index));
}

Co GazeMenuController::CoSelect(int index) {
  // Both lists lose the same index, so what remains in them still matches and is exactly what gets
  // stickers and goes back.
  const Ref<Card> chosen = selectedMonsterCards.TakeAt(index);
  Board().deck.Remove(selectedMonsterCardData.TakeAt(index));
  Destroy(chosen->Get<SineWaveRotation>());
  co_await CoTogether(this, chosen->CoRemoveCard(true, false, !HasPlayer()),
                      Game().CoDisplayFX("DESTROY_CARD_FX", PlaceOf(chosen), Vector3::One(), false, {}));
  // This must come before the loop below, since the stickers are put on the cards on display and
  // the loop sends those away.
  GiveStickers();

  if (HasPlayer()) {
    co_await Seconds(1);
    Darken(false);
  }
  // A copy is walked, because the loop waits between cards and a change to the member list
  // meanwhile would upset it.
  for (const Ref<Card>& card : List<Ref<Card>>(selectedMonsterCards)) {
    Destroy(card->Get<SineWaveRotation>());
    if (HasPlayer())
      co_await card->CoReturnToDeckAnimation(1.5f, true);
    else
      card->RemoveCard();
  }
  co_await CoEnd();
}

// The others go back to where they were in the deck; a card carries two stickers at most.
void GazeMenuController::GiveStickers() {
  List<Held<CardData>>& deck = Board().deck;
  for (int i = 0; i < selectedMonsterCards.Count(); ++i) {
    const Ref<Card> card = selectedMonsterCards[i];
    const int place = deck.IndexOf(selectedMonsterCardData[i]);
    // A card with no sticker or one gets another; a card with two, or one whose record isn't in
    // the deck, is left as it is.
    if (card->stickers.Count() > 1 || place < 0) continue;
    Board().AddStickerToCard(card);
    Bounce(card);
    ShowFx("ADD_STICKER_FX", card);
    // The record is taken after the sticker was added and put into the same place, so the deck
    // keeps its order.
    deck[place] = card->GetCardData();
  }
}

Co GazeMenuController::CoEnd() {
  Settle();
  co_return;
}
