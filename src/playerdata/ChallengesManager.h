#pragma once
#include <functional>

#include "gamedata/GameMode.h"
#include "platform/base/DateTime.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChallengeData.h"

// The challenges: two types a day, the same for all players, from a schedule for the whole year. It makes the
// player's own challenge of a type; its menus start the games, take the fees and pay the rewards.
class ChallengesManager : public Manager<ChallengesManager> {
 public:
  // A reward was taken, or a run that was left has been given up.
  static inline Event<> OnChallengeStatusUpdated;

  DateTime currentDate;        // local, of the last question
  bool isDateTrusted = false;  // it came from a server: only then is what is over deleted
  bool isInit = false;         // the schedule is there
  List<ChallengeTypeData> challengeTypes;
  Held<ChallengeData> currentChallengeData;  // looked at or played; the menus set it

  Co CoInit();
  void Generate(DateTime date);  // the schedule of its year
  Co CoGetTodaysChallengeTypes(std::function<void(List<ChallengeTypeData>)> callback);
  // The player's own of today; absent until it is made.
  Held<ChallengeData> TodaysChallenge(ChallengeTypeData::ChallengeType type) const;
  Held<ChallengeData> CreateNewChallenge(ChallengeTypeData::ChallengeType challengeType, int dayOfYear);
  Held<ChallengeData> RerollChallenge(Held<ChallengeData> challengeData);

  static bool IsOver(const ChallengeData& challenge);  // its runs are deleted soon
  // Those of earlier days, with the runs that were left in them. One that is won gives its chests then.
  void EndOldChallenges();
  static List<Held<CardData>> ChestsOf(const ChallengeData& challenge);  // one less for each lost game
  static void GiveChests(ChallengeData& challenge);                      // whoever calls it saves

  // `currentChallengeData` as it stands in the save; absent when it is gone.
  static Held<ChallengeData> Current();
  static Held<GameMode> ModeOf(const ChallengeData& challenge);  // of its runs
  // Whose run it is; absent when the challenge is gone. Without a day, the newest of its type.
  static Held<ChallengeData> ChallengeOf(const GameMode& run);
  static bool IsMissing(const GameMode& run);  // it can't go on then
  FIELDS(ChallengesManager)

 protected:
  void OnStarted() override;
  void OnResumed() override;

 private:
  Co CoReadDate();
  DateTime askedOn;  // when `currentDate` was read, by the phone's clock, though that may be wrong
};
