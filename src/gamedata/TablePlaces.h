#pragma once
#include "platform/base/Enum.h"

// Where cards lie during a run: in four lanes, and in the hero's four slots, one below each lane.
constexpr int laneCapacity = 4;                           // cards
FREE_ENUM(SlotType, leftHand, hero, rightHand, backpack)  // in the order of the lanes
