/*
 * Translates between a line of text and a real board, in both directions, and plays moves written
 * as short words. `LayOut` empties the board and fills it through the `RunFixture`, `PlayMoves`
 * hands each word to `Play`, and `SmallBoard` writes down what has come of it. Both directions
 * share the table of letters and the order of the slots, so a change to one must suit the other.
 */
#include "support/SmallBoard.h"

#include <gtest/gtest.h>

#include <cctype>
#include <sstream>

#include "platform/text/Localization.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

constexpr std::pair<char, CardClass> letters[] = {
    {'m', CardClass::monster}, {'s', CardClass::sword}, {'h', CardClass::shield},   {'p', CardClass::potion},
    {'c', CardClass::coin},    {'x', CardClass::spell}, {'o', CardClass::obstacle}, {'t', CardClass::chest}};

CardClass ClassOf(char letter) {
  for (const auto& [each, cardClass] : letters)
    if (each == letter) return cardClass;
  throw std::invalid_argument(std::string("no card begins with ") + letter);
}

// The place of the letter is the number of the slot, so "LHRB" has to follow the order of
// `SlotType`: L is 0, H 1, R 2, B 3.
SlotType SlotOf(char letter) { return SlotType(std::string("LHRB").find(letter)); }

std::string TextOf(const Ref<Card>& card) {
  if (!card) return "-";
  // A class without a letter stays "?". Spells show no value. A sword of 3 with one sticker, face
  // down, becomes "s3+?".
  std::string text = "?";
  for (const auto& [letter, cardClass] : letters)
    if (cardClass == card->cardClass) text = letter;
  if (card->cardClass != CardClass::spell) text += std::to_string(card->value);
  return text + std::string(size_t(card->stickers.Count()), '+') + (card->isConsumed ? "~" : "") +
         (card->isHidden ? "?" : "");
}

}  // namespace

void LayOut(RunFixture& run, const std::string& board) {
  run.EmptyBoard();
  const List<std::string> parts = Split(board, '/');
  // Lanes are told apart by "|" alone, so an empty one needs its bar but no word.
  const List<std::string> lanes = Split(parts[0], '|');
  const auto decorate = [&](const Ref<Card>& card, const std::string& word) {
    for (const char mark : word)
      if (mark == '+') run.AddSticker(card, StickerName::CardCanNotBeSold);
    if (word.find('~') != std::string::npos) {
      card->isConsumed = true;
      card->cardUI->ToggleConsumed(true);
    }
  };
  for (int lane = 0; lane < lanes.Count(); ++lane) {
    std::istringstream words(lanes[lane]);
    for (std::string word; words >> word;) {
      // Reading begins after the letter and stops at the first mark: "m5+?" gives 5, and a bare
      // "x" gives 0.
      const int value = std::atoi(word.c_str() + 1);
      const bool isHidden = word.find('?') != std::string::npos;
      decorate(
          isHidden ? run.PutHidden(lane, ClassOf(word[0]), value) : run.Put(lane, ClassOf(word[0]), value),
          word);
    }
  }
  if (parts.Count() > 1) {
    std::istringstream words(parts[1]);
    for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack}) {
      std::string word;
      // A dash or a missing word leaves the slot as `EmptyBoard` left it.
      if (!(words >> word) || word == "-") continue;
      const CardClass cardClass = ClassOf(word[0]);
      decorate(cardClass == CardClass::spell ? run.PutSpell(SpellName::Vigor, slot)
                                             : run.Put(slot, cardClass, std::atoi(word.c_str() + 1)),
               word);
    }
  }
  const Ref<Card> hero = run.Hero();
  hero->health = parts.Count() > 2 ? std::atoi(parts[2].c_str()) : 10;
  // The card and its data each keep a maximum, and both are set so that they agree.
  hero->maxHealth = hero->cardData->maxHealth = 13;
  // Gold and actions start from fixed numbers, so that the end of the line from `SmallBoard` shows
  // what the moves alone have changed.
  Game().gold = 0;
  Board().currentCardActions = 3;
}

std::string SmallBoard() {
  std::string text;
  // One monster of 5 in the first lane and nothing else gives "m5 | | | / - - - / 10 $0 !3".
  for (const Ref<LaneController>& lane : Board().lanes) {
    if (lane != Board().lanes.First()) text += "| ";
    for (const Ref<Card>& card : lane->currentLaneCards) text += TextOf(card) + " ";
  }
  text += "/ ";
  for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
    text += TextOf(Board().GetPlayerCardSlot(slot)->currentCard) + " ";
  return text + "/ " + std::to_string(Board().heroCard->health) + " $" + std::to_string(Game().gold) + " !" +
         std::to_string(Board().currentCardActions);
}

namespace {

void Play(RunFixture& run, const std::string& move) {
  const auto let = [&](Co routine) {
    Start(Game().boardController, std::move(routine));
    run.Wait(15);
  };
  const auto cardAt = [&](char place) {
    return std::isdigit(place) ? run.Top(place - '0') : run.In(SlotOf(place));
  };
  // Whole words are tested first, then the second letter, then the third, so "0!" never gets as
  // far as its missing third letter. In "0>1" the sign in the middle isn't looked at.
  if (move == "draw") {
    let(Board().CoOnDraw());
  } else if (move == "deal") {
    // The deck is set aside while the lanes are dealt, so that no card comes from it, and put back
    // afterwards.
    const List<Held<CardData>> deck = std::exchange(Board().deck, {});
    let(Board().CoDealLaneCards());
    Board().deck.AddAll(deck);
  } else if (move[1] == '!') {
    let(Board().CoMonsterAutoAttack(cardAt(move[0])));
  } else if (move[2] == '$') {
    run.Sell(cardAt(move[0]));
  } else if (std::isdigit(move[2])) {
    run.Move(cardAt(move[0]), move[2] - '0');
  } else {
    run.Move(cardAt(move[0]), SlotOf(move[2]));
  }
}

}  // namespace

void PlayMoves(RunFixture& run, const std::string& moves) {
  std::istringstream words(moves);
  for (std::string move; words >> move;) {
    Play(run, move);
    // Checked after each move, so that the message names the one that caused the error; the rest
    // are still played.
    EXPECT_EQ(run.Errors(), "") << move;
  }
}
