#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/DailyQuestData.h"

class AdOrCoins;
class Button;
class Card;
class DailyQuestMenuController;
class Image;
class Text;

// One quest: what to do, how far it has come, the chest it gives, and the button that exchanges it once, for
// gold or an advertisement.
class DailyQuestItemController : public Component {
 public:
  FIELDS(DailyQuestItemController)
  FIELD(Ref<Text>, TaskHeadlineText, taskDescText, taskProgressText, progressText, rerollButtonText);
  FIELD(Ref<Image>, progressBar);
  FIELD(Ref<SceneObject>, progressUI);
  FIELD(Ref<Button>, rerollButton);
  FIELD(Ref<Card>, chestCard);
  Held<DailyQuestData> dailyQuestData;
  Ref<DailyQuestMenuController> dailyQuestMenuController;
  bool showPreviewProgress = false;

  void Setup(Held<DailyQuestData> dailyQuestData, bool showPreviewProgress);
  void Reroll();
  Co CoReroll();
  void UpdateRerollButtonPosition();  // above all rows, so that none covers it
  void ResetRerollButtonPosition();
  static int GetCurrentGamePreviewDelta(const DailyQuestData& data);
  void SetTaskProgressText(const DailyQuestData& data, int previewDelta);
  void UpdateProgressBar(int progress, int total, bool isPreview);
  static std::string GetTaskDescription(const DailyQuestData& data);

 protected:
  void OnCreated() override;

 private:
  void ShowPrice();  // it follows what the player has
  bool CanBeRerolled() const { return !dailyQuestData->questRerolled && !dailyQuestData->questCompleted; }
  // False when the quest is no longer among those of the day, or about to go with them: then nothing is paid.
  bool Exchange(AdOrCoins& payment);
  bool isPaying = false;
};
