/*
 * Builds and shrinks the visible pile that stands for the undealt cards. The objects come from a
 * pool and go back to it, and deckCards lists them from bottom to top. The pile is decoration that
 * follows the decks: when nothing is drawn, no cards are added, and when the real decks run out,
 * whatever is left of it is cleared.
 */
#include "app/FMODAudioManager.h"
#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "playerdata/Teaching.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

// The face-down cards beside the board, one for each card left to deal.

namespace {
// Gives null when the pool hands out nothing, and callers then stop adding. A small random shift
// and turn keep the pile from looking like one block.
Ref<SceneObject> TakeDeckCard(const Ref<SceneObject>& anchor, float height) {
  const Ref<SceneObject> card = Pool::Named("Game").Take("DeckCard", anchor);
  if (!card) return card;
  card->SetAsLastSibling();
  card->SetLocalPosition({Chance::Range(-1, 1), height, 0});
  card->SetLocalAngles({0, 0, Chance::Range(-2, 2)});
  return card;
}
}  // namespace

Co GameController::CoCreateDeckCards(bool hasAnimation, int cardAmount) {
  deckCards.Clear();
  uiController->UpdateDeckText();
  // The deck's text is set before this, so it is right even when no cards are drawn.
  if (!App::IsDrawing()) co_return;
  int count = cardAmount;
  // An amount of -1 means that the cards are counted here. The tutorial leaves the boss deck out
  // of the count.
  if (count == -1) {
    count = boardController->deck.Count() + boardController->spellDeck.Count();
    if (!IsTutorial()) count += boardController->bossDeck.Count();
  }
  if (hasAnimation) PlaySound(SoundName::DeckShuffle);
  Log(Format("Dealing {0} cards.", {std::to_string(count)}));

  float height = 0;
  const Clock::Micros begin = Clock::Now();
  for (int i = 0; i < count; ++i) {
    const Ref<SceneObject> card = TakeDeckCard(deckCardAnchor, height);
    if (!card) break;
    // AddDeckCard starts its cards at scale 0, and a pooled card may carry old settings, so scale
    // and alpha are both set afresh.
    card->SetLocalScale(1);
    const Ref<Image> image = card->Get<Image>();
    image->SetAlpha(0);
    TweenFade(image, 1, 0.1f)->SetEase(Ease::OutSine);
    TweenLocalMoveBy(card, {0, 5}, 0.1f)->SetEase(Ease::OutBack)->OnDone([card] {
      TweenLocalMoveBy(card, {0, -5}, 0.1f)->SetEase(Ease::InSine);
    });
    height += float(Chance::Range(1, 3));
    deckCards.Add(card);
    // The pace is one card per 0.01 s, measured from the start. After five cards 0.05 s should
    // have passed: if it is 0.03 s the loop waits, if it is 0.06 s the next card follows at once.
    // Long frames therefore don't stretch the whole deal.
    const bool isAhead = Clock::Now() - begin < Clock::ToMicros(0.01 * deckCards.Count());
    if (hasAnimation && isAhead) co_await Seconds(0.01f);  // a frame may be longer
  }
  if (!hasAnimation) co_return;
  if (FMODAudioManager::Instance) FMODAudioManager::Instance->StopSoundEvent(SoundName::DeckShuffle);
  co_await Seconds(0.2f);
}

void GameController::AddDeckCards(int amount) {
  for (int i = 0; i < amount; ++i) AddDeckCard();
}

void GameController::AddDeckCard() {
  if (!App::IsDrawing()) return;
  Log("Add Deck card");
  // The new card lies 1 to 3 units above the last one, or above the ground when the pile is empty.
  const float top = deckCards.IsEmpty() ? 0 : deckCards.Last()->LocalPosition().y;
  const Ref<SceneObject> card = TakeDeckCard(deckCardAnchor, top + float(Chance::Range(1, 3)));
  if (!card) return;
  card->Get<Image>()->SetAlpha(1);
  card->SetLocalScale(0);
  TweenScale(card, 1, 0.1f)->SetEase(Ease::OutBack);
  deckCards.Add(card);
}

void GameController::RemoveDeckCard() {
  // The last card is the top one. It goes back to the pool before the list forgets it.
  if (!deckCards.IsEmpty()) Pool::GiveBack(deckCards.Last());
  if (!deckCards.IsEmpty()) deckCards.RemoveAt(deckCards.Count() - 1);
  const BoardController& board = *boardController;
  // The pile can hold more cards than were left to deal, so the rest goes once all five decks are
  // empty.
  if (board.deck.IsEmpty() && board.spellDeck.IsEmpty() && board.bossDeck.IsEmpty() &&
      board.obstacleDeck.IsEmpty() && board.chestDeck.IsEmpty())
    ClearDeckCards();
}

void GameController::ClearDeckCards() {
  for (const Ref<SceneObject>& card : deckCards) Pool::GiveBack(card);
  deckCards.Clear();
}
