#pragma once
#include "playerdata/ChallengeData.h"
#include "table/screens/ModeBoard.h"

class Button;
class ChallengesMenuController;
class Text;
struct DateTime;

// One of the things that are on today: what it is, how long it still runs, and the way in, or what the player
// still has to collect for that.
class ChallengesMenuItemController : public ModeBoard {
 public:
  FIELDS(ChallengesMenuItemController, ModeBoard)
  using ChallengeType = ChallengeTypeData::ChallengeType;

  FIELD(Ref<Text>, challengeNameText, challengeDescText, timeleftText, progressText, unlockText);
  FIELD(Ref<SceneObject>, PlayUI, LockedUI);  // one of them is shown
  FIELD(Ref<SceneObject>, progressBar);
  FIELD(Ref<Button>, playButton);
  ChallengeType challengeType = ChallengeType::Weekly;
  Ref<ChallengesMenuController> challengesMenuController;

  void Setup(ChallengeType challengeType, Ref<ChallengesMenuController> challengesMenuController);
  void Select();
  void UpdateProgressBar(int currentA, int requiredA, int currentB, int requiredB);
  static int64_t TimeUntilWeekReset(const DateTime& now);  // in seconds
  static std::string EndOfDayText();                       // "Ends in 03:12:59"
  Co CoUpdateTimeLeft(ChallengeType challengeType);

 private:
  void CheckLock();
  static std::string WeekText();
  std::string DayText() const;
};
