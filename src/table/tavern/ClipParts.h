#pragma once
#include <string>

#include "platform/base/Ref.h"

class MovieClip;

// How characters are drawn: their clip has a still for each mood, and a part of the same name that moves.

// Shows the mood's still and gives its part; absent, with a line in the log, when there is none.
Ref<MovieClip> ShowPart(const Ref<MovieClip>& clip, const std::string& mood);
// From its first frame, with all clips in it but those below the one called `except`.
void Rewind(const Ref<MovieClip>& part, const std::string& except = "");
float LengthOf(const Ref<MovieClip>& part);  // seconds
