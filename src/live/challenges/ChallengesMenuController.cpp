/*
 * Lists what can be played today and leads on to the menu of the chosen entry. Display opens the
 * menu before Setup fills it; the weekly row appears at once, while the others wait for a routine
 * that delivers today's types to ShowChallenges. A row reports its choice to Play, which opens the
 * next menu and closes this one.
 */
#include "live/challenges/ChallengesMenuController.h"

#include "live/challenges/ChallengesDetailMenuController.h"
#include "live/challenges/ChallengesMenuItemController.h"
#include "platform/base/DateTime.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/ChallengesManager.h"
#include "table/cards/TextUtility.h"

DESCRIBE(ChallengesMenuController)

void ChallengesMenuController::Display() {
  Open("ChallengesMenu");
  Setup();
  CloseAtMidnight();
}

void ChallengesMenuController::Setup() {
  headlineText->SetText(Localization::Get("challenge.headline") + "<br>" + GetFormatedDate(DateTime::Now()));
  // The weekly row needs no answer about today's types, so it is there even while the waiting sign
  // shows.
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
  // Old challenges are ended before the rows are made, because each row asks the manager for
  // today's challenge as it is set up.
  ChallengesManager::Instance->EndOldChallenges();
  for (const ChallengeTypeData& entry : today) AddRow(entry.challengeType);
}

void ChallengesMenuController::AddRow(ChallengeType challengeType) {
  Create<ChallengesMenuItemController>(ChallengesMenuItemPrefab, scrollUI->content)
      ->Setup(challengeType, this);
}

void ChallengesMenuController::Play(ChallengeType challengeType) {
  // A menu that does not answer at the moment ignores the tap, so no second menu is opened over
  // it.
  if (!Answers()) return;
  if (challengeType == ChallengeType::Weekly)
    OpenMenu(WeeklyMenuPrefab);
  else
    Create<ChallengesDetailMenuController>(ChallengesDetailMenuPrefab)->Display(challengeType);
  Close();
}
