#include "table/run/DeckOfDay.h"

#include "gamedata/DailyDate.h"
#include "playerdata/GameState.h"
#include "table/board/BoardController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunStart.h"

namespace {

// Day, month and year written one after the other, behind the deck's number.
int DailySeed(const DateTime& day, int deck) {
  return deck * 100'000'000 +
         std::stoi(std::to_string(day.Day()) + std::to_string(day.Month()) + std::to_string(day.Year()));
}

}  // namespace

void SeedDeckOfDay() {
  using enum GameMode::Mode;
  // In the others everybody brings a loadout of his own.
  static const List<GameMode::Mode> seeded{classic,  classicDraft, standard, standardDraft,
                                           advanced, expert,       ascension};
  DateTime day;
  if (RunStart::wanted.seed == 0 && IsDaily() && seeded.Contains(CurrentMode()) &&
      ReadDailyDate(CurrentGame().dateTimeString, day))
    Game().generalSeededRandom = SeededRandom(DailySeed(day, Board().currentDeckIndex));
}
