/*
 * Builds the sets that a save lacks, marks what the player achieves and keeps the state of the
 * rewards. A finished achievement is marked in its set, the set is then tested for being whole,
 * and after the save a new one also counts as progress for the cloud. Claiming and switching on a
 * reward are separate later steps, which find the stored set by its name.
 */
#include "playerdata/Gains.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/Teaching.h"

// 36 achievements in twelve sets of three. Whoever has a whole set may claim its reward: a look of the dealer
// (the first six) or a tavern. Only claimed sets are told to the phone's game service.

using SetName = AchievementSetData::AchievementSetName;

void PersistentDataManager::SetupAchievementSetData() {
  constexpr int size = 3;
  for (const SetName name : ValuesOf<SetName>()) {
    // A set that is already there keeps its progress, so this can run again without harm to it.
    if (unlocks->achievementSets.Any(
            [&](const Held<AchievementSetData>& set) { return set->achievementSetName == name; }))
      continue;
    const Held<AchievementSetData> set = New<AchievementSetData>();
    set->achievementSetName = name;
    set->setRewardType = name < SetName::AchievementSet7 ? AchievementSetData::SetRewardType::Dealer
                                                         : AchievementSetData::SetRewardType::Tavern;
    // Sets and rewards stand in the same order: AchievementSet7 has number 6, as has
    // TavernThiefsHideout. A name put between others in one list must have its match in the other.
    set->setReward = AchievementSetData::SetReward(int(name));
    for (int i = 0; i < size; ++i) {
      const Held<AchievementData> achievement = New<AchievementData>();
      // Set number n takes 3n to 3n + 2: AchievementSet2, number 1, gets achievement4 to
      // achievement6.
      achievement->achievementName = AchievementData::AchievementName(size * int(name) + i);
      set->achievements.Add(achievement);
    }
    unlocks->achievementSets.Add(set);
  }
}

void PersistentDataManager::GameCompletedWithMode(Held<GameMode>) {
  ++generalSaveData->totalGamesPlayed;
  Save();
}

// A run begun in both delve modes, and a score in each of the others.
void PersistentDataManager::CheckForAllGameModesCompleted() {
  using enum GameMode::Mode;
  const auto hasDelved = [&](bool isKnight) {  // who delves in the classic mode
    return highscores->delveHighscores.Any([&](const Held<DeleveHighscore>& record) {
      // With true it looks for a run of the Knight, with false for one of any other hero.
      return (record->HeroName == HeroName::Knight) == isKnight;
    });
  };
  const auto hasScore = [&](Mode mode) {
    return highscores->highscoreList.Any(
        [&](const Held<HighscoreData>& score) { return score->gameMode->mode == mode; });
  };
  // The delve modes pass the test of scores unseen, as the two questions before stand for them.
  if (hasDelved(true) && hasDelved(false) &&
      ValuesOf<Mode>().All([&](Mode mode) { return IsDelve(mode) || hasScore(mode); }))
    unlocks->CompleteAchievement(AchievementData::AchievementName::achievement35, true);
}

// ---------------------------------------------------------------- the player's sets

namespace {
// The given set serves only for its name; what changes is the one in `unlocks`. Both callers use
// the result at once, so the set must be among the stored ones.
Held<AchievementSetData> SetLike(const Unlocks& unlocks, const Held<AchievementSetData>& wanted) {
  return unlocks.achievementSets.Find([&](const Held<AchievementSetData>& set) {
    return set->achievementSetName == wanted->achievementSetName;
  });
}
}  // namespace

void Unlocks::CompleteAchievement(AchievementData::AchievementName achievementName, bool shouldCloudSave) {
  // In the tutorial nothing is marked, raised or saved.
  if (IsTutorial()) return;
  PersistentDataManager& player = Player();
  bool isNew = false;
  for (const Held<AchievementSetData>& set : achievementSets) {
    for (const Held<AchievementData>& achievement : set->achievements) {
      // Passing over a completed one keeps its event and the progress from coming twice.
      if (achievement->achievementName != achievementName || achievement->isCompleted) continue;
      achievement->isCompleted = isNew = true;
      RecordEvents::OnAchievementCompleted.Raise(achievementName);
    }
    // Every set is tested, not just the one with this name, but each gets its badge only on
    // becoming whole.
    if (set->isCompleted ||
        !set->achievements.All([](const Held<AchievementData>& one) { return one->isCompleted; }))
      continue;
    player.AddMenuNotification(Badge::achievement);
    set->isCompleted = true;
  }
  player.Save();
  // A repeated achievement ends here, after the save, and adds no progress.
  if (!isNew || !shouldCloudSave) return;
  ++player.generalSaveData->overallProgress;  // the next save keeps it
  AskForCloudSave();
}

void Unlocks::UnlockAchievementSet(Held<AchievementSetData> achievementSetData) {
  SetLike(*this, achievementSetData)->isUnlocked = true;
  RecordEvents::OnAchievementSetUnlocked.Raise(achievementSetData->achievementSetName);
  TakeProgressStep();
}

void Unlocks::ToggleActivationForAchievementSet(Held<AchievementSetData> achievementSetData, bool isActive) {
  // Touches this one flag in memory: other active sets stay active, and nothing is saved here.
  SetLike(*this, achievementSetData)->isActive = isActive;
}

// Three have a picture of their own.
std::string Unlocks::GetAchievementIconForAchievementWithName(
    AchievementData::AchievementName achievementName) const {
  using enum AchievementData::AchievementName;
  // Compared by order: achievement2 gives its own name, achievement20 gives "achievement1".
  return NameOf(achievementName <= achievement3 ? achievementName : achievement1);
}

std::string Unlocks::GetAchievementSetIconForAchievementWithName(SetName) const {
  return NameOf(SetName::AchievementSet1);
}
