#pragma once
#include "gamedata/SeededRandom.h"
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/DailyQuestData.h"

struct CardData;
struct RunStatistics;

// The three quests of the day: makes them, exchanges one, and counts won runs towards them. A completed
// quest gives a chest.
class DailyQuestManager : public Manager<DailyQuestManager> {
 public:
  using DailyQuestType = DailyQuestData::DailyQuestType;
  DateTime currentDate;  // local, of the last check

  void UpdateQuests();
  Co CoUpdateDailyQuests(bool isForceUpdate);  // new ones when the day has changed
  static bool HasQuestsOf(const DateTime& day);
  Co CoGenerateDailyQuests(DateTime dateTime);
  Held<DailyQuestData> GenerateDailyQuest(SeededRandom& seededRandom, List<DailyQuestType>& dailyQuestTypes,
                                          const List<GameMode::Mode>& possibleGameModes, bool isReroll);
  List<HeroData::HeroName> GetAmountOfHeroNames(int amountNeeded, SeededRandom& seededRandom, bool isReroll);
  List<GameMode::Mode> GetAmountOfGameModes(int amountNeeded, SeededRandom& seededRandom);
  Held<DailyQuestData> RerollQuest(
      Held<DailyQuestData> dailyQuestData);  // the caller takes the fee and saves
  void ReportGameWon(int gold, HeroData::HeroName heroName, Held<GameMode> gameMode, int difficulty,
                     const RunStatistics& run);
  void GrantDailyQuestChestPending(Held<DailyQuestData> dailyQuestData);
  static Held<CardData> ChestOf(const DailyQuestData& dailyQuestData);  // a type always gives the same one
  FIELDS(DailyQuestManager)

 protected:
  void OnStarted() override;
  void OnResumed() override;
};
