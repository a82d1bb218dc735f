/*
 * Makes the three quests of a day, exchanges single ones and counts won runs towards them. Each
 * start, resume or replaced record leads to a check that waits for the date and makes new quests
 * only if the record has none for that day. A quest's type selects a QuestCounter, which tells
 * which fields hold its goal and progress and what a run adds. A finished quest puts a chest among
 * those waiting to be opened, and the same save keeps both.
 */
#include "playerdata/DailyQuestManager.h"

#include "gamedata/DailyDate.h"
#include "gamedata/ListExtensions.h"
#include "gamedata/Names.h"
#include "platform/base/Chance.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "playerdata/BallancingData.h"
#include "playerdata/Gains.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/QuestCounter.h"
#include "playerdata/RecordEvents.h"

DESCRIBE(DailyQuestManager)

using Type = DailyQuestData::DailyQuestType;
using Mode = GameMode::Mode;

namespace {

bool IsNoDelve(Mode mode) { return !IsDelve(mode); }

// Only modes that the player has unlocked are offered, so the same day can bring different quests
// to different players.
List<Mode> OpenModes(bool (*fits)(Mode)) {
  return ValuesOf<Mode>().Where([&](Mode mode) { return fits(mode) && Player().IsGameModeUnlocked(mode); });
}

template <class T>
List<T> Pick(List<T> pool, int count, SeededRandom& random) {
  // Each pick leaves the pool, so nothing comes twice, and a pool smaller than the count gives
  // fewer. The pool is a copy: the caller's list stays whole.
  List<T> picked;
  while (picked.Count() < count && !pool.IsEmpty()) {
    picked.Add(ListExtensions::GetRandomWithSeed(pool, random));
    pool.Remove(picked.Last());
  }
  return picked;
}

}  // namespace

// ---------------------------------------------------------------- a new day

void DailyQuestManager::OnStarted() {
  UpdateQuests();
  // A replaced record brings its own quests and date, so they have to be checked again.
  RecordEvents::OnReplaced.Join(this, [this] { UpdateQuests(); });
}

void DailyQuestManager::UpdateQuests() { Start(this, CoUpdateDailyQuests(false)); }

void DailyQuestManager::OnResumed() {
  Log("App resumed checking dailies");
  UpdateQuests();
}

Co DailyQuestManager::CoUpdateDailyQuests(bool isForceUpdate) {
  // The unlock mark and the quests can only be read once the record is loaded, and making quests
  // also needs the heroes' data.
  co_await Until([] { return Player().isInit && GameDataManager::Instance->isInit; });
  Log("CHECKING DAILY QUESTS: " + std::to_string(Player().unlocks->dailyQuestsUnlocked));
  if (!Player().unlocks->dailyQuestsUnlocked) co_return;
  co_await Player().CoRequestCurrentDate();
  currentDate = Player().currentDate;
  if (isForceUpdate || !HasQuestsOf(currentDate)) Start(this, CoGenerateDailyQuests(currentDate));
}

// After a flight west they are tomorrow's, and stay: today's have been there already.
bool DailyQuestManager::HasQuestsOf(const DateTime& day) {
  const std::string& made = Records().currentDailyQuestDateString;
  // If the quests were made for the 5th and the clock now says the 4th, the second comparison
  // matches and they are kept.
  return IsSameDailyDate(made, WriteDailyDate(day)) || IsSameDailyDate(made, WriteDailyDate(day.AddDays(1)));
}

Co DailyQuestManager::CoGenerateDailyQuests(DateTime dateTime) {
  GeneralSaveData& save = Records();
  // Nothing waits between here and the save, so the new date and its quests enter the record
  // together. Saved alone, the date would make the next check believe that the day's quests are
  // there.
  save.currentDailyQuestDateString = WriteDailyDate(dateTime);
  SeededRandom random(dateTime.Day() + dateTime.Month() + dateTime.Year());
  const List<Mode> modes = OpenModes(IsNoDelve);
  // GenerateDailyQuest takes its type out of this list, so the three quests differ in type.
  List<Type> types = ValuesOf<Type>();
  constexpr int questsADay = 3;
  List<Held<DailyQuestData>> quests;
  while (quests.Count() < questsADay) quests.Add(GenerateDailyQuest(random, types, modes, false));
  save.dailyQuests = quests;
  Player().Save();
  Log("Daily Quests Generated!");
  Player().AddMenuNotification(Badge::dailyQuest);
  co_await NextFrame();
}

// ---------------------------------------------------------------- one quest
// The day is the seed: with a draw added, left out or moved it brings other quests.

Held<DailyQuestData> DailyQuestManager::GenerateDailyQuest(SeededRandom& seededRandom,
                                                           List<DailyQuestType>& dailyQuestTypes,
                                                           const List<Mode>& possibleGameModes,
                                                           bool isReroll) {
  constexpr int heroes = 2, modes = 2;
  const Held<DailyQuestData> quest = New<DailyQuestData>();
  quest->dailyQuestType = ListExtensions::GetRandomWithSeed(dailyQuestTypes, seededRandom);
  dailyQuestTypes.Remove(quest->dailyQuestType);
  // The counter points to the fields of this type, so one line sets the goal for whichever type
  // was drawn.
  const QuestCounter& counter = QuestCounter::Of(quest->dailyQuestType);
  (*quest).*counter.needed = counter.goal;

  if (quest->dailyQuestType == Type::winGame) {
    quest->gameMode = ListExtensions::GetRandomWithSeed(possibleGameModes, seededRandom);
    // In a classic mode the list of heroes stays empty, and Counts then accepts any hero.
    if (!IsClassic(quest->gameMode)) quest->heroNames = GetAmountOfHeroNames(heroes, seededRandom, isReroll);
  } else if (quest->dailyQuestType == Type::winGameAtDifficulty) {
    quest->requiredDifficulty = Chance::Range(3, 6);
    quest->heroNames = GetAmountOfHeroNames(heroes, seededRandom, isReroll);
    quest->gameModes = Pick(OpenModes(HasDifficulties), modes, seededRandom);
  } else {
    quest->heroNames = GetAmountOfHeroNames(heroes, seededRandom, isReroll);
    quest->gameModes = GetAmountOfGameModes(modes, seededRandom);
  }
  quest->rewardAmount = BallancingData::freeCurrencyDailyQuestValue;
  return quest;
}

// The day's quests may name heroes that the player lacks. An exchanged one does so only when he owns less
// than two.
List<HeroName> DailyQuestManager::GetAmountOfHeroNames(int amountNeeded, SeededRandom& seededRandom,
                                                       bool isReroll) {
  // A hero without data stays in the list; only those known to be beta are left out.
  List<HeroName> heroes = ValuesOf<HeroName>().Where([](HeroName name) {
    const Held<HeroData> hero = GameDataManager::Instance->GetHeroDataFromHeroName(name);
    return name != HeroName::Knight && !(hero && hero->isBeta);
  });
  if (isReroll) {
    // The locked heroes are removed from the end until two heroes are left, so the shuffle decides
    // which of them remain. Who owns one hero keeps that one and a random locked one; who owns
    // three keeps just those three.
    ExtensionMethods::Shuffle(heroes);
    for (int i = heroes.Count() - 1; i >= 0 && heroes.Count() > 2; --i)
      if (!Player().unlocks->unlockedHeroes.Contains(heroes[i])) heroes.RemoveAt(i);
  }
  return Pick(heroes, amountNeeded, seededRandom);
}

List<Mode> DailyQuestManager::GetAmountOfGameModes(int amountNeeded, SeededRandom& seededRandom) {
  // With fewer than two such modes unlocked, the quest names fewer.
  return Pick(OpenModes([](Mode mode) { return !IsClassic(mode) && !IsDelve(mode); }), amountNeeded,
              seededRandom);
}

Held<DailyQuestData> DailyQuestManager::RerollQuest(Held<DailyQuestData> dailyQuestData) {
  List<Held<DailyQuestData>>& quests = *Records().dailyQuests;
  SeededRandom random;
  // The quest to be replaced is still in the list, so its own type is excluded too and the new one
  // is of another type.
  List<Type> types = ValuesOf<Type>().Where([&](Type type) {
    return !quests.Any([&](const Held<DailyQuestData>& quest) { return quest->dailyQuestType == type; });
  });
  const Held<DailyQuestData> quest = GenerateDailyQuest(random, types, OpenModes(IsNoDelve), true);
  // The new quest takes the old one's place, so the order stays. The quest passed in must be one
  // of the list, and saving is left to the caller.
  quests[quests.IndexOf(dailyQuestData)] = quest;
  return quest;
}

// ---------------------------------------------------------------- a won run

namespace {

// Whether the run was of the kind that the quest asks for.
bool Counts(const DailyQuestData& quest, HeroName hero, Mode mode, int difficulty) {
  const bool isOfHero = quest.heroNames.Contains(hero);
  // A win quest names one mode in `gameMode`; the other types use the list, and a hero of the
  // quest must have been played.
  if (quest.dailyQuestType == Type::winGame)
    return mode == quest.gameMode && (isOfHero || IsClassic(quest.gameMode));
  return isOfHero && quest.gameModes.Contains(mode) &&
         (quest.dailyQuestType != Type::winGameAtDifficulty || difficulty >= quest.requiredDifficulty);
}

int AmountOf(const QuestCounter& counter, int gold, const RunStatistics& run) {
  if (counter.type == Type::collectGoldAmount) return gold;
  // A type without a number of the run counts the win itself, as one.
  return counter.ofRun ? run.*counter.ofRun : 1;
}

}  // namespace

void DailyQuestManager::ReportGameWon(int gold, HeroName heroName, Held<GameMode> gameMode, int difficulty,
                                      const RunStatistics& run) {
  GeneralSaveData& save = Records();
  if (!Player().unlocks->dailyQuestsUnlocked || !save.dailyQuests || save.dailyQuests->IsEmpty()) return;
  for (const Held<DailyQuestData>& quest : *save.dailyQuests) {
    // Skipping finished quests keeps a later win from giving a second chest.
    if (quest->questCompleted || !Counts(*quest, heroName, gameMode->mode, difficulty)) continue;
    // The copy has to be taken before the progress changes, since the listeners get the quest as
    // it was and as it is.
    const Held<DailyQuestData> old = Clone(quest);
    const QuestCounter& counter = QuestCounter::Of(quest->dailyQuestType);
    int& current = (*quest).*counter.current;
    const int needed = (*quest).*counter.needed;
    current += AmountOf(counter, gold, run);
    if (current >= needed) {
      // What goes beyond the goal is dropped: at 80 of 100, a run that adds 50 ends at 100.
      current = needed;
      quest->questCompleted = true;
      GrantDailyQuestChestPending(quest);
      ++save.dailyQuestsCompleted;
    }
    RecordEvents::OnQuestCounted.Raise(old, quest);
  }
  if (save.dailyQuests->All([](const Held<DailyQuestData>& quest) { return quest->questCompleted; }))
    Player().unlocks->CompleteAchievement(AchievementData::AchievementName::achievement9, true);
  // One save after the loop covers the progress, the chests and the count of finished quests.
  Player().Save();
}

Held<CardData> DailyQuestManager::ChestOf(const DailyQuestData& dailyQuestData) {
  // The quest's type is the seed, so the same type shows the same chest whenever it is asked for,
  // as long as the list of chest types stays as it is.
  SeededRandom random(int(dailyQuestData.dailyQuestType));
  return New<CardData>(CardClass::chest, 0,
                       ListExtensions::GetRandomWithSeed(ChestManager::ChestTypes(), random));
}

// It opens after the quest's banner.
void DailyQuestManager::GrantDailyQuestChestPending(Held<DailyQuestData> dailyQuestData) {
  // This only adds to the record; ReportGameWon saves it after the loop.
  Records().pendingChestUnlockData.Add(New<PendingChestUnlockData>(
      ChestOf(*dailyQuestData), ChestManager::ChestSource::DailyQuest, true, false, false, false, true));
}
