#include "platform/motion/Tweens.h"

#include <algorithm>
#include <vector>

#include "platform/motion/Tween.h"

namespace {
std::vector<Held<Tween>> running;  // empty ones: released
bool isAdvancing = false;
}  // namespace

void Tweens::Add(Tween& tween) { running.push_back(&tween); }

void Tweens::Release(Tween& tween) {  // from the end: it has mostly just been started
  for (size_t i = running.size(); i-- > 0;)
    if (running[i].Get() == &tween) {
      running[i] = nullptr;
      return;
    }
}

int Tweens::Count() {
  int count = 0;
  for (const Held<Tween>& tween : running) count += tween.Get() && !tween->IsOver();
  return count;
}

void Tweens::Advance() {
  isAdvancing = true;
  const size_t count = running.size();  // what is started meanwhile moves from the next frame on
  for (size_t i = 0; i < count; ++i)
    if (Tween* tween = running[i].Get()) tween->Advance();
  isAdvancing = false;
  Sweep();
}

void Tweens::Sweep() {
  // What they hold is let go when the list is in order again: that may end or start others.
  std::vector<Held<Tween>> over;
  size_t kept = 0;
  for (Held<Tween>& tween : running) {
    if (!tween.Get()) continue;
    if (tween->IsOver())
      over.push_back(std::move(tween));
    else if (Held<Tween>& place = running[kept++]; &place != &tween)
      place = std::move(tween);
  }
  running.resize(kept);
  for (const Held<Tween>& tween : over) tween->Forget();
}

Clock::Micros Tweens::TimeToNext() {
  Clock::Micros next = INT64_MAX;
  for (const Held<Tween>& tween : running) {
    if (!tween.Get() || tween->IsOver()) continue;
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
    if (running[i].Get() && running[i]->BelongsTo(wanted)) running[i]->Stop();
}

void StopAllTweens() {
  for (size_t i = 0; i < running.size(); ++i)
    if (running[i].Get()) running[i]->Stop();
  if (!isAdvancing) Tweens::Sweep();
}

bool HasTweens(Ref<Kept> target) {
  const Kept* const wanted = target.Get();
  return wanted && std::any_of(running.begin(), running.end(), [wanted](const Held<Tween>& tween) {
           return tween.Get() && tween->BelongsTo(wanted) && !tween->IsOver() && !tween->IsOrphan();
         });
}
