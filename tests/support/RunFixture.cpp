/*
 * Drives the real game from a test: it starts the loop and the managers, loads a run, lays out
 * cards and carries out moves. Time passes through `PlayUntil`, which steps the loop until a
 * condition holds or its seconds are over, or through single ticks around a finger's touch. Moves
 * start the board's own routine directly, while `Press` and `Drag` go through the input. Errors
 * from the log gather in `errors`, which `Begin`, `Resume` and each `Move` empty first. The board
 * and its helpers need a loaded run, so `Begin` comes before them.
 */
#include "support/RunFixture.h"

#include <memory>

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/DraftTile.h"
#include "table/screens/GazeMenuController.h"
#include "table/screens/RoundResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/spells/CardAbilityController.h"
#include "table/warning/PlayerDeathWarningMenuController.h"
#include "tutorial/TutorialManager.h"

namespace {

// All chance that no run keeps for itself.
void SeedChance(int seed) {
  // Two separate generators feed the game, and both have to start from the seed for a run to
  // repeat.
  Chance::SetSeed(uint64_t(seed));
  ExtensionMethods::rng() = SubtractiveGenerator(seed);
}

}  // namespace

// The seconds are counted on the game's clock, so a long limit costs little when the clock jumps.
// The condition is asked before the first step: when it holds already, no time passes and
// `meanwhile` isn't called. It is asked once more at the end, so a condition that comes true in
// the last step still counts.
template <class Condition>
bool RunFixture::PlayUntil(const Condition& condition, float seconds) {
  const Clock::Micros end = Clock::Now() + Clock::ToMicros(seconds);
  while (!condition() && Clock::Now() < end) {
    if (frame > 0)
      Loop::Tick(frame);
    else
      Loop::Skip();
    if (meanwhile) meanwhile();
  }
  return condition();
}

// The order matters. Reading the scene draws from chance, so the seed is set only after it. The
// save and the preferences are deleted before "Managers" is created, so that nothing of an earlier
// test is loaded. The listener is in place by then too, which lets errors of the managers' start
// reach `errors`.
RunFixture::RunFixture(int seed, bool isSeen) {
  if (isSeen)
    Loop::StartUnseen();
  else
    Loop::StartWithoutScreen();
  TutorialManager::hasLessons = false;
  Content::FindScene("GameScene");  // read for the first time, it draws from chance
  SeedChance(seed);
  LogOutput::SetEnabled(false);
  LogOutput::SetListener([this](const std::string& line, bool isError) {
    if (isError) errors += line + "\n";
  });
  Files::Delete("BrindlemoorSave13");
  Preferences::Game().DeleteAll();
  Create("Managers");
  PlayUntil([] { return GameDataManager::Instance && GameDataManager::Instance->isInit; }, 10);
}

// The listener holds `this`, so it has to be gone before the fixture is.
RunFixture::~RunFixture() {
  LogOutput::SetListener(nullptr);
  Loop::End();
}

// ---------------------------------------------------------------- the run

GeneralSaveData& RunFixture::BeRegularGuest() {
  GeneralSaveData& records = Records();
  records.hasShownTutorialIntroduction = records.hasPlayedBefore = records.hasGivenPrivacyConsent = true;
  records.userID = "me";
  records.userName = "Ann";
  return records;
}

// The parameter `seed` replaces whatever seed `run` carries. Chance is seeded again, so that what
// was played before has no influence, and the saved games are cleared, so that there is none to go
// on with. `Resume` leaves all three as they are.
void RunFixture::Begin(const RunStart& run, int seed) {
  errors.clear();
  RunStart::wanted = run;
  RunStart::wanted.seed = seed;
  SeedChance(seed);
  Records().activeSaveGames.Clear();
  LoadRun();
}

void RunFixture::KillAndStartAgain(const char* firstScene) {
  const std::string name = Player().saveFileName;
  // The save is kept in memory across the restart and written back afterwards, which undoes
  // anything the old game writes while it ends. Where there was no file, one that turns up in
  // between is deleted. The managers are created only then, so they find exactly what stood on the
  // disk at the moment of the kill.
  std::string saved;
  const bool hasSaved = Files::Read(name, saved);
  Loop::StartWithoutScreen();  // the old one may still save
  if (hasSaved)
    Files::Write(name, saved);
  else
    Files::Delete(name);
  Create("Managers");
  Scenes::Load(firstScene);
  Wait(2);
}

void RunFixture::Resume() {
  errors.clear();
  LoadRun();
}

void RunFixture::LoadRun() {
  // Marked before the scene loads, so that these lessons count as given when play begins.
  if (knowsHints) {
    TutorialData& taught = *Records().tutorialData;
    taught.hasShownChestTutorial = taught.hasShownCrateTutorial = taught.hasShownCursedGoldTutorial =
        taught.hasShownMonsterInHandTutorial = true;
    taught.staleGameStateTutorialShownAmount = 3;
  }
  RunStart::wanted.SetUp();
  Scenes::Load("GameScene");
  // `WaitForPlay` asks before it steps, so this tick makes sure that a frame lies between the load
  // and the first question.
  Loop::Tick(1 / 60.0f);
  WaitForPlay();
}

// Without a controller the run counts as over, and `Game()` isn't touched.
bool RunFixture::IsOver() const { return !GameController::Instance || Game().gameHasEnded; }

bool RunFixture::WaitForPlay(float seconds) {
  // `canPlay` alone isn't enough: the board must also be free to update its status.
  const auto isPlaying = [] { return Game().canPlay && Board().canUpdateBoardStatus; };
  // The instance is asked for again in every step, since a scene may be on its way in or out.
  // `isPlaying` is reached only when there is a controller and the deck goes on.
  return PlayUntil([&] { return GameController::Instance && (IsOver() || isPlaying()); }, seconds);
}

bool RunFixture::WaitForNextDeck() {
  // Unlike `WaitForPlay`, an ended deck doesn't satisfy this. Menus on the way to the next one
  // have to be answered by `meanwhile`.
  return PlayUntil([&] { return !IsOver() && Game().canPlay; }, 300);
}

// The index is set before the restart, which deals by it. The short wait lets the restart begin,
// as `canPlay` may still be set from the deck before and would end the next wait at once. Some
// cards have left the deck for the lanes by then, so both are gathered.
List<Held<CardData>> RunFixture::DealDeck(int index) {
  Board().currentDeckIndex = index;
  Start(GameController::Instance, Game().CoRestart());
  Wait(0.1f);
  WaitForNextDeck();
  List<Held<CardData>> cards = Board().deck;
  for (const Ref<Card>& card : Spells().GetAllLaneCards()) cards.Add(card->GetCardData());
  return cards;
}

void RunFixture::Wait(float seconds) {
  PlayUntil([] { return false; }, seconds);
}

// ---------------------------------------------------------------- a board of one's own

void RunFixture::EmptyBoard() {
  // The hero's slot is passed over, so the hero stays. The coin goes in after the decks are
  // cleared, or it would be cleared with them.
  BoardController& board = Board();
  for (const Ref<LaneController>& lane : board.lanes) {
    lane->ClearCards();
    lane->Setup();
  }
  for (const Ref<PlayerCardSlot>& slot : board.playerCardSlots)
    if (slot->playerCardSlotType != SlotType::hero) slot->ClearCard();
  Items().ClearInventoryItems();
  Items().ActivateAllItems();
  for (auto* deck : {&board.deck, &board.spellDeck, &board.bossDeck, &board.obstacleDeck, &board.chestDeck})
    deck->Clear();
  board.deck.Add(New<CardData>(CardClass::coin, 2));
}

// The side shown and `hasBeenRevealed` are set as opposites, so a card laid face down counts as
// not yet seen. Inserting at the current count puts it behind the last card, which is the top: in
// a lane of two it gets index 2. Which cards can be dragged is worked out afterwards, because the
// new card may cover one that could.
Ref<Card> RunFixture::Lay(int lane, Held<CardData> data, bool isHidden) {
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(std::move(data), false);
  card->cardUI->ToggleCardSide(isHidden);
  card->hasBeenRevealed = !isHidden;
  LaneController& target = *Board().lanes[lane];
  target.InsertCardToLane(card, target.currentLaneCards.Count(), true);
  Board().UpdateDraggableCards();
  return card;
}

Ref<Card> RunFixture::Put(int lane, CardClass cardClass, int value) {
  return Lay(lane, New<CardData>(cardClass, value), false);
}
Ref<Card> RunFixture::PutHidden(int lane, CardClass cardClass, int value) {
  return Lay(lane, New<CardData>(cardClass, value), true);
}
Ref<Card> RunFixture::PutSpell(int lane, SpellName spell) {
  return Lay(lane, New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)),
             false);
}

// A slot holds one card, so the old one is cleared first. A shield can be dragged only from the
// backpack: in `leftHand` it gets false, in `backpack` true, while a sword gets true in either.
Ref<Card> RunFixture::Lay(SlotType type, Held<CardData> data) {
  PlayerCardSlot& slot = *Board().GetPlayerCardSlot(type);
  slot.ClearCard();
  const Ref<Card> card = Pool::Named("Game").Take<Card>("Card");
  card->Setup(std::move(data), false);
  card->cardUI->ToggleCardSide(false);
  card->hasBeenRevealed = true;
  slot.RestoreCardToSlot(card);
  card->isDraggable = card->cardClass != CardClass::shield || type == SlotType::backpack;
  return card;
}

Ref<Card> RunFixture::Put(SlotType slot, CardClass cardClass, int value) {
  return Lay(slot, New<CardData>(cardClass, value));
}
Ref<Card> RunFixture::PutSpell(SpellName spell, SlotType slot) {
  return Lay(slot, New<CardData>(CardClass::spell, GameDataManager::Instance->GetCardAbilityWithName(spell)));
}

void RunFixture::GiveItem(ItemName item) {
  Items().SpawnInventoryItem(GameDataManager::Instance->GetInventoryItemDataFromName(item));
}

// `RefreshStickers` takes the whole list, so the old stickers are handed over along with the new
// one. The same sticker may be added more than once.
void RunFixture::AddSticker(Ref<Card> card, StickerName sticker) {
  List<Held<StickerData>> stickers = card->cardData->stickerData;
  stickers.Add(GameDataManager::Instance->GetStickerOfType(sticker));
  card->RefreshStickers(stickers);
}

// The state is assigned directly instead of being entered through the state machine. The machine
// and `LessonRules` each keep the current lesson, so both must be set to the same one.
void RunFixture::Teach(const Held<TutorialState>& lesson) {
  TutorialManager& teacher = *TutorialManager::Instance;
  teacher.isTutorial = true;
  teacher.stateMachine->currentState = lesson;
  LessonRules::current = lesson.Get();
}

Ref<Card> RunFixture::Hero() const { return Board().heroCard; }
Ref<Card> RunFixture::Top(int lane) const { return Board().lanes[lane]->TopCard(); }
Ref<Card> RunFixture::In(SlotType slot) const { return Board().GetPlayerCardSlot(slot)->currentCard; }

// ---------------------------------------------------------------- moves

// As the player's hand does it: play is taken while the move runs, and a refused card is put back.
CardActionStatus RunFixture::Move(Ref<Card> card, const DropTarget& to) {
  errors.clear();
  const Ref<BoardController> board = Game().boardController;
  struct Answer {
    CardActionStatus status;
    int count = 0;
  };
  // Shared with `hear`, because the routine may still answer after this method has given up
  // waiting and returned.
  const auto answer = std::make_shared<Answer>();
  Game().canPlay = false;
  Game().currentlyDraggedCard = card;
  card->object->SetParent(Game().dragAnchor);
  // These count per action, so what the last move did must not run into this one.
  board->monstersDamagedThisActionAmount.Clear();
  board->monstersDefeatedThisActionAmount = 0;
  const auto hear = [answer](CardActionStatus status) {
    answer->status = status;
    ++answer->count;
  };
  const Routine move = Start(board, board->CoMoveCard(hear, card, to, false));
  PlayUntil([&] { return answer->count > 0; }, 60);  // a cast goes on without the move that began it
  // A refused card still hangs on the drag anchor. It goes back to the lane or slot it came from,
  // play is given back by hand, and the board's status is worked out again.
  if (!answer->status.wasSuccessful) {
    if (card->currentLane) card->currentLane->UpdateCardOrder();
    if (card->currentPlayerCardSlot) card->currentPlayerCardSlot->RestoreCardToSlot(card);
    Game().currentlyDraggedCard = nullptr;
    Game().canPlay = true;
    Start(board, board->CoUpdateBoardStatus());
  }
  // An answer comes before the move has ended, so the routine is waited for separately. When the
  // deck ends, the routine may never finish, and `IsOver` stops the wait.
  PlayUntil([&] { return !IsRunning(move) || IsOver(); }, 120);
  if (!WaitForPlay()) errors += "play was never given back\n";
  // Exactly one answer is right: 0 means that none came in time, 2 that the routine reported
  // twice. Both waits report through `errors`, so a test sees them in `Errors()`.
  if (answer->count != 1) errors += "the move answered " + std::to_string(answer->count) + " times\n";
  return answer->status;
}

CardActionStatus RunFixture::Move(Ref<Card> card, int lane) {
  return Move(card, {.lane = Board().lanes[lane]});
}
CardActionStatus RunFixture::Move(Ref<Card> card, SlotType slot) {
  return Move(card, {.slot = Board().GetPlayerCardSlot(slot)});
}
CardActionStatus RunFixture::Sell(Ref<Card> card) { return Move(card, {.shop = Game().shopController}); }

// Aims at the middle of the rectangle rather than at the object's position, which may lie on an
// edge. Press and release fall into different frames, so that the game sees the finger down before
// it is up.
void RunFixture::Press(const Ref<SceneObject>& what) {
  const Vector2 at = Screen::FromWorld(what->LocalToWorld(what->LocalRect().Center()));
  Input::Press(at);
  Loop::Tick(1 / 60.0f);
  Input::Release(at);
  Loop::Tick(1 / 60.0f);
}

void RunFixture::AnswerMenu() {
  const auto press = [this](const Ref<Button>& button) {
    // A menu that slides in or out may have its button above or below the screen. With a height of
    // 1600, a button at y = 900 is left alone, since 900 isn't below 800.
    const bool isSeen = std::abs(Screen::FromWorld(button->object->Position()).y) < Screen::Size().y / 2;
    if (isSeen && button->Answers()) Press(button->object);
  };
  // The first menu found takes the call, even when its button can't be pressed yet; a later call
  // tries again. That suits `meanwhile`, which runs after each step. `Press` ticks the loop itself
  // instead of going through `PlayUntil`, so `meanwhile` doesn't call itself.
  if (const auto warning = FindComponent<PlayerDeathWarningMenuController>())
    press(warning->confirmButton);
  else if (const auto choice = FindComponent<GazeMenuController>())
    for (const Ref<Button>& card : choice->object->GetAllBelow<Button>()) press(card);
  else if (const auto chest = FindComponent<ChestUnlockMenuController>())
    press(chest->tapButton);
  else if (const auto offer = FindComponent<SaveCurrencyMenuController>())
    press(offer->confirmButton);
  else if (const auto banner = FindComponent<RoundResultMenuController>())
    press(banner->continueButton);
  else if (const auto offer = FindComponent<DraftTile>())
    press(offer->Button);
}

void RunFixture::Drag(const Ref<SceneObject>& what, const Ref<SceneObject>& onto) {
  // Found before the press: should the target move once the card is lifted, the finger still goes
  // to where it was.
  const Vector2 to = Screen::FromWorld(onto->Position());
  Input::Press(Screen::FromWorld(what->Position()));
  Loop::Tick(1 / 60.0f);
  Input::Move(to);
  Loop::Tick(1 / 60.0f);
  Input::Release(to);
  Loop::Tick(1 / 60.0f);
}
