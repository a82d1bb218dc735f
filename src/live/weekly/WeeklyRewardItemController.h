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
  List<Ref<Card>> chestCards;
  Ref<Text> rewardText, progressText, claimButtonText;
  Ref<Image> progressBar;
  Ref<Button> claimButton;
  Ref<WeeklyMenuController> weeklyMenuController;
  int seed = 0;

  Co CoSetup(int seed);
  void ClaimReward();
  void UpdateProgressBar(int progress, int total);
  void ToggleRewardClaimed();
  FIELDS(WeeklyRewardItemController)

 private:
  Co CoCountWins(List<DateTime> days);
};
