/*
 * Fetches a small JSON config, decides whether its promotion applies and shows the picture over
 * the game until it is closed. CoBoot runs the chain, in which each step awaits the next:
 * FetchAndMaybeShow, MaybeShowFromConfig, then ShowInterstitial. Two preferences carry state from
 * one look to the next: the config's ETag, which spares a repeated download, and the last version
 * shown, which stops a repeat of the picture. Failures end the chain early with a line in the log
 * at most.
 */
#include "live/CrossPromoManager.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "app/AndroidBackButtonController.h"
#include "online/OnlineSettings.h"
#include "platform/base/DateTime.h"
#include "platform/base/Files.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/device/Web.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Template.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/Player.h"

DESCRIBE(CrossPromoManager)
DESCRIBE(CrossPromoManager::CrossPromoTarget)
DESCRIBE(CrossPromoManager::CrossPromoTargets)
DESCRIBE(CrossPromoManager::CrossPromoConfig)

namespace {

constexpr const char *lastShownVersion = "crosspromo_last_shown_version",
                     *lastConfigEtag = "crosspromo_last_config_etag";

// True as long as it exists, however the routine ends that has it.
struct While {
  bool& flag;
  explicit While(bool& flag) : flag(flag) { flag = true; }
  ~While() { flag = false; }
  While(const While&) = delete;
  While& operator=(const While&) = delete;
};

}  // namespace

// ---------------------------------------------------------------- when it looks

void CrossPromoManager::OnCreated() {
  object->SurviveSceneLoads();
  if (configUrl.empty()) configUrl = OnlineSettings::Get()->promotion;
}

void CrossPromoManager::OnEnabled() {
  if (!IsRunning(_bootRoutine)) _bootRoutine = Start(this, CoBoot());
}

void CrossPromoManager::OnDisabled() {
  Stop(std::exchange(_bootRoutine, nullptr));
  if (overlayCanvas) Destroy(overlayCanvas->object);  // nobody would take the picture away
}

Co CrossPromoManager::CoBoot() {
  // A newcomer gets to know this game first: the others wait for his next start.
  co_await Until([] { return PersistentDataManager::Instance && Player().isInit; });
  // The routine ends here, so a consent given later is seen when OnEnabled next starts it.
  if (!Records().hasGivenPrivacyConsent) co_return;
  if (initialDelaySeconds > 0) co_await Seconds(initialDelaySeconds);
  co_await FetchAndMaybeShow();
  // The pause starts when the last look is over, and that includes the time the picture was open.
  while (refreshIntervalSeconds > 0) {
    co_await Seconds(refreshIntervalSeconds);
    co_await FetchAndMaybeShow();
  }
}

void CrossPromoManager::Verbose(const std::string& line) const {
  if (verboseLogs) Log("CrossPromo: " + line);
}

Co CrossPromoManager::FetchAndMaybeShow() {
  if (_isFetching || _isShowing || configUrl.find_first_not_of(" \t\r\n") == std::string::npos) co_return;
  // Lasts to the end of this routine, and so through the showing it awaits.
  const While isFetching(_isFetching);
  const std::string known = Preferences::Plain().GetString(lastConfigEtag);
  Verbose("fetching config: " + configUrl + " (etag=" + known + ")");
  WebRequest::Fields headers;
  if (!known.empty()) headers.Add({"If-None-Match", known});
  const Held<WebRequest> request = WebRequest::Get(configUrl, headers, float(timeoutSeconds));
  co_await request;

  // The answer to If-None-Match when the tag still fits. It has no body, so it is sorted out
  // before the parsing.
  constexpr int notModified = 304;
  if (request->result != WebRequest::Result::Success) {
    Log("CrossPromo: config fetch failed: " + request->error);
  } else if (request->status == notModified) {
    Verbose("config not modified (304).");
  } else {
    // Kept whatever comes of it: what isn't shown now is looked at again only when it has changed.
    if (const std::string tag = request->Header("ETag"); !tag.empty())
      Preferences::Plain().SetString(lastConfigEtag, tag);
    const Held<CrossPromoConfig> config = FromJson<CrossPromoConfig>(request->body);
    if (config)
      co_await MaybeShowFromConfig(config);
    else if (!request->body.empty())
      Log("CrossPromo: config JSON parse failed");
  }
}

// ---------------------------------------------------------------- whether it is shown

Co CrossPromoManager::MaybeShowFromConfig(Held<CrossPromoConfig> cfg) {
  if (!cfg) co_return;
  if (!cfg->enabled) co_return Verbose("disabled by server.");
  if (cfg->version <= 0) co_return Verbose("invalid version.");
  if (!IsWithinTimeWindow(cfg->startUtc, cfg->endUtc)) co_return Verbose("outside time window.");
  if (!cfg->minAppVersion.empty() && !IsAppVersionAtLeast(Device::AppVersion(), cfg->minAppVersion))
    co_return Verbose("blocked by minAppVersion. current=" + Device::AppVersion() +
                      " min=" + cfg->minAppVersion);
  const int lastShown = Preferences::Plain().GetInt(lastShownVersion);
  // Versions have to rise: after 5 has been shown, 5 and 4 are skipped and 6 passes.
  if (lastShown >= cfg->version) co_return Verbose("already shown. lastShown=" + std::to_string(lastShown));
  const Held<CrossPromoTarget> target = PickTarget(*cfg);
  if (!target) co_return Verbose("no valid platform target in config.");
  if (target->imageUrl.empty()) co_return Verbose("target missing imageUrl.");

  const std::string path = GetCachedImagePath(cfg->version, target->imageUrl);
  Sprite picture = LoadTextureFromDisk(path);
  // The callback writes into a local of this routine, which stays alive because the download is
  // awaited.
  if (!picture)
    co_await DownloadImage(target->imageUrl, path,
                           [&picture](Sprite loaded) { picture = std::move(loaded); });
  if (!picture) co_return Verbose("failed to obtain texture.");
  co_await ShowInterstitial(picture, target->clickUrl);
  // Marked after the picture has been closed, so a showing that was cut short doesn't count.
  Preferences::Plain().SetInt(lastShownVersion, cfg->version);
  Preferences::Plain().Save();
  Verbose("marked shown version=" + std::to_string(cfg->version));
}

// The android entry goes first, and defaultTarget fills in when it is absent or has neither
// address. One address is enough here; the caller checks imageUrl itself.
Held<CrossPromoManager::CrossPromoTarget> CrossPromoManager::PickTarget(const CrossPromoConfig& cfg) {
  if (!cfg.targets) return nullptr;
  for (const Held<CrossPromoTarget>& target : {cfg.targets->android, cfg.targets->defaultTarget})
    if (target && !(target->imageUrl.empty() && target->clickUrl.empty())) return target;
  return nullptr;
}

bool CrossPromoManager::IsWithinTimeWindow(const std::string& startUtc, const std::string& endUtc) {
  const DateTime now = DateTime::UtcNow();
  DateTime start, end;  // a bound that can't be read is none
  // Both bounds belong to the window. Parsing comes first in each half, so a bound that failed to
  // parse is not compared.
  return !(DateTime::ParseUtc(startUtc, start) && now < start) &&
         !(DateTime::ParseUtc(endUtc, end) && now > end);
}

namespace {

// "2.0-beta" is 2, 0, 0.
std::array<int, 3> ParseVersion3(const std::string& version) {
  std::array<int, 3> parts{};
  size_t from = 0;
  for (int& part : parts) {
    // For "1.10" the parts end at 1, 4 and 4, as min turns a failed find into the length; that
    // gives 1, 10, 0.
    const size_t end = std::min(version.find('.', from), version.size());
    // Stops at the first character that doesn't belong to the number and leaves the part at 0 if
    // there is none.
    std::from_chars(version.data() + from, version.data() + end, part);
    from = std::min(end + 1, version.size());
  }
  return parts;
}

}  // namespace

bool CrossPromoManager::IsAppVersionAtLeast(const std::string& current, const std::string& min) {
  // Arrays compare part by part as numbers: 1.10 is above 1.9, which a comparison of text would
  // get wrong.
  return ParseVersion3(current) >= ParseVersion3(min);
}

// ---------------------------------------------------------------- its picture

// The end of the address becomes part of a file's name, so only a plain one counts.
std::string CrossPromoManager::GetCachedImagePath(int version, const std::string& imageUrl) {
  // The query is cut off first, or a point in it would be taken for the ending. With version 7,
  // "promo/ad.webp?w=2.5" gives "crosspromo_cache/crosspromo_v7.webp".
  const std::string path = imageUrl.substr(0, imageUrl.find_first_of("?#"));
  const size_t point = path.rfind('.');
  const std::string ending = point == std::string::npos ? "" : path.substr(point + 1);
  // When the name has no ending, the last point may lie further up, as in "a.b/pic": the slash in
  // "b/pic" fails the test and png is used.
  const bool isPlain = !ending.empty() && ending.size() <= 5 && std::ranges::all_of(ending, [](char c) {
    return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
  });
  return "crosspromo_cache/crosspromo_v" + std::to_string(version) + "." + (isPlain ? ending : "png");
}

// A missing, unreadable or undecodable file gives an empty Sprite, which makes the caller download
// the picture.
Sprite CrossPromoManager::LoadTextureFromDisk(const std::string& path) {
  std::string file;
  return Files::Exists(path) && Files::Read(path, file) ? Sprite::Decode(std::move(file)) : Sprite();
}

// Takes its strings by value so that the routine has its own copies while it waits. onDone is
// called after a failure as well, then with an empty Sprite.
Co CrossPromoManager::DownloadImage(std::string url, std::string savePath,
                                    std::function<void(Sprite)> onDone) {
  Verbose("downloading image: " + url);
  const Held<WebRequest> request = WebRequest::Get(url, {}, float(timeoutSeconds));
  co_await request;
  Sprite picture;
  if (request->result == WebRequest::Result::Success)
    picture = Sprite::Decode(request->body);
  else
    Log("CrossPromo: image download failed: " + request->error);
  if (picture && !picture.SavePng(savePath)) Log("CrossPromo: failed to cache image");
  onDone(picture);
}

// ---------------------------------------------------------------- on the screen

void CrossPromoManager::EnsureOverlayCanvas() {
  if (overlayCanvas) return;
  overlayCanvas = Create<Canvas>("CrossPromoCanvas");
  overlayCanvas->object->SurviveSceneLoads();
}

Co CrossPromoManager::ShowInterstitial(Sprite tex, std::string clickUrl) {
  const While isShowing(_isShowing);
  EnsureOverlayCanvas();
  const Ref<SceneObject> root = Create("CrossPromoRoot", overlayCanvas->object);
  root->FindBelow("Dim")->Get<Image>()->SetAlpha(dimAlpha);
  const Vector2 screen = Screen::Size();
  const Rect safe = Screen::SafeArea();
  // The safe area is measured from the screen's centre, anchors from its corner: a top of 900 on a
  // height of 2000 gives 0.95.
  root->FindBelow("SafeArea")
      ->SetAnchors({safe.Left() / screen.x + 0.5f, safe.Bottom() / screen.y + 0.5f},
                   {safe.Right() / screen.x + 0.5f, safe.Top() / screen.y + 0.5f});

  const Ref<SceneObject> picture = root->FindBelow("PromoImage"), close = root->FindBelow("InvisibleClose");
  const Vector2 size = tex.Size();
  picture->Get<Image>()->SetSprite(tex);
  picture->Get<AspectFitter>()->ratio = size.x / size.y;
  constexpr float closeSide = 160;  // in the picture's pixels
  // A picture of 800 by 1600 gets a corner from 0.8 and 0.9 up to 1. Without min, one narrower
  // than 160 would push the anchor below 0.
  close->SetAnchors({1 - std::min(1.0f, closeSide / size.x), 1 - std::min(1.0f, closeSide / size.y)}, {1, 1});

  // Shared by the handlers and the wait below, so a handler can still use it should this routine
  // be stopped.
  const auto isOpen = std::make_shared<bool>(true);
  for (const Ref<Button>& button : {close->Get<Button>(), root->FindBelow("close")->Get<Button>()})
    button->onClick.Join(button, [isOpen] { *isOpen = false; });
  AndroidBackButtonController::Add(root, root->FindBelow("close")->Get<Button>());
  picture->Get<Button>()->onClick.Join(picture, [isOpen, clickUrl] {
    // The exchange lets one tap through, so a second one, or one after closing, opens nothing.
    if (std::exchange(*isOpen, false) && !clickUrl.empty()) Device::OpenAddress(clickUrl);
  });
  picture->SetLocalScale(0);
  TweenScale(picture, 1, 0.6f)->SetEase(Ease::OutBack);
  co_await Until([isOpen] { return !*isOpen; });
  Destroy(root);
}
