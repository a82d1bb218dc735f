/*
 * Describes the four record types of the saved run.
 */
#include "run/GameSaveData.h"

DESCRIBE_RECORD(CardSaveData)
DESCRIBE_RECORD(LaneData)
DESCRIBE_RECORD(SlotSaveData)
DESCRIBE_RECORD(GameSaveData)
