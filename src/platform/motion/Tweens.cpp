#include "platform/motion/Tweens.h"

#include <vector>

#include "platform/motion/Tween.h"

namespace {
struct Running {
  const Kept* madeFor;  // what StopTweens names; only compared
  Held<Tween> tween;    // empty: released
};
std::vector<Running> running;
bool isAdvancing = false;

Running* Find(const Tween& tween) {  // from the end: it has mostly just been started
  for (size_t i = running.size(); i-- > 0;)
    if (running[i].tween.Get() == &tween) return &running[i];
  return nullptr;
}
}  // namespace

void Tweens::Add(Tween& tween) { running.push_back({tween.target.Get(), &tween}); }

void Tweens::Release(Tween& tween) {
  if (Running* found = Find(tween)) found->tween = nullptr;
}

void Tweens::OwnerChanged(Tween& tween) {
  if (Running* found = Find(tween)) found->madeFor = tween.owner.Get();
}

int Tweens::Count() {
  int count = 0;
  for (const Running& one : running) count += one.tween.Get() && !one.tween->IsOver();
  return count;
}

void Tweens::Advance() {
  isAdvancing = true;
  const size_t count = running.size();  // what is started meanwhile moves from the next frame on
  for (size_t i = 0; i < count; ++i)
    if (Tween* tween = running[i].tween.Get()) tween->Advance();
  isAdvancing = false;
  Sweep();
}

void Tweens::Sweep() {
  // What they hold is let go when the list is in order again: that may end or start others.
  std::vector<Held<Tween>> over;
  size_t kept = 0;
  for (Running& one : running) {
    if (!one.tween.Get()) continue;
    if (one.tween->IsOver())
      over.push_back(std::move(one.tween));
    else if (Running& place = running[kept++]; &place != &one)
      place = std::move(one);
  }
  running.resize(kept);
  for (const Held<Tween>& tween : over) tween->Forget();
}

Clock::Micros Tweens::TimeToNext() {
  Clock::Micros next = INT64_MAX;
  for (const Running& one : running) {
    const Tween* const tween = one.tween.Get();
    if (!tween || tween->IsOver()) continue;
    if (tween->IsOrphan()) return 0;
    const Clock::Micros now = Clock::Now() - tween->start - tween->delay;
    Clock::Micros due = now < 0 ? 0 : tween->Whole();
    for (const Clock::Micros stop : tween->stops)
      if (stop > now && stop < due) due = stop;
    next = std::min(next, std::max<Clock::Micros>(0, due - now));
  }
  return next > INT64_MAX / 8 ? INT64_MAX : next;  // those that loop for ever end never
}

void StopTweens(Ref<Kept> target) {
  const Kept* const wanted = target.Get();
  if (!wanted) return;
  for (size_t i = 0; i < running.size(); ++i)
    if (running[i].madeFor == wanted && running[i].tween.Get()) running[i].tween->Stop();
}

void StopAllTweens() {
  for (size_t i = 0; i < running.size(); ++i)
    if (running[i].tween.Get()) running[i].tween->Stop();
  if (!isAdvancing) Tweens::Sweep();
}

bool HasTweens(Ref<Kept> target) {
  const Kept* const wanted = target.Get();
  for (const Running& one : running)
    if (wanted && one.madeFor == wanted && one.tween.Get() && !one.tween->IsOver() && !one.tween->IsOrphan())
      return true;
  return false;
}
