#pragma once
#include <coroutine>
#include <exception>
#include <functional>
#include <source_location>
#include <string_view>
#include <type_traits>

#include "platform/base/Clock.h"
#include "platform/base/List.h"
#include "platform/base/Pending.h"
#include "platform/base/Ref.h"

// Routines: functions that wait. Their names begin with `Co`.
//
//   Co BoardController::CoDeal(Ref<Card> card) {
//     co_await Seconds(0.2f);                     // waits for time
//     co_await card->cardUI->CoFlip(false);       // a step: lives and dies with this routine
//     co_await Start(card, card->CoActivate());   // a routine of its own, owned by the card
//     Start(this, CoTidyUp());                    // runs alongside; nobody waits
//   }
//
// Calling a `Co...` function only makes the routine. `Start` runs it at once, up to its first real wait.
// A routine ends when its owner's object is destroyed or switched off. An error ends the step that threw
// it, is logged with its name, and whoever waits goes on.
//
// Take arguments by value, objects as `Ref`, records as `Held`; the compiler refuses the rest. A lambda
// with captures can't be a routine: make it a function with parameters.

class Co;
class Component;
class Run;

// What the scheduler knows of a coroutine frame.
struct RoutineFrame {
  std::coroutine_handle<> handle;
  Run* run = nullptr;
  RoutineFrame* caller = nullptr;
  Co* holder = nullptr;  // of a step: what frees it, in its caller's frame
  Held<Kept> self;       // a member routine keeps its object's memory
  const char* name = "";
};

// A routine that was made but not started. Dropping it frees it.
class [[nodiscard]] Co {
 public:
  struct promise_type;
  Co(Co&& other) noexcept : frame(std::exchange(other.frame, nullptr)) {}
  Co& operator=(Co&& other) noexcept {
    std::swap(frame, other.frame);
    return *this;
  }
  ~Co() {
    if (frame) frame->handle.destroy();
  }

 private:
  friend class Run;
  friend class Scheduler;
  friend struct RoutineStep;
  explicit Co(RoutineFrame* frame) : frame(frame) {}
  RoutineFrame* frame;
};

// The handle of a started routine. An empty one counts as over.
using Routine = Held<Run>;

Routine Start(Ref<Component> owner, Co routine);
void Stop(const Routine& routine);  // ends it and its steps, not what it started; harmless when it is over
bool IsRunning(const Routine& routine);

// Starts all of them on one owner, then waits for each in order.
Co CoTogether(Ref<Component> owner, List<Co> routines);
template <std::same_as<Co>... C>
Co CoTogether(Ref<Component> owner, Co first, C... others) {
  List<Co> all;
  all.Add(std::move(first));
  (all.Add(std::move(others)), ...);
  return CoTogether(std::move(owner), std::move(all));
}
Co CoWaitForAll(List<Routine> routines);

// What `co_await` takes besides steps and pending things.
struct Wait {
  enum class For : uint8_t { Nothing, Frame, Time, Condition, Pending, FrameEnd };
  For what = For::Nothing;
  Clock::Micros length = 0;
  Run* run = nullptr;

  bool await_ready() const noexcept { return what == For::Nothing; }
  void await_suspend(std::coroutine_handle<>) noexcept;
  void await_resume() const;
};
inline Wait NextFrame() { return {Wait::For::Frame}; }
inline Wait FrameEnd() { return {Wait::For::FrameEnd}; }  // after drawing, also when nothing was drawn
Wait Seconds(float seconds);                              // 0 or less is one frame

// Waits until the condition holds: looked at at once, then every frame.
struct Until {
  std::function<bool()> condition;
  explicit Until(std::function<bool()> condition);
  Until(Until&&) noexcept;
  ~Until();
};

struct RoutineStep {
  Co routine;
  bool await_ready() const noexcept { return !routine.frame; }
  void await_suspend(std::coroutine_handle<Co::promise_type> caller) noexcept;
  void await_resume() const noexcept {}
};

struct Co::promise_type : RoutineFrame {
  promise_type() = default;
  template <class S, class... A>
    requires std::is_base_of_v<Kept, std::remove_cvref_t<S>>
  promise_type(S&& self, A&&...) : promise_type(static_cast<const Kept*>(&self)) {}
  explicit promise_type(const Kept* self);
  static void* operator new(size_t size);
  static void operator delete(void* memory, size_t size);

  Co get_return_object(std::source_location where = std::source_location::current());
  std::suspend_always initial_suspend() { return {}; }
  struct AtEnd {
    bool await_ready() noexcept { return false; }
    void await_suspend(std::coroutine_handle<promise_type> ended) noexcept;
    void await_resume() noexcept {}
  };
  AtEnd final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception();

  RoutineStep await_transform(Co&& step) { return {std::move(step)}; }
  Wait await_transform(Wait wait) noexcept {
    wait.run = run;
    return wait;
  }
  Wait await_transform(Until&& until);
  template <class T>
  Wait await_transform(const Held<T>& pending) {
    return WaitFor(Held<Pending>(pending));
  }
  Wait await_transform(const Routine& routine);

 private:
  Wait WaitFor(Held<Pending> pending);
};

namespace routine_rules {
template <class P>
inline constexpr bool isByValue =
    !std::is_reference_v<P> && !std::is_same_v<std::remove_cv_t<P>, std::string_view> &&
    !(std::is_pointer_v<P> && std::is_base_of_v<Kept, std::remove_cv_t<std::remove_pointer_t<P>>>);
template <class P>  // the first one may be the object of a member function
inline constexpr bool isObjectOrByValue =
    std::is_reference_v<P> ? std::is_base_of_v<Kept, std::remove_cvref_t<P>> : isByValue<P>;
}  // namespace routine_rules

template <class First, class... Rest>
struct std::coroutine_traits<Co, First, Rest...> {
  static_assert(routine_rules::isObjectOrByValue<First>,
                "a routine is a free or static function, or a member of something Kept");
  static_assert(
      (routine_rules::isByValue<Rest> && ...),
      "a routine takes its arguments by value: objects as Ref, records as Held, texts as std::string");
  using promise_type = Co::promise_type;
};
