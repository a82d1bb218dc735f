/*
 * Runs coroutines as routines: a `Run` owns the outermost one, and `innermost` points to the frame
 * to resume next. `Start` runs a routine up to its first wait; `Resume` then files it by what it
 * waits for: a time, the frame, the frame's end or a `Pending`. `RunFrame` and `RunFrameEnd` pick
 * up those due, while `Pending::End` puts waiters into `ready`. Routines are destroyed only in
 * `Finish`, and never while a step of theirs is on the stack; until then `isStopping` merely marks
 * them.
 */
#include "platform/objects/Routine.h"

#include <algorithm>
#include <deque>
#include <string>
#include <vector>

#include "platform/base/Log.h"
#include "platform/objects/Component.h"
#include "platform/objects/Scheduler.h"

namespace {

struct TimedWait {
  Clock::Micros due;
  int64_t order;  // of equal ones the older goes first
  Routine run;
  // Turned round, because the standard heap keeps its greatest element in front.
  friend bool operator<(const TimedWait& a, const TimedWait& b) {  // the heap's top is the next one due
    return a.due != b.due ? a.due > b.due : a.order > b.order;
  }
};

std::vector<TimedWait> timedWaits;  // a heap
std::vector<Routine> frameWaits;    // for the next frame, or with a condition to be looked at in it
std::vector<Routine> frameEndWaits;
std::deque<Routine> ready;  // what they waited for has ended
int64_t waitOrder = 0;

// Coroutine frames come and go by the thousand and in few sizes. Under the sanitizers each gets memory of
// its own, so that they see a use after the end.
#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FRAMES_FROM_HEAP
#endif
#endif
#ifndef FRAMES_FROM_HEAP
// One list for each multiple of 64 bytes: a frame of 100 bytes uses list 2 and gets 128, so any
// other frame of that list fits into it later.
constexpr size_t step = 64, largest = 4096;
struct FreeFrame {
  FreeFrame* next;
};
FreeFrame* freeFrames[largest / step + 1];
#endif

}  // namespace

void* Co::promise_type::operator new(size_t size) {
#ifndef FRAMES_FROM_HEAP
  if (size <= largest) {
    FreeFrame*& free = freeFrames[(size + step - 1) / step];
    if (FreeFrame* frame = free) {
      free = frame->next;
      return frame;
    }
    return ::operator new((size + step - 1) / step * step);
  }
#endif
  return ::operator new(size);
}

void Co::promise_type::operator delete(void* memory, size_t size) {
#ifndef FRAMES_FROM_HEAP
  if (size <= largest) {
    FreeFrame*& free = freeFrames[(size + step - 1) / step];
    // The link is written into the dead frame's own memory. The size must lead to the same list as
    // in `operator new`.
    free = new (memory) FreeFrame{free};
    return;
  }
#endif
  ::operator delete(memory, size);
}

// ---------------------------------------------------------------- what the compiler calls

Co::promise_type::promise_type(const Kept* object) { self = Held<Kept>(const_cast<Kept*>(object)); }

Co Co::promise_type::get_return_object(std::source_location where) {
  name = where.function_name();
  handle = std::coroutine_handle<promise_type>::from_promise(*this);
  return Co(this);
}

// Doesn't resume the caller here but makes it the innermost, and the loop in `Resume` goes on with
// it. Without a caller this becomes null, which means the routine is over.
void Co::promise_type::AtEnd::await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
  RoutineFrame& frame = ended.promise();
  frame.run->innermost = frame.caller;
}

// The error ends this coroutine alone; its caller goes on behind the `co_await`.
void Co::promise_type::unhandled_exception() { LogCurrentError(name); }

// Puts the new step on top of its caller. `holder` is the `Co` that owns the step's frame, through
// which `Finish` can destroy it.
void RoutineStep::await_suspend(std::coroutine_handle<Co::promise_type> caller) noexcept {
  RoutineFrame& above = caller.promise();
  routine.frame->run = above.run;
  routine.frame->caller = &above;
  routine.frame->holder = &routine;
  above.run->innermost = routine.frame;
}

void Wait::await_suspend(std::coroutine_handle<>) noexcept { run->wait = *this; }

void Wait::await_resume() const {
  // Thrown here, inside the routine, so that its own try block can catch what the condition threw.
  if (run->conditionError) std::rethrow_exception(std::exchange(run->conditionError, nullptr));
}

Wait Seconds(float seconds) {
  // At least one microsecond, so that a tiny positive time doesn't become none at all.
  return seconds > 0 ? Wait{Wait::For::Time, std::max<Clock::Micros>(1, Clock::ToMicros(seconds))}
                     : NextFrame();
}

Until::Until(std::function<bool()> condition) : condition(std::move(condition)) {}
Until::Until(Until&&) noexcept = default;
Until::~Until() = default;

Wait Co::promise_type::await_transform(Until&& until) {
  // A condition that already holds costs no frame.
  if (until.condition()) return {Wait::For::Nothing, 0, run};
  run->condition = std::move(until.condition);
  return {Wait::For::Condition, 0, run};
}

Wait Co::promise_type::WaitFor(Held<Pending> pending) {
  if (!pending.Get() || pending->IsOver()) return {Wait::For::Nothing, 0, run};
  run->awaited = std::move(pending);
  return {Wait::For::Pending, 0, run};
}

Wait Co::promise_type::await_transform(const Routine& routine) {
  // A refused routine is over already. Waiting a frame all the same keeps a loop that starts it
  // again and again from hanging the game.
  if (routine.Get() && routine->wasRefused) return {Wait::For::Frame, 0, run};
  return WaitFor(routine);
}

// ---------------------------------------------------------------- things that end

struct Pending::Waiters {
  std::vector<Routine> runs;
};

Pending::~Pending() { delete waiters; }

// Waiters are only queued, not resumed, so this may be called from deep inside other code. A
// second call does nothing.
void Pending::End() {
  if (isOver) return;
  isOver = true;
  if (!waiters) return;
  for (Routine& run : waiters->runs)
    if (!run->IsOver()) ready.push_back(std::move(run));
  delete std::exchange(waiters, nullptr);
}

// ---------------------------------------------------------------- starting and stopping

Routine Start(Ref<Component> owner, Co routine) {
  Routine run(new Run(std::move(routine)));
  if (!owner || !owner->object || !owner->object->IsActive()) {
    LogError(std::string(run->innermost->name) + ": started on something that is off or gone");
    run->wasRefused = true;
    Scheduler::Finish(run);
    return run;
  }
  for (RoutineFrame* frame = run->innermost; frame; frame = frame->caller) frame->run = run.Get();
  run->owner = owner.Get();
  // Tidying is put off so that its cost spreads over many starts. From an empty list it first
  // happens at the 47th: 47 is more than 2 * 46 / 3 + 16 = 46.
  if (++owner->routinesSinceTidying > 2 * owner->routines.Count() / 3 + 16) {
    owner->routines.RemoveAll([](const Routine& old) { return old->IsOver(); });
    owner->routinesSinceTidying = 0;
  }
  // Listed before its first step runs, so that `StopAllOf` finds it even if called from that step.
  owner->routines.Add(run);
  Scheduler::Resume(run);
  return run;
}

void Stop(const Routine& routine) {
  if (!IsRunning(routine)) return;
  routine->isStopping = true;
  // A routine on the stack can't be destroyed under its own feet; the mark makes `Resume` or
  // `RunFrame` finish it afterwards.
  if (!routine->isOnStack) Scheduler::Finish(Routine(routine));  // a copy: the caller's handle may go with it
}

bool IsRunning(const Routine& routine) { return routine.Get() && !routine->IsOver(); }

Co CoTogether(Ref<Component> owner, List<Co> routines) {
  List<Routine> started;
  for (Co& routine : routines) started.Add(Start(owner, std::move(routine)));
  // Waiting in turn takes no longer than the longest: with 1 s and 3 s it goes on after 3 s.
  for (const Routine& routine : started) co_await routine;
}

Co CoWaitForAll(List<Routine> routines) {
  for (const Routine& routine : routines) co_await routine;
}

// ---------------------------------------------------------------- the scheduler

void Scheduler::Finish(const Routine& run) {  // never with a step of it on the stack
  if (run->IsOver()) return;
  RoutineFrame* step = std::exchange(run->innermost, nullptr);
  run->owner = nullptr;
  // Over before its frames die, so that a destructor in them which stops this routine finds
  // nothing to do.
  run->End();
  run->wait = {};
  run->condition = nullptr;
  run->awaited = nullptr;
  while (step && step->caller) {  // from the innermost outwards: no deep chain needs a deep stack
    // The holder lies in the caller's frame, so the inner one must go first. `step` has moved on
    // before `dead` destroys the frame it came from.
    const Co dead = std::move(*std::exchange(step, step->caller)->holder);
  }
  const Co dead = std::move(run->body);
}

void Scheduler::Resume(const Routine& run) {
  run->isOnStack = true;
  do {
    run->wait.what = Wait::For::Nothing;
    // Returns when a step is called, ends or waits. In the first two cases `what` is still
    // `Nothing` and the loop goes on with the new innermost.
    run->innermost->handle.resume();
  } while (run->innermost && run->wait.what == Wait::For::Nothing);
  run->isOnStack = false;
  if (!run->innermost || run->isStopping) return Finish(run);
  switch (run->wait.what) {
    case Wait::For::Pending:
      if (run->awaited->IsOver()) {  // it ended while this routine was on its way here
        ready.push_back(run);
        break;
      }
      if (!run->awaited->waiters) run->awaited->waiters = new Pending::Waiters;
      run->awaited->waiters->runs.push_back(run);
      break;
    case Wait::For::Time:
      timedWaits.push_back({Clock::Now() + run->wait.length, ++waitOrder, run});
      std::push_heap(timedWaits.begin(), timedWaits.end());
      break;
    case Wait::For::FrameEnd:
      frameEndWaits.push_back(run);
      break;
    default:
      // Notes the frame, so that `RunFrame` doesn't resume it in the same one. Conditions come
      // here too.
      run->since = Clock::Frame();
      frameWaits.push_back(run);
  }
}

void Scheduler::RunReady() {
  while (!ready.empty()) {
    // Taken out first, as resuming may add to `ready`.
    const Routine run = std::move(ready.front());
    ready.pop_front();
    if (!run->IsOver()) Resume(run);
  }
}

bool Scheduler::ConditionHolds(const Routine& run) {
  // Counts as on the stack, so that a `Stop` from within the condition only marks it. If the
  // condition throws, `holds` stays true and the routine is resumed to receive the error.
  run->isOnStack = true;
  bool holds = true;
  try {
    holds = run->condition();
  } catch (...) {
    run->conditionError = std::current_exception();  // thrown on inside the routine
  }
  run->isOnStack = false;
  return holds;
}

void Scheduler::RunFrame() {
  RunReady();
  // Taken before the timed ones run, so that what those begin to wait for lands in the new list.
  const std::vector<Routine> waits = std::exchange(frameWaits, {});  // new ones are for the next frame
  while (!timedWaits.empty() && timedWaits.front().due <= Clock::Now()) {
    std::pop_heap(timedWaits.begin(), timedWaits.end());
    // Moved out and popped before it runs, since it may push a new wait onto the heap.
    const Routine run = std::move(timedWaits.back().run);
    timedWaits.pop_back();
    if (!run->IsOver()) Resume(run);
    RunReady();
  }
  for (const Routine& run : waits) {
    if (run->IsOver()) continue;
    if (run->since == Clock::Frame()) {
      frameWaits.push_back(run);
      continue;
    }
    // An unfulfilled condition goes back into the list, unless looking at it has stopped the
    // routine.
    if (run->wait.what == Wait::For::Condition && !ConditionHolds(run)) {
      if (run->isStopping)
        Finish(run);
      else
        frameWaits.push_back(run);
    } else if (run->isStopping) {
      Finish(run);
    } else {
      Resume(run);
    }
    RunReady();
  }
}

void Scheduler::RunFrameEnd() {
  for (const Routine& run : std::exchange(frameEndWaits, {}))
    if (!run->IsOver()) Resume(run);
  RunReady();
}

void Scheduler::StopAllOf(Component& owner) {
  if (owner.routines.IsEmpty()) return;
  // Emptied first, so that the loop doesn't walk a list which stopping or starting routines could
  // change.
  const List<Routine> all = std::exchange(owner.routines, {});
  for (const Routine& run : all) Stop(run);
}

void Scheduler::StopEverything() {
  for (const TimedWait& wait : std::exchange(timedWaits, {})) Stop(wait.run);
  for (const Routine& run : std::exchange(frameWaits, {})) Stop(run);
  for (const Routine& run : std::exchange(frameEndWaits, {})) Stop(run);
  // Comes last, because finishing the others moves those who waited for them into `ready`.
  for (const Routine& run : std::exchange(ready, {})) Stop(run);
}

int Scheduler::WaitingCount() { return int(timedWaits.size() + frameWaits.size() + frameEndWaits.size()); }

Clock::Micros Scheduler::TimeToNext() {
  if (!frameWaits.empty() || !frameEndWaits.empty() || !ready.empty()) return 0;
  // Finished routines stay in the heap until they reach the top; dropped here, they don't wake the
  // loop for nothing.
  while (!timedWaits.empty() && timedWaits.front().run->IsOver()) {
    std::pop_heap(timedWaits.begin(), timedWaits.end());
    timedWaits.pop_back();
  }
  return timedWaits.empty() ? INT64_MAX : std::max<Clock::Micros>(0, timedWaits.front().due - Clock::Now());
}
