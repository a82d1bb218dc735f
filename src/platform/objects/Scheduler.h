#pragma once
#include <exception>
#include <functional>

#include "platform/objects/Routine.h"

// One started routine with all its steps. The game knows it as `Routine`.
class Run final : public Pending {
 private:
  friend class Scheduler;
  friend struct Wait;
  friend struct RoutineStep;
  friend struct Co::promise_type;
  friend Routine Start(Ref<Component> owner, Co routine);
  friend void Stop(const Routine& routine);

  explicit Run(Co body) : body(std::move(body)), innermost(this->body.frame) {}
  static void* operator new(size_t size) { return Co::promise_type::operator new(size); }
  static void operator delete(void* memory, size_t size) { Co::promise_type::operator delete(memory, size); }

  Co body;
  RoutineFrame* innermost;  // the step to resume
  Wait wait;
  std::function<bool()> condition;
  Held<Pending> awaited;
  std::exception_ptr conditionError;
  Component* owner = nullptr;
  int64_t since = 0;
  bool isOnStack = false;   // some step of it runs right now, maybe beneath another routine's call
  bool isStopping = false;  // it runs on to its next real wait and ends there
  bool wasRefused = false;  // its owner was off or gone: who waits loses a frame, or loops would spin
};

// Resumes routines. Only the loop, `Start`, `Stop` and the stage call it.
class Scheduler {
 public:
  static void RunFrame();  // all whose wait is over, and all who waited for them
  static void RunFrameEnd();
  static void RunReady();  // those whose awaited thing has ended
  static void StopAllOf(Component& owner);
  static void StopEverything();
  static int WaitingCount();
  // How long nothing will happen: 0 when something waits for the next frame or for a condition.
  static Clock::Micros TimeToNext();

 private:
  friend class Pending;
  friend Routine Start(Ref<Component> owner, Co routine);
  friend void Stop(const Routine& routine);
  static void Resume(const Routine& run);
  static void Finish(const Routine& run);
  static bool ConditionHolds(const Routine& run);
};
