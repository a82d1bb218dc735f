/*
 * Lays tweens and calls on one time line and plays it as a single custom tween. Building it moves
 * two marks: where the last part starts and where the whole ends. `Play` hands the parts to a
 * shared `Playing`, whose `MoveTo` compares the last moment with the new one and shows the parts
 * touched in between, in reverse order when time runs backwards.
 */
#include <memory>

#include "platform/base/Log.h"
#include "platform/motion/Tween.h"
#include "platform/motion/Tweens.h"

TweenSequence& TweenSequence::Append(Held<Tween> tween) {
  lastStart = end;
  return Join(std::move(tween));
}

TweenSequence& TweenSequence::Join(Held<Tween> tween) {
  // Out of the running list, or it would be moved both by the frame and by the sequence.
  Tweens::Release(*tween);
  // A shorter companion doesn't pull the end back: 0.3 s joined by 0.5 s with a delay of 0.1 s
  // ends after 0.6 s.
  end = std::max(end, lastStart + tween->delay + tween->Whole());
  parts.Add({std::move(tween), nullptr, lastStart});
  return *this;
}

TweenSequence& TweenSequence::Wait(float seconds) {
  end += Clock::ToMicros(seconds);
  lastStart = end;
  return *this;
}

TweenSequence& TweenSequence::Call(std::function<void()> call) {
  lastStart = end;
  parts.Add({nullptr, std::move(call), end});
  return *this;
}

// Where a sequence stands. It can run backwards too, then without its calls.
struct TweenSequence::Playing {
  List<Part> parts;
  Clock::Micros now = -1;  // at 0 the first calls are still to come

  explicit Playing(List<Part> parts) : parts(std::move(parts)) {}
  ~Playing() {
    for (const Part& part : parts) {
      if (!part.tween.Get()) continue;
      part.tween->Stop();  // who waits for a part of it goes on
      part.tween->Forget();
    }
  }

  void MoveTo(Clock::Micros to) {
    // Back at 0 it stands at -1 again, so that calls at 0 are made anew on the next pass.
    const Clock::Micros last = std::exchange(now, to > 0 ? to : -1);
    if (to >= last)
      for (const Part& part : parts) Forwards(part, last, to);
    else
      for (int i = parts.Count() - 1; i >= 0; --i) Backwards(parts[i], last, to);
  }
  static void Forwards(const Part& part, Clock::Micros last, Clock::Micros to) {
    if (part.at > to) return;
    if (part.tween.Get()) {
      const Clock::Micros begin = part.at + part.tween->delay;
      // A part that ended since the last step is still shown once, past its end, which ends it;
      // after that `last` keeps it out.
      if (to >= begin && last < begin + part.tween->Whole()) part.tween->ShowAt(to - begin);
    } else if (last < part.at) {
      CallGuarded("tween", {}, part.call);
    }
  }
  static void Backwards(const Part& part, Clock::Micros last, Clock::Micros to) {
    if (!part.tween.Get()) return;
    const Clock::Micros begin = part.at + part.tween->delay;
    // Held at 0, so that a part left behind on the way back stands at its start.
    if (last > begin && to < begin + part.tween->Whole())
      part.tween->ShowAt(std::max<Clock::Micros>(0, to - begin));
  }
};

Held<Tween> TweenSequence::Play(Ref<Kept> target) {
  // Calls and the ends of parts with an `onDone` become stops, so that a long skip doesn't pass
  // over them.
  std::vector<Clock::Micros> stops;
  for (const Part& part : parts)
    if (part.call)
      stops.push_back(part.at);
    else if (part.tween->onDone)
      stops.push_back(part.at + part.tween->delay + part.tween->Whole());
  // Shared, because a std::function may be copied and the copies must agree on `now`. The sequence
  // itself is left empty.
  const auto playing = std::make_shared<Playing>(std::exchange(parts, {}));
  const Clock::Micros length = std::exchange(end, 0);
  lastStart = 0;
  const Held<Tween> whole = Tween::Custom(std::move(target), 0, [playing, length]() -> Tween::Step {
    return [playing, length](float part) {
      // Back to whole microseconds, rounded to the nearest.
      playing->MoveTo(Clock::Micros(double(Clamp01(part)) * double(length) + 0.5));
    };
  });
  whole->length = length;
  whole->stops = std::move(stops);
  return whole->SetEase(Ease::Linear);
}
