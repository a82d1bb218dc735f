/*
 * Keeps a list of the live overlays: the first raises the load manager's overlay and the last to
 * go takes it down. The cross is offered while every one of them allows it. Leave marks them all,
 * and CoWaitWithCross ends on that mark.
 */
#include "app/WaitOverlay.h"

#include "app/LoadManager.h"
#include "platform/device/Services.h"

namespace {

constexpr int overlayLayer = 350;

}  // namespace

WaitOverlay::WaitOverlay(bool hasCross) : hasCross(hasCross) {
  all.Add(this);
  if (!LoadManager::Instance) return;
  if (all.Count() == 1)
    Start(LoadManager::Instance, LoadManager::Instance->CoDisplayLoadOverlayWithoutLoad(overlayLayer));
  LoadManager::Instance->OfferCross(HasCross());
}

WaitOverlay::~WaitOverlay() {
  all.Remove(this);
  if (!LoadManager::Instance) return;
  LoadManager::Instance->OfferCross(HasCross());
  if (all.IsEmpty() && LoadManager::Instance->IsWaiting())
    Start(LoadManager::Instance, LoadManager::Instance->CoHideLoadOverlay(overlayLayer, true));
}

bool WaitOverlay::IsUp() { return !all.IsEmpty(); }

bool WaitOverlay::HasCross() {
  // An empty list would pass All, hence IsUp.
  return IsUp() && all.All([](const WaitOverlay* one) { return one->hasCross; });
}

bool WaitOverlay::Leave() {
  if (!HasCross()) return false;
  for (WaitOverlay* one : all) one->isLeft = true;
  return true;
}

Co WaitOverlay::CoWaitWithCross(std::function<bool()> isOver) {
  // A wait that is already over shows no overlay.
  if (isOver()) co_return;
  WaitOverlay overlay(true);
  co_await Until([&] { return overlay.isLeft || isOver(); });
}

Co WaitOverlay::CoWaitWithCross(Co step) {
  const struct Started {
    Routine routine;
    ~Started() { Stop(routine); }  // also when the caller ends first
  } started{Start(LastingOwner(), std::move(step))};
  co_await CoWaitWithCross([&] { return !IsRunning(started.routine); });
}
