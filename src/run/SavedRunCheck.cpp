/*
 * Decides whether a kept run can be put back, and answers with the first thing wrong with it, or
 * with an empty string when it finds nothing. The checks go from the outside in: first the
 * pointers that later checks follow, then the luck, the hero, the decks and at last the board. The
 * run itself isn't changed on the way.
 */
#include "run/SavedRunCheck.h"

#include "board/Names.h"
#include "platform/base/Json.h"
#include "run/GameSaveData.h"
#include "run/GameState.h"

namespace {

constexpr int maxDraws = 1'000'000;  // real runs: a few thousand; putting a run back draws them all again

// A null sticker in the list counts as broken too. A spell needs its ability and a hero its hero
// data; other classes pass without either.
bool IsWhole(const Held<CardData>& card) {
  if (!card || card->stickerData.Contains(nullptr)) return false;
  if (card->cardClass == CardClass::spell) return bool(card->cardAbility);
  if (card->cardClass == CardClass::hero) return bool(card->heroData);
  return true;
}

bool AreWhole(const List<Held<CardData>>& cards) { return cards.All(IsWhole); }

std::string ProblemOfBoard(const GameSaveData& run) {
  for (const Held<LaneData>& lane : run.laneData) {
    if (!lane || lane->laneIndex < 0 || lane->laneIndex > 3) return "a lane that doesn't exist";
    if (lane->laneBlockOffset < 0 || lane->laneBlockOffset > 3) return "a lane's offset";
    if (lane->cardSaveDataList.Count() > 4) return "a lane with too many cards";
    for (const Held<CardSaveData>& card : lane->cardSaveDataList)
      if (!card || !IsWhole(card->cardData)) return "a card in a lane";
  }
  // An empty slot passes without card data; only hasCard asks for it.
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

  const JsonValue random = JsonValue::Parse(run.seededRandom);
  const double draws = random["Count"].Number();
  // A count of 1,000,000 still passes, 1,000,001 doesn't.
  if (!random["Seed"] || !random["Count"] || draws < 0 || draws > maxDraws) return "its luck";
  // IsWhole comes first, as it turns away a null card before its class is read.
  if (!IsWhole(run.playerCardData) || run.playerCardData->cardClass != CardClass::hero) return "its hero";
  if (run.currentDeckIndex < 0 || run.currentDeckIndex > 5) return "its number of decks";
  for (const List<Held<CardData>>* deck :
       {&run.deck, &run.spellDeck, &run.obstacleDeck, &run.chestDeck, &run.bossDeck, &run.cardsSold})
    if (!AreWhole(*deck)) return "a card in a deck";
  return ProblemOfBoard(run);
}
