/*
 * Shows how far a quest has come by sliding a banner up, filling its bar and sliding it away
 * again. `Display` keeps both states of the quest and draws the old one before it starts
 * `CoDisplay`, which does the timing. `CoDisplay` ends by clearing `IsDisplaying`, which whoever
 * queues banners can wait for, and by destroying the object.
 */
#include "reveals/DailyQuestProgressItemController.h"

#include <algorithm>
#include <cmath>

#include "app/UIUtility.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/QuestCounter.h"
#include "widgets/Completion.h"

DESCRIBE(DailyQuestProgressItemController)

namespace {

constexpr float rise = 420;

}  // namespace

void DailyQuestProgressItemController::Display(Held<DailyQuestData> old, Held<DailyQuestData> now) {
  IsDisplaying = true;
  oldDailyQuestData = std::move(old);
  newDailyQuestData = std::move(now);
  UIUtility::HangUp(object, "NotificationMenu");
  UIUtility::PositionOutsideBelowScreen(object);
  headlineText->SetText(Localization::Get(NameOf(newDailyQuestData->dailyQuestType) + ".name"));
  int progress, total;
  GetProgress(*oldDailyQuestData, progress, total);
  UpdateProgressBar(progress, total);
  Start(this, CoDisplay());
}

void DailyQuestProgressItemController::GetProgress(const DailyQuestData& data, int& current, int& total) {
  // The counter holds member pointers to the two fields that matter for this quest type, so
  // nothing here branches by type.
  const QuestCounter& counter = QuestCounter::Of(data.dailyQuestType);
  total = data.*counter.needed;
  // A count above the goal is capped: 7 of 5 shows as 5 of 5.
  current = std::min(data.*counter.current, total);
}

void DailyQuestProgressItemController::UpdateProgressBar(int progress, int total) {
  ShowCompletion(progressText, progressBar->object, progress, total);
}

void DailyQuestProgressItemController::AnimateProgress(int from, int to, int total, float duration) {
  // An older tween would go on writing to the same bar.
  if (progressTween) progressTween->Stop();
  // Both lambdas outlive this call, so they share the number on the heap.
  const auto value = std::make_shared<float>(float(std::clamp(from, 0, total)));
  progressTween = TweenNumber(
      this, [value] { return *value; },
      [this, value, total](float now) {
        *value = now;
        // The bar moves in whole steps: from 2 to 4, a value of 2.6 shows as 3.
        UpdateProgressBar(int(std::nearbyint(now)), total);
      },
      float(std::clamp(to, 0, total)), duration);
  progressTween->SetEase(Ease::OutQuad);
}

Co DailyQuestProgressItemController::CoDisplay() {
  const Ref<Canvas> canvas = object->GetOrAdd<Canvas>();
  canvas->hasOwnOrder = true;
  canvas->SetSortingOrder(200);
  Device::Vibrate(Device::Haptic::Medium);
  int from, to, total, unused;
  GetProgress(*oldDailyQuestData, from, total);
  // The goal is taken from the old state alone, so the scale stays the same while the bar fills.
  GetProgress(*newDailyQuestData, to, unused);
  const float below = object->LocalPosition().y;
  co_await TweenLocalY(object, below + rise, 0.8f)->SetEase(Ease::OutBack);
  AnimateProgress(from, to, total, 0.8f);
  co_await Seconds(3);
  // Not awaited: the slide takes 0.8 of the one second that passes before the object is destroyed.
  TweenLocalY(object, below, 0.8f)->SetEase(Ease::InOutSine);
  co_await Seconds(1);
  IsDisplaying = false;
  Destroy(object);
}
