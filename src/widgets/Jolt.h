#pragma once
#include "platform/objects/SceneObject.h"

// A small jolt of what was touched, always from its full size: a quick finger comes while it still shakes.
void Jolt(const Ref<SceneObject>& object, float seconds = 0.1f, float strength = 0.1f);
