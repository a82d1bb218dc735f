#pragma once
#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

class SceneObject;

// The road that a challenge's games lie along, from tavern to tavern.
namespace ChallengeSteps {
inline constexpr Color ahead{0x57 / 255.0f, 0x24 / 255.0f, 0x20 / 255.0f, 1};  // not reached yet
inline constexpr Color reached{};
void SetLength(const Ref<SceneObject>& mask, int games);  // how far it is gone when so many are reached
}  // namespace ChallengeSteps
