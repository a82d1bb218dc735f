/*
 * Jumps to a frame picked by chance, from the first up to about the last, and plays on.
 */
#include "table/tavern/RandomCandleOffset.h"

#include "platform/base/Chance.h"
#include "platform/scenes/MovieClip.h"

DESCRIBE(RandomCandleOffset)

void RandomCandleOffset::OnStarted() {
  if (const Ref<MovieClip> clip = Get<MovieClip>())
    clip->GoToAndPlay(1 + int(Chance::Fraction() * float(clip->TotalFrames() - 1)));
}
