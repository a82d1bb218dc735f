/*
 * A tap on the `Button` that must sit on the same object calls `RunStart::wanted.Begin()`.
 */
#include "app/PlaySign.h"

#include "platform/touch/Button.h"
#include "run/RunStart.h"

DESCRIBE(PlaySign)

void PlaySign::OnStarted() {
  Get<Button>()->onClick.Join(this, [] { RunStart::wanted.Begin(); });
}
