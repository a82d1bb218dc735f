#pragma once
#include "app/Menu.h"
#include "platform/base/DateTime.h"
#include "platform/scenes/Template.h"

class Button;
class QuietTavern;
class ResultMenuItemController;
class ScrollView;
class Text;

// The ranking of a day's game: who has won it, the player's own place, and the way to play it again for fun.
class DailyResultMenuController : public Menu {
 public:
  FIELDS(DailyResultMenuController, Menu)
  Template DailyResultItemPrefab{"ResultRow"};
  FIELD(Ref<ResultMenuItemController>, PlayerResultItemPrefab);  // the player's own row
  FIELD(Ref<ScrollView>, scrollUI);
  List<Ref<ResultMenuItemController>> resultItems;
  bool isToday = false;
  FIELD(Ref<Text>, dateButtonText, headlineText, playerResultText);
  FIELD(Ref<Button>, dateButton, replayButton);
  FIELD(Ref<QuietTavern>, quiet);  // there as long as there are no rows
  DateTime dayToDisplay;

  void Display(DateTime dayToDisplay);
  void ToggleDate();
  void ReplayDaily();
  void DisplayHeadlineTextWithDate(const DateTime& date);
  Co CoDisplayDailyLeaderboard(DateTime date);

 private:
  void Show(DateTime date);  // the newest one asked for fills the list
  void OfferToReplay(bool isWon);
  DateTime wonDay;  // who opens the menu has won that one
  Routine loading;
};
