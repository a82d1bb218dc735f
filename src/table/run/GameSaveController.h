#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Takes the snapshot of the running game and rebuilds the game from it. Where it is kept is the player data's
// business.
class GameSaveController : public Component {
 public:
  void SaveGameState();  // while a deck is played
  void KeepRun();
  Co CoLoadGameState();
  // Into the kept run, and whoever calls them saves:
  void TakeChestOutOfSave();  // the player has it
  void KeepEarnings();        // a chest has been opened between two decks
  FIELDS(GameSaveController)
};
