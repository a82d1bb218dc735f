#include "gamedata/ListExtensions.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/daily/DailyGameManager.h"

// Which game a day has. It must come out the same for every player, so the order of the draws counts.

DESCRIBE(DailyGameManager)

using enum GameMode::Mode;
using HeroName = HeroData::HeroName;

void DailyGameManager::UpdateSchedule() {
  Stop(scheduling);
  scheduling = Start(this, CoUpdateSchedule());
}

Co DailyGameManager::CoUpdateSchedule() {
  isInit = false;
  co_await Player().CoRequestCurrentDate();
  currentDate = Player().currentDate;
  isDateTrusted = Player().isDateTrusted;
  Generate(currentDate);
}

namespace {

// Values are drawn until none is left; then all come back but the last one, which rests for a whole round.
template <class T>
struct Bag {
  const List<T> all;
  List<T> left = all;
  T last{};

  T Draw(SeededRandom& random) {
    if (left.IsEmpty()) {
      left = all;
      left.Remove(last);
    }
    last = ListExtensions::GetRandomWithSeed(left, random);
    left.Remove(last);
    return last;
  }
};

List<Held<DailyGameData>> ScheduleOf(int year) {
  SeededRandom random(year);
  Bag<GameMode::Mode> modes{{classic, classicDraft, standard, standardDraft, advanced}};
  Bag<HeroName> heroes{ValuesOf<HeroName>().Where([](HeroName name) {
    const Held<HeroData> hero = GameDataManager::Instance->GetHeroDataFromHeroName(name);
    return name != HeroName::Knight && hero && !hero->isBeta;
  })};
  Bag<int> difficulties{{1, 2, 3, 4, 5}};
  List<Held<DailyGameData>> schedule;
  for (int days = DateTime::Of(year, 12, 31).DayOfYear(); days > 0; --days) {
    const Held<DailyGameData> game = New<DailyGameData>();
    game->Mode = modes.Draw(random);
    if (game->Mode == classic || game->Mode == classicDraft) {
      game->HeroName = HeroName::Knight;
    } else {
      game->HeroName = heroes.Draw(random);
      game->Difficulty = difficulties.Draw(random);
    }
    schedule.Add(game);
  }
  return schedule;
}

}  // namespace

void DailyGameManager::Generate(DateTime currentYear) {
  dailyGameData = ScheduleOf(currentYear.Year());
  isInit = true;
}

// Around New Year a week has days of two years.
Held<DailyGameData> DailyGameManager::GameOf(const DateTime& date) const {
  if (dailyGameData.IsEmpty()) return nullptr;
  const bool isThisYear = date.Year() == currentDate.Year();
  return (isThisYear ? dailyGameData : ScheduleOf(date.Year()))[date.DayOfYear() - 1];
}
