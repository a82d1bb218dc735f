#include "app/WaitOverlay.h"

#include "app/LoadManager.h"

namespace {

constexpr int overlayLayer = 350;

}  // namespace

WaitOverlay::WaitOverlay() {
  if (++count == 1 && LoadManager::Instance)
    Start(LoadManager::Instance, LoadManager::Instance->CoDisplayLoadOverlayWithoutLoad(overlayLayer));
}

WaitOverlay::~WaitOverlay() {
  if (--count == 0 && LoadManager::Instance && LoadManager::Instance->IsWaiting())
    Start(LoadManager::Instance, LoadManager::Instance->CoHideLoadOverlay(overlayLayer, true));
}

bool WaitOverlay::IsUp() { return count > 0; }
