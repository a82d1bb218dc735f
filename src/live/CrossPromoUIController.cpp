/*
 * Builds the panel with the list of games and moves it in and out. Display sets the place, the
 * layer and the buttons, then starts the loading and the slide, which run side by side. Close
 * slides the panel out, frees the buttons that Display locked and destroys it, so a panel serves
 * for one opening.
 */
#include "live/CrossPromoUIController.h"

#include "app/AndroidBackButtonController.h"
#include "app/UIUtility.h"
#include "live/CrossPromoGameData.h"
#include "live/CrossPromoGameListItemController.h"
#include "online/GameServer.h"
#include "online/OnlineSettings.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "widgets/QuietTavern.h"
#include "widgets/SortingLayerExposed.h"

DESCRIBE(CrossPromoUIController)
DESCRIBE(CrossPromoGameData)
DESCRIBE(CrossPromoGameInfo)

namespace {

constexpr Vector3 aboveScreen{0, 3000, 0};

}  // namespace

void CrossPromoUIController::Display() {
  object->name = "CrossPromoUI";
  object->SetParent(FindByTag("UICanvas"), false);
  object->SetLocalScale(1);
  topAnchor->SetLocalPosition(aboveScreen);
  constexpr int layer = 300;
  // Ends as sorting order 310, as MoveToLayer adds 10.
  MoveToLayer(layer);
  closeButton->onClick.Join(this, [this] { Close(); });
  AndroidBackButtonController::Add(object, closeButton);
  newsletterButton->onClick.Join(this, [this] { Newsletter(); });
  discordButton->onClick.Join(this, [this] { Discord(); });
  newsletterButton->object->SetActive(!OnlineSettings::Get()->newsletter.empty());
  discordButton->object->SetActive(!OnlineSettings::Get()->chat.empty());
  Start(this, CoLoadGames());
  // CoClose undoes this with the same name; were the two to differ, the buttons would stay locked.
  UIUtility::ToggleButtons(false, "button");
  TweenLocalPosition(topAnchor, {}, 1)->SetEase(Ease::InOutSine);
}

void CrossPromoUIController::Close() {
  // Closing takes a while, so a second tap or the back button must not start it again.
  if (!std::exchange(isClosing, true)) Start(this, CoClose());
}

Co CrossPromoUIController::CoClose() {
  constexpr float seconds = 0.5f;
  Log("Close");
  StopTweens(topAnchor);  // it may still be coming in
  TweenLocalPosition(topAnchor, aboveScreen, seconds)->SetEase(Ease::InSine);
  co_await Seconds(seconds);
  // Waits for the slide, so the buttons below stay locked while the panel is in sight.
  UIUtility::ToggleButtons(true, "button");
  Destroy(object);
}

Co CrossPromoUIController::CoLoadGames() {
  statusText->SetText(Localization::Get("error.loading"));
  quiet->Wait();
  const Held<WebRequest> request = GameServer::Get("/CrossPromo/CrossPromoGameDataJson.txt");
  co_await request;
  Log("games: " + GameServer::Describe(*request));
  if (request->result == WebRequest::Result::Success)
    crossPromoGameInfo = FromJson<CrossPromoGameInfo>(request->body);
  // A failed request or an unreadable body becomes an empty list, so the code below needs no check
  // and shows the text for no games.
  if (!crossPromoGameInfo) crossPromoGameInfo = New<CrossPromoGameInfo>();
  auto& games = crossPromoGameInfo->crossPromoGameData;
  // Setup reads its game at once, so absent entries must go first; after that an empty list also
  // means no rows.
  games.RemoveAll([](const Held<CrossPromoGameData>& game) { return !game; });
  constexpr int mostRows = 100;
  for (int i = 0; i < games.Count() && i < mostRows; ++i)
    Create<CrossPromoGameListItemController>(crossPromoGameListItem, scrollUI->content)->Setup(games[i]);
  statusText->SetText(games.IsEmpty() ? Localization::Get("crosspromo.empty") : "");
  quiet->Show(games.IsEmpty());
}

void CrossPromoUIController::Newsletter() { Device::OpenAddress(OnlineSettings::Get()->newsletter); }
void CrossPromoUIController::Discord() { Device::OpenAddress(OnlineSettings::Get()->chat); }

// ---------------------------------------------------------------- its place

void CrossPromoUIController::MoveToLayer(int layer) { canvas->SetSortingOrder(layer + 10); }

void CrossPromoUIController::MoveTextToLayer(const Ref<SceneObject>& text, int layer) {
  text->GetOrAdd<SortingLayerExposed>()->UpdateOrder(layer);
}

void CrossPromoUIController::AdjustHeight() {
  constexpr float usualHeight = 1920;
  // A height of 2340 adds 420, while 1920 or less changes nothing. It adds to the present size, so
  // a second call would add again.
  const float more = Screen::Size().y - usualHeight;
  const Ref<SceneObject> list = scrollUI->object;
  if (more > 0) list->SetSizeDelta({list->SizeDelta().x, list->SizeDelta().y + more});
}
