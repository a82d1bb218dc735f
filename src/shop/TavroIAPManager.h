#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Purchases with money. For now nothing is sold.
class TavroIAPManager : public Manager<TavroIAPManager> {
 public:
  void InitIAPManager() {}  // once the player's records are there
  static void DisplayNativeMessage(const std::string& title, const std::string& message);  // the phone's own
  FIELDS(TavroIAPManager)
};
