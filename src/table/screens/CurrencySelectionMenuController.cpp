/*
 * Shows two ways to pay and records a single answer. Ask creates the menu and has Display fill and
 * open it; a press and Close both end in Answer, which stores the type and starts the slide-out.
 * The caller waits on IsAnswered and then reads selectedType.
 */
#include "table/screens/CurrencySelectionMenuController.h"

#include <stdexcept>

#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/cards/TextUtility.h"

DESCRIBE(CurrencySelectionMenuController)

namespace {

using enum CurrencySelectionData::CurrencySelectionType;

struct Look {
  const char* colorTag;
  TextUtility::TextIcon icon;
};
Look LookOf(CurrencySelectionData::CurrencySelectionType type) {
  switch (type) {
    case currency:
      return {"#ColorGold", TextUtility::TextIcon::currency};
    case treasure:
      return {"#ColorSpell", TextUtility::TextIcon::treasure};
    case ads:
      return {"#ColorWhite", TextUtility::TextIcon::ads};
    default:
      // The type canceled is only an answer, so it has no look: offering it as an option throws
      // here.
      throw std::out_of_range("nobody can pay with " + NameOf(type));
  }
}

}  // namespace

Held<CurrencySelectionMenuController> CurrencySelectionMenuController::Ask(
    List<CurrencySelectionData> options) {
  const Held<CurrencySelectionMenuController> chooser =
      Create<CurrencySelectionMenuController>("CurrencySelectionMenu");
  chooser->Display(std::move(options));
  return chooser;
}

void CurrencySelectionMenuController::Display(List<CurrencySelectionData> options) {
  currencySelectionData = std::move(options);
  isDone = false;
  // The loop takes entries 0 and 1 without asking for the list's length, so callers have to pass
  // two options.
  for (int i = 0; i < 2; ++i) {
    const auto& [type, amount] = currencySelectionData[i];
    const auto [colorTag, icon] = LookOf(type);
    selectionButtonTexts[i]->SetText(Format(
        "<color={0}>{1}{2}</color>",
        {TextUtility::GetColorByTag(colorTag), TextUtility::GetIconForText(icon), std::to_string(amount)}));
    // The index is captured by value, so each button keeps its own.
    selectionButtons[i]->onClick.Join(this, [this, i] { SelectCurrency(i); });
  }
  Open("SaveGameMenu");
}

void CurrencySelectionMenuController::SelectCurrency(int currencyType) {
  Answer(currencySelectionData[currencyType].currencySelectionType);
}

void CurrencySelectionMenuController::Close() { Answer(canceled); }

// The first answer counts, also when the back key follows it.
void CurrencySelectionMenuController::Answer(CurrencySelectionType type) {
  // Only the call that begins the closing gets through, so a cancel that comes after a choice
  // can't overwrite selectedType.
  if (!BeginToClose()) return;
  selectedType = type;
  isDone = true;
  Start(this, CoClose());
}

Co CurrencySelectionMenuController::CoClose() {
  co_await Seconds(0.1f);
  SlideOut();
}
