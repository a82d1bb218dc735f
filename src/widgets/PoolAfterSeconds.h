#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

// Gives an object back to its pool so many seconds after it was taken. Spare.
class PoolAfterSeconds : public Component {
 public:
  FIELDS(PoolAfterSeconds)
  FIELD(float, seconds) = 0;

 protected:
  void OnTaken() override;

 private:
  Co CoGiveBack();
};
