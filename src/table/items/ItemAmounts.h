#pragma once
#include "gamedata/Names.h"

int AmountOf(ItemName item);  // what it strikes, heals, pays or strengthens by; 0: it has none
