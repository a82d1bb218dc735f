/*
 * No tweens here: advancing does nothing and no end is ever due.
 */
#include "platform/Tweens.h"

#include "platform/Tween.h"
void Tweens::Advance() {}
Clock::Micros Tweens::TimeToNext() { return INT64_MAX; }
void StopAllTweens() {}
