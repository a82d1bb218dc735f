/*
 * Shows the rule and state of a challenge and exchanges it for another against payment. Setup can
 * run many times on the same row: the menu calls it first, and each status update calls it again
 * with the stored challenge. It therefore renews the click handler and stops the old countdown
 * before it decides on a text. A tap starts a routine that waits for the payment, checks the day,
 * swaps the challenge and has the menu rebuild its rows.
 */
#include "live/challenges/ChallengesOverviewItemController.h"

#include "app/UIUtility.h"
#include "gamedata/DailyDate.h"
#include "live/challenges/ChallengesDetailMenuController.h"
#include "live/challenges/ChallengesMenuItemController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/OneSave.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "table/cards/TextUtility.h"
#include "table/screens/AdOrCoins.h"

DESCRIBE(ChallengesOverviewItemController)

namespace {
constexpr int fee = BallancingData::challengeRerollFee;

// A shapeshifter always begins with the same hand: before the first game nothing would be new.
bool WouldBeTheSame(const ChallengeData& challenge) {
  return challenge.challengeType == ChallengeTypeData::ChallengeType::Shapeshifter &&
         !challenge.startFeePayed;
}
}  // namespace

void ChallengesOverviewItemController::OnEnabled() {
  // These events are static and outlive the row, so each handler joined here is taken off again in
  // OnDisabled.
  ChallengesProgressItemController::OnChallengeStatusUpdated.Join(
      this, [this] { HandleOnChallengeStatusUpdated(); });
  RecordEvents::OnGoldChanged.Join(this, [this] { ShowPrice(); });
}
void ChallengesOverviewItemController::OnDisabled() {
  ChallengesProgressItemController::OnChallengeStatusUpdated.Leave(this);
  RecordEvents::OnGoldChanged.Leave(this);
}
void ChallengesOverviewItemController::HandleOnChallengeStatusUpdated() {
  // The row may be enabled before its first Setup, and an update that comes then has nothing to
  // show. Setup takes both arguments by value, so its moves empty the copies and not the fields
  // passed here.
  if (challengeData) Setup(challengeData, challengesDetailMenuController);
}

void ChallengesOverviewItemController::Setup(Held<ChallengeData> challenge,
                                             Ref<ChallengesDetailMenuController> menu) {
  challengeData = std::move(challenge);
  challengesDetailMenuController = std::move(menu);
  const std::string name = NameOf(challengeData->challengeType);
  ShowBoard(name);
  challengeDescText->SetText(Localization::Get(name + ".desc"));
  // Leaving first keeps a single handler however often Setup runs; otherwise one tap would call
  // the restart several times.
  restartButton->onClick.Leave(this);
  restartButton->onClick.Join(this, [this] { RestartChallenge(); });
  ShowPrice();
  Stop(countdown);  // it would write over what is said now
  restartButton->object->SetActive(!WouldBeTheSame(*challengeData));
  // Only a win disables the button. After a loss it remains usable, so the player can still
  // exchange the challenge.
  if (challengeData->IsWon()) {
    restartButtonText->SetAlpha(0.2f);
    restartButton->SetInteractable(false);
    timeleftText->SetText(Localization::Get("challenges.completed"));
  } else if (challengeData->IsLost()) {
    timeleftText->SetText(Localization::Get("challenges.failed"));
  } else {
    // The routine is kept so that the next Setup can stop it.
    countdown = Start(this, CoUpdateTimeLeft());
  }
}

void ChallengesOverviewItemController::ShowPrice() {
  restartButtonText->SetText(Localization::Get("challenges.restart") + "<br>(" +
                             TextUtility::GetAdsDisplayTextWithCurrency(1, fee) + ")");
}

Co ChallengesOverviewItemController::CoUpdateTimeLeft() {
  for (;;) {
    timeleftText->SetText(ChallengesMenuItemController::EndOfDayText());
    co_await Seconds(1);
  }
}

void ChallengesOverviewItemController::RestartChallenge() {
  // While a payment is being asked for, further taps do nothing, so two requests cannot run side
  // by side.
  if (!isPaying && challengesDetailMenuController->Answers()) Start(this, CoRestartChallenge());
}

Co ChallengesOverviewItemController::CoRestartChallenge() {
  isPaying = true;
  // The day is noted before the wait, which may run past midnight. Asked at 23:59 and agreed at
  // 00:01, the exchange is dropped with a message, and Take is not reached.
  const DateTime day = DateTime::Now();
  const Held<AdOrCoins> payment =
      AdOrCoins::Ask(AdOrCoins::Coin::currency, fee, RewardedAd::Placement::Challenge_Reroll);
  co_await payment;
  // It is cleared before any of the exits below, so the button works again after a refusal.
  isPaying = false;
  if (!payment->isAgreed) co_return;
  if (!IsToday(day))  // its menu closes now
    co_return UIUtility::DisplayNativeMessage(
        Localization::Get(NameOf(challengeData->challengeType) + ".name"), Localization::Get("daily.ended"));
  // This lives until the routine ends, so the exchange, the payment and the rebuilt menu all fall
  // within its lifetime.
  const OneSave together;
  const Held<ChallengeData> next = ChallengesManager::Instance->RerollChallenge(challengeData);
  payment->Take();
  // This stays last: the menu is open already, so Display destroys its old rows, this one among
  // them, and builds new ones for the new challenge.
  challengesDetailMenuController->Display(next->challengeType);
}
