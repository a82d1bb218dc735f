/*
 * Keeps the account, achievements and leaderboards in memory and answers through Soon: a frame
 * later, or, while silent, after Answer is called. Reports change the kept data at once if `error`
 * is empty, but the replies read `error` when they run, so changing it in between changes what the
 * caller hears.
 */
#include "standins/GameServicesStandIn.h"

#include "gamedata/HeroData.h"
#include "gamedata/SeededRandom.h"
#include "services/GameServiceManager.h"
#include "standins/OtherPlayers.h"

using HeroName = HeroData::HeroName;

void GameServicesStandIn::Soon(std::function<void()> answer) {
  if (isSilent)
    unanswered.Add(std::move(answer));
  else
    CallNextFrame([self = Held<GameServicesStandIn>(this), answer = std::move(answer)] { answer(); });
}

void GameServicesStandIn::Answer() {
  isSilent = false;
  // isSilent has to be false by now, or Soon would put each answer back on the list. They still
  // come a frame later, not within this call.
  for (std::function<void()>& answer : std::exchange(unanswered, {})) Soon(std::move(answer));
}

// ---------------------------------------------------------------- the account

void GameServicesStandIn::SignIn() {
  Soon([this] {
    // Signing in takes effect only with the answer, whereas SignOut takes effect at once and only
    // its notice waits.
    isSignedIn = error.empty();
    onStatusChanged.Raise(error);
  });
}

void GameServicesStandIn::SignOut() {
  isSignedIn = false;
  Soon([this] { onStatusChanged.Raise(""); });
}

void GameServicesStandIn::LoadAchievements(Reply<std::string, List<std::string>> loaded) {
  Soon([this, loaded] { loaded(error, achievements); });
}

void GameServicesStandIn::ReportAchievement(const std::string& id, double, Reply<std::string> done) {
  if (error.empty() && !achievements.Contains(id)) achievements.Add(id);
  Soon([this, done] { done(error); });
}

// ---------------------------------------------------------------- leaderboards

List<GameServices::Score>& GameServicesStandIn::Leaderboard(const std::string& id) {
  // Asked before the next line, because operator[] creates the entry.
  const bool isNew = !leaderboards.contains(id);
  List<Score>& scores = leaderboards[id];
  if (isNew) {
    // The seed is the length of the id, so a leaderboard gets the same others in each run, and ids
    // of equal length share one sequence.
    SeededRandom random(int(id.size()));
    const List<HeroName> heroes =
        ValuesOf<HeroName>().Where([](HeroName one) { return one != HeroName::Knight; });
    const bool isClassic = id.starts_with("highscoreclassic"), isDelve = id.ends_with("Delve");
    for (int i = 0; i < players; ++i) {
      // Hero, difficulty and score are drawn in this order, and fixed values take no draw.
      // Reordering these lines changes all the made-up scores.
      const HeroName hero = isClassic ? HeroName::Knight : heroes[random.Next(heroes.Count())];
      const int difficulty = isClassic || isDelve ? 0 : random.Next(1, 11);
      const int score = isDelve ? random.Next(1, 40) : random.Next(20, 400);
      scores.Add({"player" + std::to_string(i), NameOfOther(i),
                  GameServiceManager::Encode(score, difficulty, int(hero)), 0});
    }
  }
  // Sorted and ranked at each call, as ReportScore adds or raises a score without moving it. Ranks
  // start at 1, and equal scores get different ones.
  scores.Sort([](const Score& a, const Score& b) { return a.value > b.value; });
  for (int i = 0; i < scores.Count(); ++i) scores[i].rank = i + 1;
  return scores;
}

// A player keeps his best.
void GameServicesStandIn::ReportScore(const std::string& leaderboard, int64_t value,
                                      Reply<std::string> done) {
  if (error.empty()) {
    List<Score>& scores = Leaderboard(leaderboard);
    const int own = scores.FindIndex([&](const Score& score) { return score.playerId == PlayerId(); });
    if (own < 0)
      scores.Add({PlayerId(), PlayerName(), value, 0});
    else
      scores[own].value = std::max(scores[own].value, value);
  }
  Soon([this, done] { done(error); });
}

void GameServicesStandIn::LoadTopScores(const std::string& leaderboard, int count,
                                        Reply<std::string, List<Score>> loaded) {
  Soon([=, this] {
    const List<Score>& scores = Leaderboard(leaderboard);
    loaded(error, error.empty() ? scores.Slice(0, std::min(count, scores.Count())) : List<Score>());
  });
}

void GameServicesStandIn::LoadPlayerScore(const std::string& leaderboard, Reply<bool, Score> loaded) {
  Soon([=, this] {
    const Score own =
        Leaderboard(leaderboard).Find([&](const Score& score) { return score.playerId == "me"; });
    // Ranks start at 1, so a rank of 0 means that no row was found. The search is for "me" and not
    // PlayerId(), so it also finds the score after signing out.
    loaded(error.empty() && own.rank > 0, own);
  });
}
