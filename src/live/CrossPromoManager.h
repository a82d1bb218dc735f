#pragma once
#include <functional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Canvas;

// Shows a picture of another game of ours over everything, once for each version of the file on our server
// that speaks of it. It looks there a little after the start; whatever goes wrong, nobody notices.
class CrossPromoManager : public Component {
 public:
  FIELDS(CrossPromoManager)
  struct CrossPromoTarget : Record {
    FIELDS(CrossPromoTarget)
    FIELD(std::string, imageUrl);
    FIELD(std::string, clickUrl);
  };
  struct CrossPromoTargets : Record {
    FIELDS(CrossPromoTargets)
    FIELD(Held<CrossPromoTarget>, android);
    FIELD(Held<CrossPromoTarget>, ios);
    FIELD(Held<CrossPromoTarget>, defaultTarget);
  };
  struct CrossPromoConfig : Record {
    FIELDS(CrossPromoConfig)
    FIELD(bool, enabled) = false;
    FIELD(int, version) = 0;
    FIELD(Held<CrossPromoTargets>, targets);
    FIELD(std::string, minAppVersion);  // "1.10"
    FIELD(std::string, startUtc);
    FIELD(std::string, endUtc);
  };

  FIELD(std::string, configUrl);  // "": that of the settings; when that is empty, too, nothing is ever shown
  FIELD(float, refreshIntervalSeconds = 0, initialDelaySeconds = 2);  // 0: it looks only once
  FIELD(int, timeoutSeconds) = 10;
  FIELD(float, dimAlpha) = 0.75f;
  FIELD(bool, verboseLogs) = false;
  Ref<Canvas> overlayCanvas;

  Co CoBoot();
  Co FetchAndMaybeShow();
  Co MaybeShowFromConfig(Held<CrossPromoConfig> cfg);
  Co DownloadImage(std::string url, std::string savePath, std::function<void(Sprite)> onDone);
  Co ShowInterstitial(Sprite tex, std::string clickUrl);

  static Held<CrossPromoTarget> PickTarget(const CrossPromoConfig& cfg);  // absent: none for this phone
  static std::string GetCachedImagePath(int version, const std::string& imageUrl);
  static Sprite LoadTextureFromDisk(const std::string& path);
  static bool IsWithinTimeWindow(const std::string& startUtc, const std::string& endUtc);
  static bool IsAppVersionAtLeast(const std::string& current, const std::string& min);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void EnsureOverlayCanvas();
  void Verbose(const std::string& line) const;
  bool _isFetching = false, _isShowing = false;
  Routine _bootRoutine;
};
