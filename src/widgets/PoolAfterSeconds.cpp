/*
 * Being taken from the pool starts a coroutine that waits `seconds` and then gives the object
 * back.
 */
#include "widgets/PoolAfterSeconds.h"

#include "platform/scenes/Pool.h"

DESCRIBE(PoolAfterSeconds)

void PoolAfterSeconds::OnTaken() { Start(this, CoGiveBack()); }

Co PoolAfterSeconds::CoGiveBack() {
  co_await Seconds(seconds);
  Pool::GiveBack(object);
}
