#pragma once
#include <string>

#include "platform/base/DateTime.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

// Four gifts for a player who comes back: at once, and after 6, 12 and 24 hours more. It looks once after
// each start, in the main menu, when no chest waits; a hint announces the gift.
class ReturnRewardManager : public Manager<ReturnRewardManager> {
 public:
  FIELDS(ReturnRewardManager)
  FIELD(Template, CardUnlockMenuPrefab, ItemUnlockMenuPrefab);
  static inline Event<> OnGiftReady;  // a hint announces it
  bool tutorialPopupActive = false;   // the hint is on screen: it clears this when it ends

  void HandleReturnRewardsOnLaunch();
  static DateTime ReadDateTime(const std::string& dateTimeString);
  void SaveStage(int newStage, DateTime nowUtc);
  void GrantFirstReturnReward();
  void GrantSixHourReward();
  void GrantTwelveHourReward();
  void GrantTwentyForHourReward();
  Co CoGiveCardReward();
  Co CoGiveItemReward();
  Co CoGiveChestReward(bool shouldBeVariant);

 protected:
  void OnStarted() override;
  void OnQuitting() override;

 private:
  void SetStage(int newStage, DateTime nowUtc);
  void FinishStep();
  void Begin();
  Co CoInit();
  Co CoAnnounce();
  Routine look, gift;
};
