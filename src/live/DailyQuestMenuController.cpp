/*
 * Builds the menu of the day's quests row by row and keeps it in step with the date. Display
 * starts CoSetup, which waits for the manager's update first only when today's quests aren't there
 * yet, shows the rows, and builds them anew if the update has brought others. A second coroutine
 * counts down to the end of the day, when OnDayEnded asks for new quests and closes. Showing and
 * closing share the rows in dailyQuestItems, so showing asks Answers() again after its waits.
 */
#include "live/DailyQuestMenuController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/DailyDate.h"
#include "live/DailyQuestItemController.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(DailyQuestMenuController)

// The games of challenges and lessons don't count.
void DailyQuestMenuController::Display() {
  showPreviewProgress = GameController::Instance && !IsChallenge(CurrentVariant()) && !IsTutorial();
  OpenInPlace("DailyQuestMenu");
  OnOpened.Raise(this);
  CloseAtMidnight();
  Start(this, CoSetup());
}

namespace {

List<Held<DailyQuestData>> QuestsOfToday() {
  return Records().dailyQuests.value_or(List<Held<DailyQuestData>>());
}

}  // namespace

// Only a new day's quests wait for the date. Should the player's clock be wrong, others follow.
Co DailyQuestMenuController::CoSetup() {
  surroundings->SetAlpha(0);
  TweenFade(surroundings, 1, 0.3f)->SetEase(Ease::OutSine);
  refreshText->SetText(Localization::Get("error.loading"));
  // Started on the manager and not on this menu, so that closing the menu doesn't cut it short.
  const Routine update =
      Start(DailyQuestManager::Instance, DailyQuestManager::Instance->CoUpdateDailyQuests(false));
  if (!DailyQuestManager::HasQuestsOf(DateTime::Now())) co_await update;
  Start(this, CoUpdateRefreshTimer());
  const List<Held<DailyQuestData>> shown = QuestsOfToday();
  co_await CoShowQuests(shown);
  co_await update;
  if (!Answers() || QuestsOfToday() == shown) co_return;
  // A row's button may stand outside it by now, so it goes back before the row is destroyed; else
  // it could stay behind.
  for (const Ref<DailyQuestItemController>& row : dailyQuestItems) {
    row->ResetRerollButtonPosition();
    Destroy(row->object);
  }
  dailyQuestItems.Clear();
  co_await CoShowQuests(QuestsOfToday());
}

Co DailyQuestMenuController::CoShowQuests(List<Held<DailyQuestData>> quests) {
  for (const Held<DailyQuestData>& quest : quests) {
    const Ref<DailyQuestItemController> row = Create<DailyQuestItemController>(DailyQuestItemPrefab, content);
    row->dailyQuestMenuController = this;
    row->Setup(quest, showPreviewProgress);
    row->object->SetLocalScale(0);
    dailyQuestItems.Add(row);
  }
  // Rows start 0.1 s apart and each takes 0.2 + 0.3 s, so a third one is done about 0.7 s after
  // the first began. The last tween ends last, and waiting for it covers the others.
  Held<Tween> lastOne;
  for (const Ref<DailyQuestItemController>& row : dailyQuestItems) {
    if (!Answers()) break;  // a quick finger closes it while they still come
    PlaySound(SoundName::PopupMenuOpen);
    lastOne = TweenScale(row->object, 1, 0.3f)->SetEase(Ease::OutBack)->SetDelay(0.2f);
    co_await Seconds(0.1f);
  }
  if (lastOne) co_await lastOne;  // the buttons leave their rows in full size
  if (Answers())
    for (const Ref<DailyQuestItemController>& row : dailyQuestItems) row->UpdateRerollButtonPosition();
  Player().RemoveMenuNotification(MenuNotificationData::MenuNotificationType::dailyQuest);
}

Co DailyQuestMenuController::CoUpdateRefreshTimer() {
  while (!IsOfYesterday()) {
    refreshText->SetText(Localization::Get("dailyquest.questrefresh") + " " + TimeLeftToday());
    co_await Seconds(1);
  }
  Log("Daily quest refresh time reached!");
}

void DailyQuestMenuController::OnDayEnded() {
  DailyQuestManager::Instance->UpdateQuests();
  Close();
}

void DailyQuestMenuController::Close() {
  if (BeginToClose()) Start(this, CoClose());
}

Co DailyQuestMenuController::CoClose() {
  TweenFade(surroundings, 0, 0.5f)->SetEase(Ease::OutSine)->OnDone([this] {
    overlay->isHitByPointer = false;
  });
  // The loop waits between rows, so it walks over a copy that changes to dailyQuestItems can't
  // upset.
  for (const Ref<DailyQuestItemController>& row : List<Ref<DailyQuestItemController>>(dailyQuestItems)) {
    row->ResetRerollButtonPosition();
    // The row may still be growing, and two tweens would pull at its scale.
    StopTweens(row->object);
    TweenScale(row->object, 0, 0.3f)->SetEase(Ease::InBack);
    PlaySound(SoundName::PopupMenuClose);
    co_await Seconds(0.1f);
  }
  co_await Seconds(0.3f);
  Destroy(object);
}
