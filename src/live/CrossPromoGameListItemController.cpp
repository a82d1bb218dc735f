/*
 * Fills one row with its game's texts at once, while a routine that waits its turn among the rows
 * fetches the icon. The turns are kept by a count that the rows share. A tap leads to the Android
 * address, if there is one.
 */
#include "live/CrossPromoGameListItemController.h"

#include "live/CrossPromoGameData.h"
#include "online/GameServer.h"
#include "platform/base/Log.h"
#include "platform/device/Device.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

DESCRIBE(CrossPromoGameListItemController)

namespace {

struct Download {
  static inline int count = 0;  // of all rows, under way
  Download() { ++count; }
  ~Download() { --count; }
};

}  // namespace

void CrossPromoGameListItemController::Setup(Held<CrossPromoGameData> gD) {
  gameData = std::move(gD);
  Get<Button>()->onClick.Join(this, [this] { OpenGame(); });
  gameNameText->SetText(gameData->gameName);
  gameDescText->SetText(gameData->gameDesc);
  Start(this, CoLoadIcon());
}

Co CrossPromoGameListItemController::CoLoadIcon() {
  constexpr int mostAtOnce = 4;  // each holds a file handle, and the save needs one, too
  co_await Until([] { return Download::count < mostAtOnce; });
  // Made after the wait, since rows counted while waiting could block one another for good. Its
  // destructor frees the place on the early co_return too.
  const Download download;
  const Held<WebRequest> request = WebRequest::Get(gameData->gameIconURL, GameServer::Headers());
  co_await request;
  const Sprite icon =
      request->result == WebRequest::Result::Success ? Sprite::Decode(request->body) : Sprite();
  // Empty after a failed request as well as for a body that is no picture.
  if (!icon) {
    Log("no icon for " + gameData->gameName + ": " + GameServer::Describe(*request));
    co_return;
  }
  gameIcon->SetSprite(icon);
  gameIcon->SetAlpha(1);
}

void CrossPromoGameListItemController::OpenGame() {
  Log("Open game " + gameData->storeURLAndroid);
  if (!gameData->storeURLAndroid.empty()) Device::OpenAddress(gameData->storeURLAndroid);
}
