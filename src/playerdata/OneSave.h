#pragma once

// As long as one exists nothing is written; at its end all of it goes into the file at once. So the file
// holds a payment together with what it was for, or neither.
//
//   const OneSave together;
//   unlocks->RemoveGoldFromVevozo(price);
//   unlocks->UnlockItem(item, true);
class OneSave {
 public:
  OneSave();
  ~OneSave();
  OneSave(const OneSave&) = delete;
  OneSave& operator=(const OneSave&) = delete;
  static bool IsPostponing();  // `PersistentDataManager::Save` asks

 private:
  static inline int count = 0;
};
