#pragma once
#include "platform/base/DateTime.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Button;
class Card;
class Image;
class Text;
class WeeklyMenuController;

// The first row of the weekly trial: the three chests of this week, how many games are won, and the button
// that claims them.
class WeeklyRewardItemController : public Component {
 public:
  FIELDS(WeeklyRewardItemController)
  FIELD(List<Ref<Card>>, chestCards);
  FIELD(Ref<Text>, rewardText, progressText, claimButtonText);
  FIELD(Ref<Image>, progressBar);
  FIELD(Ref<Button>, claimButton);
  Ref<WeeklyMenuController> weeklyMenuController;
  int seed = 0;

  Co CoSetup(int seed);
  void ClaimReward();
  void UpdateProgressBar(int progress, int total);
  void ToggleRewardClaimed();

 private:
  Co CoCountWins(List<DateTime> days);
};
