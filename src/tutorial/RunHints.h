#pragma once
#include "tutorial/Hint.h"

class Card;

// Hints in a run. Play rests while one is open; `TutorialManager` enters them.

class RunHint : public Hint {
 protected:
  using Hint::Hint;
  static void PointAt(const Ref<Card>& card);
  void GivePlayBack();                  // and end
  void End(bool TutorialData::*shown);  // likewise, and it never comes again
};

class ChestState : public RunHint {  // lies on top of a lane
 public:
  ChestState() : RunHint("chest") {}

 protected:
  Co CoStep() override;
};

class CrateState : public RunHint {  // likewise
 public:
  CrateState() : RunHint("crate") {}

 protected:
  Co CoStep() override;
};

class CursedGoldState : public RunHint {  // came out of a crate. The player has to look at its sheet
 public:
  CursedGoldState() : RunHint("cursedgold") {}

 protected:
  void SetupState() override;
  Co CoStep() override;
};

class MonsterInHandState : public RunHint {  // was trapped
 public:
  MonsterInHandState() : RunHint("monsterInHand") {}

 protected:
  Co CoStep() override;
};

class StaleGameState : public RunHint {  // there is nothing left to do but sell
 public:
  StaleGameState() : RunHint("stalestate") {}

 protected:
  Co CoStep() override;
};
