/*
 * Plays the last move of a deck to the next deck or the result, for many mixes of mode, ending and
 * carried card, and shows that a restart in between changes nothing. One uninterrupted playing
 * yields both the list of differing save file contents and a text of totals. Each content is then
 * written back, the game restarted and played to the same point, and the totals must match. The
 * table laid for an end is driven by the fixture's end field, which has to be set before anything
 * else runs.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/base/Files.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "support/StoreAndAds.h"
#include "support/Wanted.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/RunEndMenu.h"

namespace {

using enum GameMode::Mode;
using Variant = GameMode::ModeVariant;

FREE_ENUM(Ending, Won, Poor, Killed, KilledByBackpack)  // poor: a cleared deck that counts as lost
FREE_ENUM(Carried, Nothing, Sword, Monster, Chest, ChestInHand, LastCardIsChest)

struct DeckEnd {
  GameMode::Mode mode;
  Variant variant;
  int deck;
  Ending ending;
  Carried carried;
  bool isPutAway;  // the phone pauses the app before it ends it: then all is saved that can be

  std::string Text() const {
    return NameOf(mode) + " " + NameOf(variant) + ", deck " + std::to_string(deck) + ", " + NameOf(ending) +
           ", " + NameOf(carried) + (isPutAway ? ", put away" : "");
  }
};

// A mode without a goal gives 24 ends per deck: 12 won, 10 killed and 2 killed by the backpack. A
// goal adds 12 poor ones, so 36.
List<DeckEnd> AllEnds() {
  List<DeckEnd> all;
  const auto add = [&](GameMode::Mode mode, Variant variant, int deck) {
    const bool hasGoal =
        mode == classicDelve || mode == standardDelve || variant == Variant::challengeGreedGauntlet;
    for (const Ending ending : ValuesOf<Ending>())
      for (const Carried carried : ValuesOf<Carried>())
        for (const bool isPutAway : {false, true}) {
          if (ending == Ending::Poor && !hasGoal) continue;
          // This death needs a monster in the backpack to cause it.
          if (ending == Ending::KilledByBackpack && carried != Carried::Monster) continue;
          // Here the killer is the monster in lane 0, the very place the last chest would take.
          if (ending == Ending::Killed && carried == Carried::LastCardIsChest) continue;
          all.Add({mode, variant, deck, ending, carried, isPutAway});
        }
  };
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) add(mode, Variant::normal, 4);
  for (const GameMode::Mode mode : {advanced, expert, ascension}) add(mode, Variant::normal, 1);
  add(ascension, Variant::normal, 5);
  add(standard, Variant::challengeBossRush, 4);
  add(standard, Variant::challengeGreedGauntlet, 4);
  return all;
}

// The phone may end the app at any moment between the last move of a deck and the first of the next one, or
// the result. What the save file holds then is all that is left: so each state of it is looked for in one
// playing, and the game begun again from each.
struct DeckEndTest : StoreAndAds<>, testing::Test, RunFixture {
  struct Left {
    std::string save;
    bool isLost;  // the player has seen that
  };
  DeckEnd end;

  void SetUp() override {
    ads->isReady = false;                                 // the chest of a lost run goes with it
    DateTime::SetTestTime(DateTime::Of(2026, 3, 5, 12));  // the chests of a day are counted
  }

  // The numbers decide the ending. With health 2, a lane monster of 9 kills at once, while one of
  // 1 leaves 1 health for a backpack monster of 9 to take. Gold of 5 misses the requirement of
  // 100, and 120 meets it.
  void Lay() {
    RunMenu::isTestThePlayer = false;
    Begin({.mode = end.mode, .variant = end.variant});
    RunMenu::isTestThePlayer = true;
    Highscores& highscores = *Player().highscores;
    highscores.GetAscensionHighscoreForHero(CurrentGame().heroData->heroName)->current =
        end.deck == 5 ? 10 : 3;
    highscores.NeededDelveHighscoreForMode(end.mode)->current = 3;
    EmptyBoard();
    Board().currentDeckIndex = end.deck;
    Board().heroCard->health = end.ending == Ending::Won ? 12 : 2;
    Game().gold = end.ending == Ending::Poor ? 5 : 120;
    Game().delveGoldRequirement = 100;
    if (end.ending != Ending::Killed) Board().deck.Clear();
    if (end.carried == Carried::Sword) Put(SlotType::backpack, CardClass::sword, 4);
    if (end.carried == Carried::Chest) Put(SlotType::backpack, CardClass::chest, 0);
    if (end.carried == Carried::ChestInHand) Put(SlotType::leftHand, CardClass::chest, 0);
    if (end.carried == Carried::Monster)
      Put(SlotType::backpack, CardClass::monster, end.ending == Ending::KilledByBackpack ? 9 : 1);
    if (end.carried == Carried::LastCardIsChest)
      Put(0, CardClass::chest, 0);
    else
      Put(0, CardClass::monster, end.ending == Ending::Killed ? 9 : 1);
    // Health 2 would be used up by the two monsters of 1, turning a poor end into a death; 3
    // leaves 1.
    if (end.ending == Ending::Poor && end.carried == Carried::Monster) Board().heroCard->health = 3;
    // Comes last, so that the file holds the finished table and a restart from the earliest state
    // can make the move again.
    Game().gameSaveController->SaveGameState();
  }
  // Sets up what a drag by hand would, then only starts the coroutine; the move proceeds while
  // PlayOn waits.
  void MakeLastMove() {
    const Ref<Card> card = Top(0);
    ASSERT_TRUE(card) << "an empty table";
    const SlotType to = card->cardClass == CardClass::chest ? SlotType::backpack : SlotType::hero;
    Game().canPlay = false;
    Game().currentlyDraggedCard = card;
    card->object->SetParent(Game().dragAnchor);
    Start(Game().boardController,
          Board().CoMoveCardFromLaneToPlayerSlot([](const CardActionStatus&) {}, card,
                                                 Board().GetPlayerCardSlot(to), false));
  }

  // Until the next deck lies there or the result; what the phone could have ended meanwhile.
  List<Left> PlayOn() {
    List<Left> all;
    bool isThere = false;
    // Gives up after 1000 steps of 0.1, about 100 seconds of game time. The step that finds the
    // end still runs in full, so the final save is gathered too.
    for (int tenths = 0; !isThere && tenths < 1000; ++tenths) {
      isThere = FindComponent<RunEndMenu>() || (Game().canPlay && Board().currentDeckIndex > end.deck);
      if (end.isPutAway) Player().Save();
      // A poor end leaves the hero alive, so there the loss shows only once the game has ended.
      Left now{"", Game().heroIsDead || (end.ending == Ending::Poor && Game().gameHasEnded)};
      Files::Read(Player().saveFileName, now.save);
      // The same save counts twice if the loss was seen in between, because Check forbids
      // replaying the move only after that.
      if (!all.Any([&](const Left& other) { return other.save == now.save && other.isLost == now.isLost; }))
        all.Add(now);
      AnswerMenu();
      Wait(0.1f);
    }
    EXPECT_TRUE(isThere) << "neither a result nor a next deck";
    EXPECT_EQ(Errors(), "");
    return all;
  }

  // What may neither be lost nor come twice.
  std::string Books() const {
    GeneralSaveData& save = Records();
    Highscores& highscores = *Player().highscores;
    // Relies on the order of Carried: the three chest values must stay behind the others.
    const bool hasChest = end.carried >= Carried::Chest;
    std::string text = "played " + std::to_string(save.totalGamesPlayed) + ", won " +
                       std::to_string(save.totalGamesWon) + ", depth " +
                       std::to_string(highscores.NeededDelveHighscoreForMode(end.mode)->current) +
                       ", level " +
                       std::to_string(highscores.GetAscensionHighscoreForHero(HeroName::Froggo)->current) +
                       ", scores " + std::to_string(highscores.highscoreList.Count()) + ", chests " +
                       std::to_string(save.pendingChestUnlockData.Count() +
                                      std::lround(ChestManager::Instance->dailyValueSpent));
    if (!hasChest) text += ", gold " + std::to_string(Player().unlocks->pouchState->currentFill);
    if (const Held<ChallengeData> challenge = ChallengesManager::ChallengeOf({end.mode, end.variant}))
      text += ", challenge " + std::to_string(challenge->Won()) + ":" + std::to_string(challenge->Lost());
    for (const Held<AchievementSetData>& set : Player().unlocks->achievementSets)
      for (const Held<AchievementData>& achievement : set->achievements)
        if (achievement->isCompleted) text += ", " + NameOf(achievement->achievementName);
    return text;
  }

  // The books and the kind of end are taken before the loop, since every restart in it replaces
  // the state they are read from.
  void Check() {
    Player().ResetProgress();
    KillAndStartAgain();
    Lay();
    MakeLastMove();
    const List<Left> all = PlayOn();
    const std::string books = Books();
    const bool isRunOver = bool(FindComponent<RunEndMenu>());
    int number = 0;
    for (const Left& left : all) {
      SCOPED_TRACE("state " + std::to_string(++number) + " of " + std::to_string(all.Count()));
      // Has to be in the file before the restart, which is to begin from this state.
      Files::Write(Player().saveFileName, left.save);
      KillAndStartAgain();
      const Held<GameMode> mode = New<GameMode>(end.mode, end.variant);
      // A missing saved game is accepted only if the first playing ended with a result; the books
      // are compared either way.
      if (Player().HasSaveGameForMode(mode)) {
        Resume();
        // Still on the old deck means the move was not yet saved, so it is made again. Otherwise
        // PlayOn just finishes what was under way.
        if (!IsOver() && Board().currentDeckIndex == end.deck) {
          EXPECT_FALSE(left.isLost) << "a free second try";
          MakeLastMove();
        }
        PlayOn();
      } else {
        EXPECT_TRUE(isRunOver) << "the run has gone";
      }
      EXPECT_EQ(Books(), books);
    }
  }
};

// ENDS: how many, 10 unless it says otherwise; FROM: the first of them.
TEST_F(DeckEndTest, NothingIsLostAndNothingComesTwice) {
  List<DeckEnd> all = AllEnds();
  // The fixed seed keeps the order the same from run to run, so the number in a failure's trace
  // can be given as FROM, with ENDS 1, to repeat that end alone. Changing AllEnds renumbers them.
  SeededRandom random(7);
  ExtensionMethods::ShuffleWithSeed(all, random);
  const int from = Wanted("FROM", 0);
  const int count = Wanted("ENDS", 10);
  // FROM 20 with ENDS 10 plays 20 to 29; a FROM past the last end plays none.
  for (int i = from; i < std::min(from + count, all.Count()); ++i) {
    end = all[i];
    SCOPED_TRACE(std::to_string(i) + ": " + end.Text());
    Check();
  }
}

}  // namespace
