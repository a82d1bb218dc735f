#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

struct PendingChestUnlockData;

// Opens the chests that wait in the player's records, one after the other, wherever he is when it is their
// turn. Whoever gives a chest only adds it to `pendingChestUnlockData`.
class PendingChests : public Manager<PendingChests> {
 public:
  FIELDS(PendingChests)
  FIELD(Template, ChestUnlockMenuPrefab);

  Co CoChestUnlockCheck();

 protected:
  void OnStarted() override;

 private:
  void Begin();
  Co CoShowChest(Held<PendingChestUnlockData> chest, bool isInRun);
  Routine showing;
};
