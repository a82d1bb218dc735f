#include "live/challenges/ChallengesMenuController.h"

#include "app/MainController.h"
#include "app/TextUtility.h"
#include "live/challenges/ChallengesDetailMenuController.h"
#include "live/challenges/ChallengesMenuItemController.h"
#include "platform/base/DateTime.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(ChallengesMenuController, scrollUI, headlineText, waitingUI, closeButton)

void ChallengesMenuController::Display() {
  closeButton->onClick.Join(this, [this] { Close(); });
  Open("ChallengesMenu", BackKey::Closes);
  Setup();
  Start(this, CoLeaveAtMidnight());
}

void ChallengesMenuController::Setup() {
  headlineText->SetText(Localization::Get("challenge.headline") + "<br>" + GetFormatedDate(DateTime::Now()));
  AddRow(ChallengeType::Weekly);
  Start(this, ChallengesManager::Instance->CoGetTodaysChallengeTypes(
                  [this](const List<ChallengeTypeData>& today) { ShowChallenges(today); }));
}

std::string ChallengesMenuController::GetFormatedDate(const DateTime& date) {
  // Day and month alone would read like a count: 12 of 23.
  return Replace(Replace(Localization::Get("date.withyear"), "#date", TextUtility::GetShortDate(date)),
                 "#year", std::to_string(date.Year()));
}

void ChallengesMenuController::ShowChallenges(const List<ChallengeTypeData>& today) {
  waitingUI->SetActive(false);
  ClearAwayOldOnes(today);  // first: a row shows what there is of its kind
  for (const ChallengeTypeData& entry : today) AddRow(entry.challengeType);
}

void ChallengesMenuController::AddRow(ChallengeType challengeType) {
  Create<ChallengesMenuItemController>(ChallengesMenuItemPrefab, scrollUI->content)
      ->Setup(challengeType, this);
}

// Each goes with the run that was left in it, also when its kind is on again today. Without a schedule nobody
// knows what is old.
void ChallengesMenuController::ClearAwayOldOnes(const List<ChallengeTypeData>& today) {
  if (today.IsEmpty()) return;
  PersistentDataManager& player = *PersistentDataManager::Instance;
  List<Held<ChallengeData>>& challenges = player.generalSaveData->challenges;
  const int day = ChallengesManager::Instance->currentDate.DayOfYear();
  challenges.RemoveAll([&](const Held<ChallengeData>& challenge) { return challenge->dayOfYear != day; });

  const auto isOfToday = [&](GameMode::ModeVariant variant) {
    return challenges.Any([&](const Held<ChallengeData>& challenge) {
      return ChallengesManager::VariantOf(challenge->challengeType) == variant;
    });
  };
  for (const GameMode::ModeVariant variant : ValuesOf<GameMode::ModeVariant>()) {
    if (!IsChallenge(variant) || isOfToday(variant)) continue;
    const Held<GameMode> mode = New<GameMode>(GameMode::Mode::standard, variant);
    if (player.HasSaveGameForMode(mode)) player.DeleteGameSaveForMode(mode);
  }
}

void ChallengesMenuController::Play(ChallengeType challengeType) {
  if (!Answers()) return;
  if (challengeType == ChallengeType::Weekly)
    MainController::OpenMenu(WeeklyMenuPrefab);
  else
    Create<ChallengesDetailMenuController>(ChallengesDetailMenuPrefab)->Display(challengeType);
  Close();
}

void ChallengesMenuController::OnResumed() {
  if (ChallengesManager::Instance->HasDayChanged()) Close();
}
