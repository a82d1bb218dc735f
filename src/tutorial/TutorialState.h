#pragma once
#include "platform/base/Ref.h"

// A lesson, a tour or a hint. The board and the run test which one is current and read and advance its step.
class TutorialState : public Kept {
 public:
  int step = 0;
  bool canContinue = false;  // the lesson may go on
  virtual void EnterState() {}
  virtual void ExitState() {}
};

// The lessons that the rest of the game asks for by type.
class IntroductionState : public TutorialState {};
class CardTypesState : public TutorialState {};
class BasicCombatState : public TutorialState {};
class LanesState : public TutorialState {};
class ActionPointsState : public TutorialState {};
class AdvancedCombatState : public TutorialState {};
class SellingState : public TutorialState {};
class AdvancedCombatWithSellingState : public TutorialState {};
class SpellsState : public TutorialState {};
class AdvancedCombatWithSpell1 : public TutorialState {};
class AdvancedCombatWithSpell2 : public TutorialState {};
class AdvancedCombatWithSpell3 : public TutorialState {};
class AdvancedCombatWithSpell4 : public TutorialState {};
class VevozoState : public TutorialState {};
class HeroCombatState : public TutorialState {};
class CursedGoldState : public TutorialState {};

// The tours of the main menu.
class MerchantState : public TutorialState {};
class CollectionState : public TutorialState {};
class HeroProgressState : public TutorialState {};
class ModeMenuState : public TutorialState {};
