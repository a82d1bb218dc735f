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

// Asks with what something shall be paid. It only asks: whoever opens it waits for `isDone`, reads
// `selectedType` in that frame, since the menu goes, and takes the payment.
class CurrencySelectionMenuController : public Menu {
 public:
  using CurrencySelectionType = CurrencySelectionData::CurrencySelectionType;

  List<Ref<Text>> selectionButtonTexts;
  List<Ref<Button>> selectionButtons;
  Ref<Button> closeButton;
  List<CurrencySelectionData> currencySelectionData;  // two
  CurrencySelectionType selectedType = CurrencySelectionType::canceled;

  void Display(List<CurrencySelectionData> options);
  void SelectCurrency(int currencyType);  // 0 or 1
  void Close() override;                  // without an answer
  FIELDS(CurrencySelectionMenuController)

 private:
  void Answer(CurrencySelectionType type);
  Co CoClose();
};
