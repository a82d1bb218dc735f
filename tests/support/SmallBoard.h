#pragma once
#include <string>

#include "support/RunFixture.h"

// Small boards as a line of text, so that a case is one row of a table:
//
//   "m5 c1? | s3 | | / - h4 p2 / 10"
//
// Four lanes, each from its bottom to its top; then left hand, right hand and backpack; then the hero's
// health (of 13). m monster, s sword, h shield, p potion, c coin, o crate, t chest, x spell; ? face down,
// ~ consumed, + for each sticker. What a test gets back ends with the gold and the card actions:
// "... / 10 $3 !2".
void LayOut(RunFixture& run, const std::string& board);
std::string SmallBoard();

// And moves, one after the other, none of which may log an error: "0>1" from lane 0 to lane 1; "L", "R", "B"
// and "H" are the hero's slots and the hero, "$" is the box. "0!" is an attack of lane 0's top card without
// being asked, "draw" what a draw triggers, "deal" a deal from an empty deck.
void PlayMoves(RunFixture& run, const std::string& moves);
