/*
 * Finds texts that no longer match the data behind them. `FindOldTexts` reads the texts shown,
 * plays on, and goes further only when nothing has changed. Then `ShowAnew` makes the menus, rows
 * and cards set themselves up again, and a text that differs afterwards was out of date. Clock
 * times and menus on their way out are kept from the comparison, since they differ without being
 * wrong.
 */
#include "support/ScreenReader.h"

#include <cctype>
#include <map>

#include "app/Menu.h"
#include "live/DailyQuestItemController.h"
#include "live/challenges/ChallengesMenuItemController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "mainmenu/MainController.h"
#include "platform/device/Loop.h"
#include "platform/text/Text.h"
#include "shop/ShopMenuController.h"
#include "shop/ShopOfferRow.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"

namespace {

// Goes through the root objects and all below them, but passes over what isn't active.
template <class Type>
void ForEachShown(const std::function<void(Type&)>& act) {
  for (const Ref<SceneObject>& root : RootObjects())
    for (const Ref<Type>& found : root->GetAllBelow<Type>())
      if (found->object->IsActive()) act(*found);
}

std::string PathOf(const Ref<SceneObject>& object) {
  return object->Parent() ? PathOf(object->Parent()) + "/" + object->name : object->name;
}

// "03:12:59" counts on by itself.
std::string WithoutTimes(std::string text) {
  // Digits on both sides of each colon become 0: "Ends in 03:12:59" reads "Ends in 00:00:00",
  // while "Level 12" stays. A step left from index 0 wraps to a huge number, which ends the inner
  // loop.
  for (size_t at = text.find(':'); at != std::string::npos; at = text.find(':', at + 1))
    for (const int step : {-1, 1})
      for (size_t i = at + step; i < text.size() && std::isdigit(text[i]); i += step) text[i] = '0';
  return text;
}

// A menu that slides away isn't kept up to date any more.
bool IsLeaving(const Text& text) {
  const Ref<Menu> menu = text.object->GetInParents<Menu>();
  return menu && !menu->Answers();
}

std::map<Text*, std::string> ShownTexts() {
  std::map<Text*, std::string> texts;
  ForEachShown<Text>([&](Text& text) {
    // Paleness is part of the text, so a label that only fades or lights up counts as a change
    // too.
    if (!IsLeaving(text))
      texts[&text] = WithoutTimes(text.GetText()) + (text.Alpha() < 0.5f ? " (pale)" : "");
  });
  return texts;
}

void ShowAnew() {
  ForEachShown<MainController>([](MainController&) { MainController::OnUpdateVevozo.Raise(); });
  ShopMenuController::OnUpdateCurrencyUI.Raise();
  ForEachShown<ShopOfferRow>([](ShopOfferRow& row) {
    // He counts no gold before the chest that he has sold is closed.
    if (!row.shopMenu->IsUnpacking()) row.Setup();
  });
  ForEachShown<DailyQuestItemController>(
      [](DailyQuestItemController& row) { row.Setup(row.dailyQuestData, row.showPreviewProgress); });
  ForEachShown<ChallengesProgressItemController>(
      [](ChallengesProgressItemController& row) { row.Setup(row.challengeData); });
  ForEachShown<ChallengesMenuItemController>(
      [](ChallengesMenuItemController& row) { row.Setup(row.challengeType, row.challengesMenuController); });
  // During a move or after the end the table may lag behind the numbers on purpose, so the run's
  // own display is left out then.
  const bool isPlaying = GameController::Instance && Game().canPlay && !Game().gameHasEnded;
  if (!isPlaying) return;
  ForEachShown<UIController>([](UIController& run) { run.UpdateUI(); });
  ForEachShown<CardUI>([](CardUI& card) { card.UpdateUI(); });
}

}  // namespace

std::string FindOldTexts() {
  const auto before = ShownTexts();
  Loop::Play(1);
  if (ShownTexts() != before) return "";
  ShowAnew();
  std::string old;
  // Only texts found both times are compared; one that appears or vanishes through the refresh
  // isn't reported.
  for (const auto& [text, now] : ShownTexts())
    if (const auto found = before.find(text); found != before.end() && found->second != now)
      old += PathOf(text->object) + ": " + found->second + "\n   in truth " + now + "\n";
  return old;
}

std::string WithoutTags(std::string text) {
  // Each round cuts from "<" through the next ">": "<b>5</b> gold" becomes "5</b> gold", then "5
  // gold".
  for (size_t at; (at = text.find('<')) != std::string::npos;) text.erase(at, text.find('>', at) - at + 1);
  return text;
}
