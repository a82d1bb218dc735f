/*
 * Keeps the player's scores, delve depths and ascension levels within their limits. `AddScore`
 * appends a game, has `KeepTheBest` rebuild the whole list in order, saves, and then checks
 * achievements against what is left. `CheckForNewHighscore` relies on that order. Delve and
 * ascension records belong to a hero and are made when first needed; wins and losses then move
 * their levels, and each change is saved at once.
 */
#include "playerdata/Highscores.h"

#include "playerdata/Gains.h"
#include "playerdata/Player.h"

DESCRIBE(DeleveHighscore)
DESCRIBE(AscensionHighscore)
DESCRIBE(HighscoreData)
DESCRIBE(Highscores)

namespace {
void Save() { Player().Save(); }

using Scores = List<Held<HighscoreData>>;

// Games of a day or a challenge don't count here.
bool IsBestOfHero(const Scores& scores, int index) {
  // The scores must be sorted best first: then the first normal game of a hero is his best, and
  // the entry asked about has to be that one.
  const auto isOfHero = [&](const Held<HighscoreData>& score) {
    return score->heroName == scores[index]->heroName &&
           score->gameMode->variant == GameMode::ModeVariant::normal;
  };
  return scores.FindIndex(isOfHero) == index;
}

// Those that belong together in the order in which they first occur, each group the best first. Beyond the
// most there stays the best game of a hero who isn't among them: he is chosen by it.
template <class GroupOf>
Scores BestOfEachGroup(const Scores& scores, const GroupOf& groupOf, int most) {
  Scores best;
  // The call inside decltype is never run, it only names the group's type, so an empty list of
  // scores does no harm here.
  List<decltype(groupOf(scores.First()))> done;
  for (const Held<HighscoreData>& first : scores) {
    const auto group = groupOf(first);
    if (done.Contains(group)) continue;
    done.Add(group);
    Scores same = scores.Where([&](const Held<HighscoreData>& score) { return groupOf(score) == group; });
    same.SortBy([](const Held<HighscoreData>& score) { return -score->score; });
    // A group can thus grow beyond the most. With a most of 10 and ten games by one hero on top,
    // an eleventh by another hero stays if it is a normal game, and a twelfth by that same hero
    // goes.
    for (int i = 0; i < same.Count(); ++i)
      if (i < most || IsBestOfHero(same, i)) best.Add(same[i]);
  }
  return best;
}

}  // namespace

// ---------------------------------------------------------------- scores

void Highscores::KeepTheBest() {
  using enum GameMode::Mode;
  constexpr int most = 10;
  Scores all;
  for (const GameMode::Mode mode : ValuesOf<GameMode::Mode>()) {
    // The list is rebuilt from nothing, so scores of delve modes drop out of it here. Their
    // results live in the delve records.
    if (IsDelve(mode)) continue;
    const Scores ofMode =
        highscoreList.Where([&](const Held<HighscoreData>& score) { return score->gameMode->mode == mode; });
    if (mode != ascension) {
      all.AddAll(BestOfEachGroup(
          ofMode, [](const Held<HighscoreData>& score) { return score->difficulty; }, most));
      continue;
    }
    // One game for each hero, or two if his best is of a day or a challenge: then his best normal
    // game stays as well. Unlike above, the cut to ten that follows is strict.
    Scores heroes = BestOfEachGroup(
        ofMode, [](const Held<HighscoreData>& score) { return score->heroName; }, 1);
    heroes.SortBy([](const Held<HighscoreData>& score) { return -score->score; });
    all.AddAll(heroes.Slice(0, std::min(heroes.Count(), most)));
  }
  // Replaced only at the end, because each round of the loop still reads the old list.
  highscoreList = all;
}

Held<HighscoreData> PersistentDataManager::AddScore(int64_t score, HeroData::HeroName heroName,
                                                    Held<GameMode> gameMode, int difficulty) {
  const Held<HighscoreData> entry = New<HighscoreData>();
  entry->gameMode = std::move(gameMode);
  entry->score = score;
  entry->heroName = heroName;
  entry->difficulty = difficulty;
  highscores->highscoreList.Add(entry);
  // May drop the new entry again. The caller still gets it back, so having it doesn't mean that it
  // is listed.
  highscores->KeepTheBest();
  ::Save();
  // Counts the games that are still listed, not all that were ever won; the third one completes
  // the achievement.
  const int expertGames = highscores->highscoreList.CountOf(
      [](const Held<HighscoreData>& listed) { return listed->gameMode->mode == GameMode::Mode::expert; });
  if (expertGames > 2) unlocks->CompleteAchievement(AchievementData::AchievementName::achievement17, true);
  CheckForAllGameModesCompleted();
  return entry;
}

// The first score of a mode and difficulty is no record: there was none to beat.
bool PersistentDataManager::CheckForNewHighscore(int64_t score, GameMode::Mode gameMode,
                                                 int difficulty) const {
  // The first match is the best because the list is kept sorted. Ask before `AddScore`: with a
  // best of 120, a score of 130 is a record, but once it is listed it would be compared with
  // itself. An equal score is no record.
  const Held<HighscoreData> best = highscores->highscoreList.Find([&](const Held<HighscoreData>& listed) {
    return listed->gameMode->mode == gameMode && listed->difficulty == difficulty;
  });
  return best && best->score < score;
}

// ---------------------------------------------------------------- depths and levels

Held<DeleveHighscore> Highscores::GetDelveHighscoreForMode(GameMode::Mode mode,
                                                           HeroData::HeroName heroName) const {
  return delveHighscores.Find([&](const Held<DeleveHighscore>& record) {
    return record->mode == mode && record->HeroName == heroName;
  });
}

int Highscores::DelveDepth(GameMode::Mode mode, HeroData::HeroName heroName) const {
  const Held<DeleveHighscore> record = GetDelveHighscoreForMode(mode, heroName);
  // Without a record the depth is 0, the same as in a new one, so asking doesn't need to create
  // it.
  return record ? record->current : 0;
}

void Highscores::CreateDelveHighscoreForMode(GameMode::Mode mode) {
  const Held<DeleveHighscore> record = New<DeleveHighscore>();
  record->mode = mode;
  // Needs a current run with its hero set. It doesn't look for an existing record;
  // `NeededDelveHighscoreForMode` does that first.
  record->HeroName = Player().gameState->heroData->heroName;
  delveHighscores.Add(record);
  Save();
}

Held<DeleveHighscore> Highscores::NeededDelveHighscoreForMode(GameMode::Mode mode) {
  const HeroData::HeroName hero = Player().gameState->heroData->heroName;
  if (!GetDelveHighscoreForMode(mode, hero)) CreateDelveHighscoreForMode(mode);
  return GetDelveHighscoreForMode(mode, hero);
}

void Highscores::IncreaseDelveLevelForMode(GameMode::Mode mode) {
  const Held<DeleveHighscore> record = NeededDelveHighscoreForMode(mode);
  // Must come before the step up, as `current` is still the depth that was just won. With 4 won
  // and a best of 3, the best becomes 4 and the next run plays 5.
  record->best = std::max(record->best, record->current);
  ++record->current;
  Save();
}

void Highscores::DecreaseDelveLevelForMode(GameMode::Mode mode) {
  DecreaseDelveLevelForModeAndHero(mode, Player().gameState->heroData->heroName);
}

void Highscores::DecreaseDelveLevelForModeAndHero(GameMode::Mode mode, HeroData::HeroName heroName) {
  const Held<DeleveHighscore> record = GetDelveHighscoreForMode(mode, heroName);
  // Stops at 0 and leaves `best` alone, so a loss never costs the record. A hero without a record
  // gets none here.
  if (record && record->current > 0) --record->current;
  Save();
}

Held<AscensionHighscore> Highscores::GetAscensionHighscoreForHero(HeroData::HeroName heroName) {
  // Creates the record if it is missing, so the search below finds one; the first call for a hero
  // therefore saves.
  CreateAscensionHighscoreForHero(heroName);
  return ascensionHighscores.Find(
      [&](const Held<AscensionHighscore>& record) { return record->HeroName == heroName; });
}

void Highscores::CreateAscensionHighscoreForHero(HeroData::HeroName heroName) {
  if (ascensionHighscores.Any(
          [&](const Held<AscensionHighscore>& record) { return record->HeroName == heroName; }))
    return;
  ascensionHighscores.Add(New<AscensionHighscore>());
  ascensionHighscores.Last()->HeroName = heroName;
  Save();
}

void Highscores::IncreaseAscensionHighscoreForHero(HeroData::HeroName heroName) {
  const Held<AscensionHighscore> record = GetAscensionHighscoreForHero(heroName);
  // A hero starts at level 1, so nine wins bring him to 10 and the tenth completes the ascension.
  // Further wins change nothing and show no banner.
  if (record->current < 10) {
    ++record->current;
    ShowBanner(Banner::ascensionLevelCompleted);
  } else if (record->current == 10 && !record->completed) {
    record->completed = true;
    ShowBanner(Banner::ascensionCompleted);
  }
  Save();
}
