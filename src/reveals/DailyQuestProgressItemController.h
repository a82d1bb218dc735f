#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/DailyQuestData.h"

class Image;
class Text;
class Tween;

// The banner that rises from below after a run and fills a quest's bar. The queue of banners shows one at a
// time and waits while `IsDisplaying`.
class DailyQuestProgressItemController : public Component {
 public:
  FIELDS(DailyQuestProgressItemController)
  bool IsDisplaying = false;
  FIELD(Ref<Text>, headlineText, progressText);
  FIELD(Ref<Image>, progressBar);
  Held<DailyQuestData> oldDailyQuestData, newDailyQuestData;

  void Display(Held<DailyQuestData> oldDailyQuestData, Held<DailyQuestData> newDailyQuestData);
  static void GetProgress(const DailyQuestData& data, int& current, int& total);
  void UpdateProgressBar(int progress, int total);
  void AnimateProgress(int from, int to, int total, float duration);
  Co CoDisplay();

 private:
  Held<Tween> progressTween;
};
