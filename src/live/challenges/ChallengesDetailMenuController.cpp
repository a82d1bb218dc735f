/*
 * Shows one of today's challenges as a column of rows and makes it the manager's current
 * challenge. Display stores the type, has Setup build the rows and opens the menu unless it
 * already had rows. The first row receives this menu, so that after an exchange it can call
 * Display again and have everything rebuilt in place. Closing leads back to the list of
 * challenges.
 */
#include "live/challenges/ChallengesDetailMenuController.h"

#include "live/challenges/ChallengesBossItemController.h"
#include "live/challenges/ChallengesGoldProgressItemController.h"
#include "live/challenges/ChallengesHeroItemController.h"
#include "live/challenges/ChallengesMenuController.h"
#include "live/challenges/ChallengesOverviewItemController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/ChallengesManager.h"

DESCRIBE(ChallengesDetailMenuController)

void ChallengesDetailMenuController::Display(ChallengeType type) {
  challengeType = type;
  // Existing rows are the sign that the menu is open. Setup adds rows itself, so asking after it
  // would give true even on the first call, and the menu would never open.
  const bool isOpen = !listItems.IsEmpty();
  Setup();
  if (isOpen) return;
  Open("ChallengesDetailMenu");
  CloseAtMidnight();
}

Held<ChallengeData> ChallengesDetailMenuController::TodaysChallenge() const {
  ChallengesManager& manager = *ChallengesManager::Instance;
  const Held<ChallengeData> found = manager.TodaysChallenge(challengeType);
  Log(found ? "challenge found..." : "Creating new challenge data for -> " + NameOf(challengeType));
  // Without a challenge of this type for today one is created, so Setup has one to hand to its
  // rows.
  return found ? found : manager.CreateNewChallenge(challengeType, manager.currentDate.DayOfYear());
}

template <class Row>
Ref<Row> ChallengesDetailMenuController::AddRow(const Template& prefab) {
  const Ref<Row> row = Create<Row>(prefab, scrollUI->content);
  // The list is what Setup clears away next time; a row left out of it would remain beside the new
  // ones.
  listItems.Add(row->object);
  return row;
}

void ChallengesDetailMenuController::Setup() {
  headlineText->SetText(Localization::Get(NameOf(challengeType) + ".name"));
  for (const Ref<SceneObject>& item : listItems) {
    item->SetActive(false);  // it goes at the end of the frame; the new ones take its place at once
    Destroy(item);
  }
  listItems.Clear();

  const Held<ChallengeData> challenge = TodaysChallenge();
  ChallengesManager::Instance->currentChallengeData = challenge;
  AddRow<ChallengesOverviewItemController>(ChallengesOverviewItemPrefab)->Setup(challenge, this);
  // Two types get a row of their own between the overview and the progress; the others go straight
  // from one to the other.
  if (challengeType == ChallengeType::GreedGauntlet)
    AddRow<ChallengesGoldProgressItemController>(ChallengesGreedItemPrefab)->Setup(challenge);
  if (challengeType == ChallengeType::BossRush)
    AddRow<ChallengesBossItemController>(ChallengesBossItemPrefab)->Setup(challenge);
  AddRow<ChallengesProgressItemController>(ChallengesProgressItemPrefab)->Setup(challenge);
  AddRow<ChallengesHeroItemController>(ChallengesHeroItemPrefab)->Setup(challenge);
}

void ChallengesDetailMenuController::Close() {
  if (!BeginToClose()) return;
  // The list is created before this menu slides out, and only once closing has been allowed.
  Create<ChallengesMenuController>(ChallengesMenuPrefab)->Display();
  SlideOut();
}
