#pragma once
#include <functional>
#include <string>

#include "gamedata/Names.h"
#include "support/PrintEnum.h"
#include "table/board/CardActionStatus.h"
#include "table/board/DropTarget.h"
#include "table/run/RunStart.h"

class Card;
class InventoryItem;
class TutorialState;
struct GeneralSaveData;

// A run in "GameScene" without a screen, for tests: of any mode and hero, always the same for the same seed.
// The clock jumps from one event to the next, so a move takes a few milliseconds. It can also empty the
// board and lay out a small one, for the tables of what spells, items and stickers do.
//
//   struct SpellTest : testing::Test, RunFixture {};
//   TEST_F(SpellTest, Leech) {
//     Begin();
//     EmptyBoard();
//     const Ref<Card> monster = Put(0, CardClass::monster, 4);
//     EXPECT_TRUE(Move(PutSpell(SpellName::Leech), 0).wasSuccessful);
//   }
class RunFixture {
 public:
  // A new player, clock and chance, and every table of the game. `isSeen`: with all effects, as on a phone.
  explicit RunFixture(int seed = 1, bool isSeen = false);
  ~RunFixture();
  RunFixture(const RunFixture&) = delete;
  RunFixture& operator=(const RunFixture&) = delete;

  // The player is called Ann and has been here before: nobody asks or greets her first.
  static GeneralSaveData& BeRegularGuest();

  // ---- the run
  bool knowsHints = true;  // or a newcomer, whose play rests while he is told something
  void Begin(const RunStart& run = {}, int seed = 1);  // anew, and waits until the player may play
  // The phone ends the app without a word: what it has written is all that is left. The main menu follows.
  void KillAndStartAgain(const char* firstScene = "MainScene");
  void Resume();        // leaves the scene and goes on with the saved run
  bool IsOver() const;  // the deck has ended; a menu may have followed
  // Until the player may play or the deck is over; false when neither has come after so many seconds of play.
  bool WaitForPlay(float seconds = 120);
  void Wait(float seconds);
  float frame = 0;                  // how long each of a wait lasts; 0: until something is due
  std::function<void()> meanwhile;  // in each frame of a wait: answers a menu, say
  bool WaitForNextDeck();           // after one has ended: of this run, or of a new one
  // A deck of a run of several, 0 the first, as if he had come so far; its cards without the bosses, spells
  // and chests still to come.
  List<Held<CardData>> DealDeck(int index);

  // ---- a board of one's own. Lanes count from 0; a new card lies on top, face up.
  void EmptyBoard();  // of all but the hero; one card stays in the deck, so that it isn't won
  Ref<Card> Put(int lane, CardClass cardClass, int value);
  Ref<Card> PutHidden(int lane, CardClass cardClass, int value);
  Ref<Card> Put(SlotType slot, CardClass cardClass, int value);
  Ref<Card> PutSpell(SpellName spell, SlotType slot = SlotType::leftHand);
  Ref<Card> PutSpell(int lane, SpellName spell);
  void GiveItem(ItemName item);
  void AddSticker(Ref<Card> card, StickerName sticker);
  static void Teach(const Held<TutorialState>& lesson);  // its rules hold from now on, but it says nothing
  Ref<Card> Hero() const;
  Ref<Card> Top(int lane) const;
  Ref<Card> In(SlotType slot) const;

  // ---- the player's moves: each waits until play is given back
  CardActionStatus Move(Ref<Card> card, const DropTarget& to);
  CardActionStatus Move(Ref<Card> card, int lane);
  CardActionStatus Move(Ref<Card> card, SlotType slot);
  CardActionStatus Sell(Ref<Card> card);

  // ---- the player's finger: taps the middle of what it sees
  void Press(const Ref<SceneObject>& what);
  void Drag(const Ref<SceneObject>& what, const Ref<SceneObject>& onto);
  void AnswerMenu();  // says yes to what a run asks on its way: a warning, a chest, a draft, the next deck

  // The errors in the log since the last move or the run began, a line each.
  std::string Errors() const { return errors; }

 private:
  template <class Condition>
  bool PlayUntil(const Condition& condition, float seconds);  // false when it never came true
  void LoadRun();
  Ref<Card> Lay(int lane, Held<CardData> data, bool isHidden);
  Ref<Card> Lay(SlotType slot, Held<CardData> data);
  std::string errors;
};
