/*
 * Shows one daily quest with its task, progress, chest and the button that swaps it for another.
 * Setup fills the row from the quest and may run again: a tap goes through Reroll to CoReroll,
 * which asks for payment, lets Exchange replace the quest and calls Setup anew. Progress is the
 * saved count plus, during a run, what that run would add, shown as a preview without being saved.
 */
#include "live/DailyQuestItemController.h"

#include <algorithm>
#include <cmath>

#include "app/ButtonPress.h"
#include "app/WaitOverlay.h"
#include "gamedata/DailyDate.h"
#include "live/DailyQuestMenuController.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/DailyQuestManager.h"
#include "playerdata/Player.h"
#include "playerdata/QuestCounter.h"
#include "playerdata/RecordEvents.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/screens/AdOrCoins.h"
#include "widgets/Completion.h"

DESCRIBE(DailyQuestItemController)

namespace {

constexpr int fee = BallancingData::dailyQuestRerollFee;

// Three names read as "A or B or C" in English; an empty list gives an empty text.
template <class Name>
std::string NamesWithOr(const List<Name>& names) {
  std::string text;
  for (const Name name : names)
    text += (text.empty() ? "" : " " + Localization::Get("dailyquest.or") + " ") +
            Localization::Get(NameOf(name) + ".name");
  return text;
}

}  // namespace

void DailyQuestItemController::OnCreated() {
  RecordEvents::OnGoldChanged.Join(this, [this] { ShowPrice(); });
}

void DailyQuestItemController::Setup(Held<DailyQuestData> quest, bool isInRun) {
  // CoReroll passes this very field, which works because the parameter is a handle of its own.
  dailyQuestData = std::move(quest);
  showPreviewProgress = isInRun;
  const DailyQuestData& data = *dailyQuestData;
  TaskHeadlineText->SetText(Localization::Get(NameOf(data.dailyQuestType) + ".name"));
  SetTaskProgressText(data, showPreviewProgress ? GetCurrentGamePreviewDelta(data) : 0);
  taskDescText->SetText(data.questCompleted ? Localization::Get("dailyquest.questcompleted")
                                            : GetTaskDescription(data));
  ShowPrice();
  // Without this, a second Setup would add a second handler to the button.
  rerollButton->onClick.Leave(this);
  rerollButton->onClick.Join(this, [this] { Reroll(); });
  rerollButton->object->SetActive(CanBeRerolled());
  if (!CanBeRerolled()) progressUI->SetLocalX(0);

  chestCard->object->SetActive(!data.questCompleted);
  if (!data.questCompleted) chestCard->Setup(DailyQuestManager::ChestOf(data), false);
}

// ---------------------------------------------------------------- what it says

void DailyQuestItemController::ShowPrice() {
  std::string caption = Localization::Get("button.reroll");
  for (const char* const left : {" (#)", "（#）"}) caption = Replace(caption, left, "");  // a draft's
  rerollButtonText->SetText(caption + "<br>(" + TextUtility::GetAdsDisplayTextWithCurrency(1, fee) + ")");
}

std::string DailyQuestItemController::GetTaskDescription(const DailyQuestData& data) {
  using Type = DailyQuestData::DailyQuestType;
  // The counter points to the fields of the quest that belong to its type, so one piece of code
  // reads the goals and progress of different types.
  const QuestCounter& counter = QuestCounter::Of(data.dailyQuestType);
  const bool isWin = data.dailyQuestType == Type::winGame;
  std::string text = Localization::Get(
      "dailyquest." + (isWin && IsClassic(data.gameMode) ? "winGameNoHero" : NameOf(data.dailyQuestType)));
  const std::string goal = std::to_string(data.*counter.needed);
  const std::string icon = data.dailyQuestType == Type::collectGoldAmount
                               ? TextUtility::GetIconForText(TextUtility::TextIcon::gold)
                               : "";
  // A quest to win names one mode in gameMode; the other types list theirs in gameModes.
  const std::string modes =
      isWin ? Localization::Get(NameOf(data.gameMode) + ".name") : NamesWithOr(data.gameModes);
  for (const auto& [word, value] : {std::pair<std::string, std::string>(counter.placeholder, icon + goal),
                                    {"#difficulty", std::to_string(data.requiredDifficulty)},
                                    {"#gameMode", modes},
                                    {"#hero", NamesWithOr(data.heroNames)}})
    text = Replace(text, word, value);
  return text;
}

int DailyQuestItemController::GetCurrentGamePreviewDelta(const DailyQuestData& data) {
  const Ref<GameController> run = GameController::Instance;
  if (!run || data.questCompleted) return 0;
  const GameState& game = *Player().gameState;
  // The run counts when both hero and mode are in the quest's lists; an empty list matches none.
  if (!game.heroData || !data.heroNames.Contains(game.heroData->heroName) ||
      !data.gameModes.Contains(game.gameMode->mode))
    return 0;
  if (data.dailyQuestType == DailyQuestData::DailyQuestType::collectGoldAmount) return run->gold;
  const QuestCounter& counter = QuestCounter::Of(data.dailyQuestType);
  // A type without a counter in the run has nothing to preview.
  return counter.ofRun ? (*run).*counter.ofRun : 0;
}

void DailyQuestItemController::SetTaskProgressText(const DailyQuestData& data, int previewDelta) {
  const QuestCounter& counter = QuestCounter::Of(data.dailyQuestType);
  const int saved = data.*counter.current, total = data.*counter.needed;
  // With 3 of 10 saved, a run worth 4 reads "3+4/10"; one worth 20 is cut to "3+7/10", so the sum
  // stays at the goal.
  const bool isPreview = saved < total && previewDelta > 0;
  taskProgressText->SetAlpha(isPreview ? 0.5f : 1);
  progressText->SetText(
      (isPreview ? std::to_string(saved) + "+" + std::to_string(std::min(previewDelta, total - saved))
                 : std::to_string(std::min(saved, total))) +
      "/" + std::to_string(total));
  // Has to follow SetText, because UpdateProgressBar appends the percentage to the text it finds
  // there.
  UpdateProgressBar(std::min(saved + previewDelta, total), total, previewDelta > 0);
}

void DailyQuestItemController::UpdateProgressBar(int progress, int total, bool isPreview) {
  // A goal of 0 gives an empty bar instead of a division by zero.
  const float part = total > 0 ? float(progress) / float(total) : 0;
  progressText->SetText(progressText->GetText() + " (" + std::to_string(std::lround(part * 100)) + "%)");
  progressBar->object->SetSize(BarSize(progressBar->object, part));
  progressBar->SetAlpha(isPreview ? 0.5f : 1);
}

// ---------------------------------------------------------------- another quest instead

void DailyQuestItemController::Reroll() {
  if (CanBeRerolled() && !isPaying) Start(this, CoReroll());
}

Co DailyQuestItemController::CoReroll() {
  // Stays set while the player decides, so more taps can't open a second question.
  isPaying = true;
  const Held<AdOrCoins> payment =
      AdOrCoins::Ask(AdOrCoins::Coin::currency, fee, RewardedAd::Placement::Daily_Quest_Reroll);
  co_await payment;
  isPaying = false;
  if (!payment->isAgreed || !Exchange(*payment)) co_return;

  const WaitOverlay nobodyTouchesIt;
  rerollButton->object->SetActive(false);
  TweenScale(object, 0, 0.3f)->SetEase(Ease::InBack);
  co_await Seconds(0.3f);
  // Done while the row is shrunk to 0, so the change of contents isn't seen.
  Setup(dailyQuestData, showPreviewProgress);
  TweenScale(object, 1, 0.3f)->SetEase(Ease::OutBack);
  co_await Seconds(0.3f);
}

bool DailyQuestItemController::Exchange(AdOrCoins& payment) {
  const auto& quests = Records().dailyQuests;
  const bool isOver = dailyQuestMenuController && dailyQuestMenuController->IsOfYesterday();
  // Checked after the wait for payment, when the day or the list of quests may have changed.
  // Returning here takes no payment.
  if (isOver || !quests || !quests->Contains(dailyQuestData)) return false;
  dailyQuestData = DailyQuestManager::Instance->RerollQuest(dailyQuestData);
  dailyQuestData->questRerolled = true;
  // Paid once the new quest is in place and before the save, which then holds both.
  payment.Take();
  Player().Save();
  return true;
}

// Moves the button out of the row to the menu's anchor, so dailyQuestMenuController must be set.
// ResetRerollButtonPosition hangs it back under the row.
void DailyQuestItemController::UpdateRerollButtonPosition() {
  rerollButton->object->SetParent(dailyQuestMenuController->rerollButtonAnchor);
  rerollButton->Get<ButtonPress>()->Setup();
}

void DailyQuestItemController::ResetRerollButtonPosition() { rerollButton->object->SetParent(object); }
