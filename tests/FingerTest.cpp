#include <gtest/gtest.h>

#include <algorithm>
#include <array>
#include <bit>

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/DateTime.h"
#include "platform/base/Json.h"
#include "platform/drawing/Screen.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/Player.h"
#include "support/RandomPlayer.h"
#include "support/Wanted.h"
#include "support/WhatIf.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/RunEndMenu.h"

namespace {

// What may be played is heard, and does what it should.
//
// Somebody plays whole runs in all modes with his finger, in the game as it is drawn: there effects and coins
// fly over the cards, and a drop asks more than the move does. Each drag, or each pair of taps, is held
// against the same move made by the rules, in a copy of the game. What isn't allowed must change nothing.
struct FingerTest : testing::Test {
  // All that a move can change.
  static std::string Outcome(RunFixture& run) {
    if (!run.IsOver()) run.Wait(0.2f);  // until what is dead has gone, and what has come lies in its place
    if (run.IsOver()) return Game().heroIsDead ? "lost" : "won";
    Game().gameSaveController->SaveGameState();
    std::string saved = ToJson(CurrentGame().gameSaveData);
    const std::string late = "\"lanePositionIndex\":";  // follows whenever a lane is tidied up
    for (size_t at = 0; (at = saved.find(late, at)) != std::string::npos; at += late.size())
      saved.erase(at + late.size(), saved.find(',', at) - at - late.size());
    return DescribeBoard() + "\n" + saved;
  }

  // The dice fall alike for both ways, however many effects throw them, too.
  void HoldDice() {
    Chance::SetAlways(0.15f + 0.7f * float(random.Next(1000)) / 1000);
    std::array<std::byte, sizeof(SubtractiveGenerator)> nothing{};
    ExtensionMethods::rng() = std::bit_cast<SubtractiveGenerator>(nothing);  // draws 0 again and again
  }

  CardActionStatus Make(const RandomPlayer::Move& move) {
    HoldDice();
    const std::string what = std::to_string(player->moves) + ". " + move.Text();
    const auto makeByRules = [&] {
      player->MakeByRules(move);
      return Outcome(*run);
    };
    const std::string wanted = player->IsAllowed(move) ? WhatIf(makeByRules) : Outcome(*run);
    RandomPlayer::MakeByFinger(move, {float(random.Next(101) - 50), float(random.Next(141) - 70)});
    const std::string got = run->WaitForPlay() ? Outcome(*run) : "play was never given back";
    if (got != wanted) {
      const auto differs = std::mismatch(wanted.begin(), wanted.end(), got.begin(), got.end()).first;
      const size_t from = size_t(std::max<ptrdiff_t>(0, differs - wanted.begin() - 200));
      problem =
          what + "\nby the rules: " + wanted.substr(from, 400) + "\nby finger: " + got.substr(from, 400);
    }
    return {true, true};
  }

  // Short ones, with a boss now and then, and any items, spells and stickers.
  void ChangeDeck() {
    if (random.Next(3)) player->TakeAnything();
    List<Held<CardData>>& deck = Board().deck;
    while (deck.Count() > 6) deck.TakeLast();
    if (random.Next(2)) deck.Insert(random.Next(deck.Count() + 1), Board().GetRandomBossCard());
    for (const Held<CardData>& card : deck)
      if (random.Next(4) == 0) Board().AddStickerDataToCardData(card);
  }

  // False when he can't go on.
  bool PlayDeck() {
    ChangeDeck();
    while (!run->IsOver()) {
      if (player->moves < immortalFor) Board().heroCard->health = Board().heroCard->maxHealth;
      if (player->moves > 30) Board().heroCard->health = 1;  // every run comes to its end
      player->isStubborn = random.Next(4) == 0;
      if (!player->PlayMove() || !problem.empty()) return false;
      problem = player->Problem();
    }
    return problem.empty();
  }
  bool ReachNextDeck() {
    for (int tenths = 0; tenths < 3000; ++tenths) {
      if (FindComponent<RunEndMenu>()) return false;
      if (!run->IsOver() && Game().canPlay) return true;
      run->Wait(0.1f);
    }
    problem = "nothing came after a deck";
    return false;
  }

  // Until the first fault, or to the end.
  void PlayRun() {
    random = SeededRandom(seed);
    const auto any = [&](const auto& list) { return list[random.Next(list.Count())]; };
    RunStart start;
    start.mode = GameMode::Mode(seed % ValuesOf<GameMode::Mode>().Count());
    if (random.Next(4) == 0) start.variant = any(ValuesOf<GameMode::ModeVariant>());
    start.hero = any(ValuesOf<HeroName>().Where([](HeroName hero) { return hero != HeroName::Knight; }));
    immortalFor = random.Next(20);

    DateTime::SetTestTime(DateTime::Of(2027, 1, 1).AddSeconds(seed * 86400LL));    // it can be played alone
    Screen::Resize(any(List<Vector2>{{1080, 1920}, {1080, 2400}, {1536, 2048}}));  // tablets are wide
    RunFixture fixture(seed, true);
    RandomPlayer randomPlayer(fixture, seed);
    run = &fixture;
    player = &randomPlayer;
    player->hand = [this](const RandomPlayer::Move& move) { return Make(move); };
    run->frame = 0.05f;  // as on a slow phone
    run->meanwhile = [this, frames = 0]() mutable {
      if (++frames % 25 == 0 && GameController::Instance && !Game().canPlay) run->AnswerMenu();
    };
    InteractionMode& way = Records().currentInteractionMode;
    way = random.Next(2) ? InteractionMode::tap : InteractionMode::drag;
    HoldDice();
    run->Begin(start, seed);
    while (PlayDeck() && ReachNextDeck()) {
    }
    Chance::SetAlways(0);
    moves += player->moves;
    if (problem.empty()) return;
    ADD_FAILURE() << "FROM=" << seed << " SEEDS=1: " << NameOf(start.mode) << " " << NameOf(start.variant)
                  << ", " << NameOf(way) << "\n"
                  << player->log << std::exchange(problem, "");
  }

  RunFixture* run = nullptr;
  RandomPlayer* player = nullptr;
  SeededRandom random{1};
  int seed = 1, immortalFor = 0, moves = 0;
  std::string problem;
};

// FROM and SEEDS: other runs, and how many.
TEST_F(FingerTest, DoesWhatTheRulesDo) {
  const int first = Wanted("FROM", 1), runs = Wanted("SEEDS", 11);
  for (seed = first; seed < first + runs; ++seed) {
    PlayRun();
    std::printf("until run %d: %d moves\n", seed, moves);
    std::fflush(stdout);
  }
  if (runs > 10) EXPECT_GT(moves, 10 * runs);
}

}  // namespace
