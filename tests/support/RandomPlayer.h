#pragma once
#include <functional>
#include <string>

#include "gamedata/SeededRandom.h"
#include "support/RunFixture.h"

class PlayerCardSlot;
class LaneController;

// Plays a run by random moves, as a player without a thought but with endless patience would, and looks after
// each move whether the board still holds together. `Problem()` says what is wrong, `log` has the moves.
class RandomPlayer {
 public:
  RandomPlayer(RunFixture& run, int seed) : run(run), random(seed) {}

  struct Move {
    Ref<Card> card;
    int lane = -1;
    int slot = -1;  // neither: the box that buys
    std::string Text() const;
    DropTarget Target() const;
    Ref<SceneObject> Place() const;
  };
  bool IsAllowed(const Move& move);
  CardActionStatus MakeByRules(const Move& move);
  // As the player does it: drags the card, or taps it and then its target, a little aside from the middle of
  // what he sees. What he is asked then is left to the caller.
  static void MakeByFinger(const Move& move, Vector2 aside = {});
  std::function<CardActionStatus(const Move&)> hand;  // makes his moves; else the rules are called

  enum class End { Won, Lost, Stuck, Broken };
  End PlayRun(int mostDecks = 6);  // Stuck: no move is left, as can happen to a player without luck
  void TakeAnything();             // fills the bar with any items, and the deck with any spells
  bool PlayMove();                 // false when there is none
  const std::string& Problem() const { return problem; }
  static std::string Name(const Ref<Card>& card);

  int moves = 0, decks = 0;
  std::string log;  // the moves of this deck
  bool isChecking = true;
  bool hasAnything = false;  // for each deck whatever items and spells there are
  // Whether he wants to make an allowed move. Its target is a lane, a slot or, with both -1, the box that
  // buys.
  std::function<bool(Ref<Card> card, int lane, int slot)> isWilling;
  bool isStubborn = false;  // tries any move, allowed or not
  bool isImmortal = false;  // healed after each move: sees how decks end

 private:
  List<Move> AllMoves() const;
  void Check();

  RunFixture& run;
  SeededRandom random;
  std::string problem;
};

// The whole board in one line, for comparing.
std::string DescribeBoard();
