/*
 * Waits the given seconds, then begins what RunStart::wanted holds.
 */
#include "app/StartUp.h"

#include "run/RunStart.h"

DESCRIBE(StartUp, seconds)

void StartUp::OnStarted() { Start(this, CoBegin()); }

Co StartUp::CoBegin() {
  co_await Seconds(seconds);
  RunStart::wanted.Begin();
}
