/*
 * Goes through a kept run and returns the first problem it finds, as a short text.
 * ProblemOfSavedRun first makes sure that the main parts it will follow are there, then holds
 * numbers and lists against fixed bounds, and only then looks at what the values mean: luck, hero,
 * decks, and last the board. The order matters, since later checks dereference and add up what
 * earlier ones have passed.
 */
#include "playerdata/SavedRunCheck.h"

#include <algorithm>
#include <cmath>

#include "gamedata/Names.h"
#include "platform/base/Json.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameState.h"

namespace {

constexpr int maxDraws = 1'000'000;  // real runs: a few thousand; putting a run back draws them all again

// No run comes near these: beyond them a start takes its time, and sums would run over.
constexpr int mostEntries = 1000, highestNumber = 1'000'000;

bool IsWithinBounds(const Record& record);

// Walks the value by its type description, so a newly described field is covered without a change
// here. Kinds other than numbers, records and lists pass.
bool IsWithinBounds(const TypeInfo& type, const void* place) {
  using Kind = TypeInfo::Kind;
  // Widened first, because the absolute value of the lowest int doesn't fit into an int.
  if (type.kind == Kind::Int) return std::abs(int64_t(fields::Load<int>(place))) <= highestNumber;
  // A NaN fails too, as this comparison is false for it.
  if (type.kind == Kind::Float) return std::abs(fields::Load<float>(place)) <= highestNumber;
  if (type.kind == Kind::Record) {
    const auto* const record = static_cast<const Record*>(fields::Load<Kept*>(place));
    return !record || IsWithinBounds(*record);
  }
  if (type.kind != Kind::List) return true;
  // At most 1000 entries are visited, so a list of a million costs no more than one of 1000 before
  // its count rejects it.
  const int count = type.count(place);
  for (int i = 0; i < std::min(count, mostEntries); ++i)
    if (!IsWithinBounds(*type.element, type.item(const_cast<void*>(place), i))) return false;
  return count <= mostEntries;
}

bool IsWithinBounds(const Record& record) {
  for (const FieldTable* table = &record.Fields(); table; table = table->base)
    for (const FieldInfo& field : table->fields)
      if (!IsWithinBounds(*field.type, field.In(table->start(const_cast<Record*>(&record))))) return false;
  return true;
}

bool IsWhole(const Held<CardData>& card) {
  if (!card || card->value < 0 || card->stickerData.Contains(nullptr)) return false;
  if (card->cardClass == CardClass::spell) return bool(card->cardAbility);
  if (card->cardClass == CardClass::hero) return bool(card->heroData);
  return true;
}

bool AreWhole(const List<Held<CardData>>& cards) { return cards.All(IsWhole); }

std::string ProblemOfBoard(const GameSaveData& run) {
  // The indices seen so far. Lanes may come in any order, and missing ones are accepted.
  List<int> lanes;
  for (const Held<LaneData>& lane : run.laneData) {
    if (!lane || lane->laneIndex < 0 || lane->laneIndex > 3) return "a lane that doesn't exist";
    if (lanes.Contains(lane->laneIndex)) return "a lane that is there twice";
    lanes.Add(lane->laneIndex);
    if (lane->laneBlockOffset < 0 || lane->laneBlockOffset > 3) return "a lane's offset";
    // The offset uses up room: with 2, a lane may hold two cards fewer than laneCapacity.
    if (lane->cardSaveDataList.Count() + lane->laneBlockOffset > laneCapacity)
      return "a lane with too many cards";
    for (const Held<CardSaveData>& card : lane->cardSaveDataList)
      if (!card || !IsWhole(card->cardData)) return "a card in a lane";
  }
  for (const Held<SlotSaveData>& slot : run.slotData)
    if (!slot || (slot->hasCard && (!slot->cardSaveData || !IsWhole(slot->cardSaveData->cardData))))
      return "a card in a hand";
  return "";
}

}  // namespace

std::string ProblemOfSavedRun(const ActiveSaveGame& kept) {
  if (!kept.activeSaveGameMode || !kept.gameState || !kept.gameState->gameMode || !kept.gameState->heroData)
    return "no mode or hero";
  if (!kept.gameState->gameSaveData) return "no board";
  const GameSaveData& run = *kept.gameState->gameSaveData;
  if (!IsWithinBounds(kept)) return "numbers or lists without measure";

  const JsonValue random = JsonValue::Parse(run.seededRandom);
  const double draws = random["Count"].Number();
  if (!random["Seed"] || !random["Count"] || draws < 0 || draws > maxDraws) return "its luck";
  if (!IsWhole(run.playerCardData) || run.playerCardData->cardClass != CardClass::hero) return "its hero";
  if (run.playerCardData->health < 1) return "a dead hero";
  if (run.maxCardActions < 1 || run.currentCardActions < 0) return "its card actions";
  // The only deck of a mode is played as a fifth one.
  const bool hasOneDeck = !HasSeveralDecks(kept.gameState->gameMode->mode);
  // With one deck the index must be exactly 4, as it counts from 0; with several, 0 to 5 pass.
  if (run.currentDeckIndex < 0 || run.currentDeckIndex > 5 || (hasOneDeck && run.currentDeckIndex != 4))
    return "its number of decks";
  for (const List<Held<CardData>>* deck :
       {&run.deck, &run.spellDeck, &run.obstacleDeck, &run.chestDeck, &run.bossDeck, &run.cardsSold})
    if (!AreWhole(*deck)) return "a card in a deck";
  return ProblemOfBoard(run);
}
