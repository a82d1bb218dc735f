#pragma once
#include "platform/base/Ref.h"

class Run;

// Something that takes time and ends: a running routine, a tween, a web request. Routines wait for it
// with `co_await`; they go on in the frame in which it ends, whichever way it ends.
class Pending : public Kept {
 public:
  ~Pending() override;
  bool IsOver() const { return isOver; }

 protected:
  void End();  // wakes the waiters after the current step, never inside this call; harmless when repeated

 private:
  friend class Scheduler;
  struct Waiters;
  bool isOver = false;
  Waiters* waiters = nullptr;
};
