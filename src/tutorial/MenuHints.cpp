/*
 * Plays the scripts of the small hints in the menus. Each run of a `CoStep` plays the current
 * `step`: the early ones put up text, the last one ends the hint. The hints on custom cards and on
 * advertisements also set a flag through `NeverAgain`; the others set none here and can be told
 * again. `StepText` fills placeholders in the text with values read at that moment.
 */
#include "tutorial/MenuHints.h"

#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "playerdata/ChestManager.h"
#include "playerdata/EconomyData.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "reveals/ReturnRewardManager.h"
#include "table/cards/TextUtility.h"
#include "tutorial/TutorialManager.h"

namespace {

std::string Vevozos(int gold) {
  return TextUtility::GetIconForText(TextUtility::TextIcon::currency) + std::to_string(gold);
}

}  // namespace

// ---------------------------------------------------------------- told once

Co CustomCardsState::CoStep() {
  switch (step) {
    case 1:
      co_return Say(Place::middle);
    case 2:
    case 3:
      co_return SayMoreAtOnce();
    case 4:
      NeverAgain(&TutorialData::hasShownCustomCardTutorial);
      End();
  }
}

Co InterstitialsState::CoStep() {
  switch (step) {
    case 1:
      co_return co_await CoSay(Place::middle, 1);
    case 2:
    case 3:
      co_return SayMore();
    case 4:
      NeverAgain(&TutorialData::hasShownInterstitialsTutorial);
      End();
  }
}

// ---------------------------------------------------------------- told whenever it is asked

Co GoldMissingState::CoStep() {
  if (step > 1) co_return End();
  Say(Place::middle);
}

std::string GoldMissingState::StepText() const {
  // `#goldMissing` has to be replaced first, because it begins with `#gold`: the other way round,
  // the icon would take that part and leave "Missing" standing behind it.
  const std::string text =
      Replace(Hint::StepText(), "#goldMissing", Vevozos(TutorialManager::Instance->goldMissing));
  return Replace(text, "#gold", TextUtility::GetIconForText(TextUtility::TextIcon::currency));
}

Co ShortHint::CoStep() {
  if (step > 1) co_return End();
  co_await CoSay(place, 1);
}

// At his last size the merchant can't help any more.
std::string VevozoCapState::StepText() const {
  const Held<EconomyData::PouchState> vevozo = Player().unlocks->pouchState;
  std::string text = Hint::StepText();
  // A text without `<br>` stays whole: `find` then gives `npos`, and `substr` keeps everything up
  // to the end.
  if (vevozo->Level == EconomyData::PouchLevel::Level3_Expensive) text = text.substr(0, text.find("<br>"));
  return Replace(text, "#storageAmount", Vevozos(EconomyData::GetPouchMax(vevozo)));
}

// However it ended, the gift comes.
void ReturnRewardState::OnExit() {
  if (ReturnRewardManager::Instance) ReturnRewardManager::Instance->tutorialPopupActive = false;
}

// Bases are initialized before members, so the parameter `chest` is still filled when the text is
// chosen, and is moved into the member only afterwards.
ChestOddsState::ChestOddsState(Ref<ChestUnlockMenuController> chest)
    : ShortHint(chest ? "thischest" : "chestodds", Place::middleBottom), chest(std::move(chest)) {}

std::string ChestOddsState::StepText() const {
  const ChestManager::ChestTooltipOdds odds =
      chest ? chest->Odds()
            : ChestManager::Instance->GetChestTooltipOdds(ChestManager::ChestSource::RunRandom,
                                                          ChestManager::TooltipOddsMode::PhaseOnly);
  const std::string log = "Ods, Gold: #gold, Treasure: #treasure, Variant: #variant, Skin: #skin";
  Log(Replace(ChestManager::TellOdds(log, odds), "%", ""));
  return ChestManager::TellOdds(Hint::StepText(), odds);
}
