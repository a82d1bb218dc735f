/*
 * Holds the tools that lessons share: laying out cards, pointing at a move, limiting what may be
 * dragged and finishing a chapter. CoLayOut and CoSetDeck turn short texts into cards through
 * Cards and fill the board's deck. LetMove shows a single move and permits only that one, while
 * LetPlay clears the hints and hands the draggable cards back to the board's own rules. A Spot
 * ties these together: the place to point at, and the area that takes the drop.
 */
#include "tutorial/LessonState.h"

#include <sstream>

#include "app/LoadManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "services/AnalyticsManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "tutorial/TutorialManager.h"

Ref<Component> LessonState::Host() const { return GameController::Instance; }
void LessonState::ClearUI() { TutorialManager::Instance->ClearUI(); }

// ---------------------------------------------------------------- what lies on the board

List<Held<CardData>> LessonState::Cards(const std::string& text) {
  // Entries are parted by commas, each a name and an optional number; without a number the value
  // is 0.
  List<Held<CardData>> cards;
  for (const std::string& card : Split(text, ',')) {
    std::istringstream words(card);
    std::string name;
    int value = 0;
    words >> name >> value;
    // Card classes are tried first. A name that isn't one is looked up as a spell, and a number
    // after it is ignored.
    if (CardClass cardClass; ParseEnum(name, cardClass))
      cards.Add(New<CardData>(cardClass, value));
    else
      cards.Add(New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(
                                                    EnumExtensions::ToEnum<SpellName>(name))));
  }
  return cards;
}

Held<HeroData> LessonState::Hero() const {
  const Held<HeroData> hero = New<HeroData>();
  hero->heroName = HeroName::Knight;
  return hero;
}

Co LessonState::CoSpawnHeroCard(int health, std::function<void()> whenHeLies) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  const Ref<SceneObject> object = card->object;
  const Held<CardData> data = New<CardData>();
  // Health is filled in before Setup gets the data; the maximum is 13 whatever health the lesson
  // asks for.
  data->health = health;
  data->maxHealth = 13;
  data->heroData = Hero();
  card->Setup(data, false);
  card->isDraggable = false;
  card->cardUI->ToggleCardSide(false);
  card->cardUI->cardGoldUnderlay->object->SetActive(false);
  Board().heroCard = card;
  Hud().UpdateUI();

  const Ref<PlayerCardSlot> slot = Board().GetPlayerCardSlot(SlotType::hero);
  // The card pops up and lifts under the drag anchor, and only then becomes a child of its slot,
  // where the local position zero is its goal.
  object->SetParent(Game().dragAnchor);
  object->SetPosition(slot->object->Position());
  object->SetLocalScale(0);
  TweenScale(object, 1, 0.3f)->SetEase(Ease::OutBack);
  card->cardUI->ToggleDrag(true);
  TweenLocalMoveBy(object, {0, 30, 0}, 0.3f)->SetEase(Ease::InOutSine);
  co_await Seconds(0.5f);

  object->SetParent(slot->object);
  card->cardUI->ToggleDrag(false);
  // whenHeLies may be empty. It is called when the card has landed, but before CoAddCardToSlot is
  // started.
  TweenLocalPosition(object, {}, 0.3f)->SetEase(Ease::InOutSine)->OnDone([card, slot, whenHeLies] {
    if (whenHeLies) whenHeLies();
    Start(GameController::Instance, slot->CoAddCardToSlot(card));
  });
  // Comes back after one frame, while the 0.3 s landing is still under way; what must wait for it
  // belongs in whenHeLies.
  co_await NextFrame();
}

// Lanes are parted by '|', cards by commas: two cards, '|' and one card give heaps of {2, 1}. The
// deck is filled in the same order in which CoDealInitialCards takes from it, and that needs one
// part for each lane.
Co LessonState::CoLayOut(std::string lanes) {
  List<int> heaps;
  Board().deck.Clear();
  for (const std::string& lane : Split(lanes, '|')) {
    const List<Held<CardData>> cards = Cards(lane);
    Board().deck.AddAll(cards);
    heaps.Add(cards.Count());
  }
  co_await TutorialManager::Instance->CoDealInitialCards(heaps);
}

Co LessonState::CoDeal() {
  co_await Board().CoDealLaneCards();
  Hud().UpdateUI();
  co_await Board().CoCheckForHiddenCard();
}

// Replaces the whole deck, where cards left from before are dropped.
Co LessonState::CoSetDeck(std::string cards, bool isShuffledAloud) {
  Board().deck = Cards(cards);
  co_await Game().CoCreateDeckCards(isShuffledAloud, -1);
  Hud().UpdateUI();
}

void LessonState::CloseLanes() {
  for (const Ref<LaneController>& lane : Board().lanes)
    lane->blockedSlotsOffset = lane->lowestCommonBlockedSlotsOffset = LaneController::capacity - 1;
}

void LessonState::Hide(const List<Ref<SceneObject>>& parts) {
  for (const Ref<SceneObject>& part : parts) part->SetActive(false);
}
void LessonState::HideSellBox() { Hide({Hud().shopBox, Hud().shopBoxButton}); }
void LessonState::HideVevozoAndItems() {
  Hide({Hud().vevozo, Hud().playerInventory, Hud().inventoryButton->object});
}

// ---------------------------------------------------------------- cards and places

Ref<Card> LessonState::Top(int lane) { return Board().lanes[lane]->TopCard(); }
Ref<Card> LessonState::In(SlotType slot) { return Board().GetPlayerCardSlot(slot)->currentCard; }

// Looks at top cards only and takes the first match from lane 0 upwards; the result is null if no
// lane shows that class.
Ref<Card> LessonState::GetCardOfClass(CardClass cardClass) {
  for (const Ref<LaneController>& lane : Board().lanes)
    if (const Ref<Card> top = lane->TopCard(); top && top->cardClass == cardClass) return top;
  return {};
}

// On an empty lane the drag area itself serves as the place to point at.
LessonState::Spot LessonState::OnLane(int lane) {
  const Ref<Card> top = Top(lane);
  const Ref<SceneObject> area = Board().lanes[lane]->laneDragArea;
  return {top ? top->object : area, area};
}
// The card must lie in a lane, since currentLane is followed unchecked.
LessonState::Spot LessonState::OnLaneOf(const Ref<Card>& card) {
  return {card->object, card->currentLane->laneDragArea};
}
LessonState::Spot LessonState::InSlot(SlotType slot) {
  const Ref<PlayerCardSlot> found = Board().GetPlayerCardSlot(slot);
  return {found->object, found->dragArea};
}
// There is no drop area here, so Allow has none to switch on.
LessonState::Spot LessonState::SellBox() { return {Hud().shopBox, {}}; }

// ---------------------------------------------------------------- moves

// The arrow stands above the lanes: over a hand it would cover the card in the lane there.
void LessonState::Show(const Ref<Card>& card, const Spot& to) {
  // A card without a lane comes from elsewhere, such as a player slot. The target may be a card or
  // a drag area, so its lane is sought among its parents.
  const bool isOntoLane = !card->currentLane && to.place->GetInParents<LaneController>();
  TutorialManager::Instance->RemoveAllTutorialArrows();
  PointAt(isOntoLane ? to.place : card->object);
  TutorialManager::Instance->DisplayTutorialHand(PlaceOf(card), to.place->Position());
}

// Everything is switched off first, then this card and its target on again; in the reverse order
// the permitted move would be blocked too.
void LessonState::Allow(const Ref<Card>& card, const Spot& to) {
  Board().ToggleLaneDragAreas(false);
  Board().TogglePlayerSlotAreas(false);
  for (const Ref<LaneController>& lane : Board().lanes) lane->ToggleDraggableCards(false);
  card->isDraggable = true;
  if (to.dropArea) to.dropArea->SetActive(true);
  AllowPlay();
}

void LessonState::LetMove(const Ref<Card>& card, const Spot& to) {
  Show(card, to);
  Allow(card, to);
}

void LessonState::LetPlay() {
  ClearUI();
  Board().UpdateDraggableCards();
  AllowPlay();
}

void LessonState::PlayGame(int milestone) {
  // Only steps 2 to 4 do something: free play, then a closing word, then the end of the chapter.
  switch (step) {
    case 2:
      return LetPlay();
    case 3:
      return Say(Place::middleTop);
    case 4:
      Complete(milestone);
  }
}

// ---------------------------------------------------------------- after a move or a deck

void LessonState::StartNextTurn() { Start(GameController::Instance, Game().CoNextTurn()); }

// Counts the turn by hand and reopens play without going through CoNextTurn.
void LessonState::AllowNextMove() {
  ++Game().turn;
  AllowPlay();
  Board().canUpdateBoardStatus = true;
}

Co LessonState::CoPlayAgain() {
  LoadManager::Instance->LoadScene("GameScene", 350);
  co_return;
}

// ---------------------------------------------------------------- the end

void LessonState::Complete(int milestone, const char* scene, Opens opens) {
  const auto& chapters = Records().tutorialData->tutorialChapterData;
  const int played = TutorialManager::Instance->currentTutorialChapterData->index;
  // Both indexes are checked against the count: with five chapters, finishing index 4 completes
  // it, but opens nothing, as 5 is out of range.
  if (played < chapters.Count()) chapters[played]->isCompleted = true;
  if (opens == Opens::NextChapter && played + 1 < chapters.Count()) chapters[played + 1]->isAvailable = true;
  // Progress is saved before the scene change is requested.
  Player().Save();
  // A milestone of 0 or less isn't reported.
  if (milestone > 0 && AnalyticsManager::Instance)
    AnalyticsManager::Instance->ReportTutorialChapterCompleted(milestone);
  LoadManager::Instance->LoadScene(scene, 350);
}
