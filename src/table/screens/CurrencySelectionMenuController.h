#pragma once
#include "app/Menu.h"

class Button;
class Text;

// One of the two ways to pay that the chooser offers.
struct CurrencySelectionData {
  ENUM(CurrencySelectionType, currency, treasure, ads, canceled)
  CurrencySelectionType currencySelectionType;
  int amount;
};

// Asks with what something shall be paid. It only asks; whoever opens it takes the payment:
//
//   const auto chooser = CurrencySelectionMenuController::Ask({{ads, 1}, {currency, fee}});
//   co_await Until([chooser] { return chooser->IsAnswered(); });
//   if (chooser->selectedType == currency) ...
class CurrencySelectionMenuController : public Menu {
 public:
  FIELDS(CurrencySelectionMenuController, Menu)
  using CurrencySelectionType = CurrencySelectionData::CurrencySelectionType;

  FIELD(List<Ref<Text>>, selectionButtonTexts);
  FIELD(List<Ref<Button>>, selectionButtons);
  List<CurrencySelectionData> currencySelectionData;  // two
  CurrencySelectionType selectedType = CurrencySelectionType::canceled;

  static Held<CurrencySelectionMenuController> Ask(List<CurrencySelectionData> options);
  bool IsAnswered() const { return isDone || !object; }  // also when its scene has gone
  void Display(List<CurrencySelectionData> options);
  void SelectCurrency(int currencyType);  // 0 or 1
  void Close() override;                  // without an answer

 private:
  void Answer(CurrencySelectionType type);
  Co CoClose();
};
