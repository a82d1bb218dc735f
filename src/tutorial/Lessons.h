#pragma once
#include <string>

#include "tutorial/TutorialState.h"

// The lessons, with what each changes in the rules of the board and the run.

class IntroductionState : public TutorialState {};

class CardTypesState : public TutorialState {
 public:
  bool Allows(const CardActionStatus& move) const override;
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override;
  bool TakesCardAction() override;
  bool DealsIntoEmptyLanesOnly() const override { return true; }
  bool GivesPlayBack() const override { return true; }
};

class BasicCombatState : public TutorialState {
 public:
  bool IsHeroSafe() const override { return true; }
  int CardsPerDraw() const override { return step == 1 ? 4 : 3; }
  bool DealsIntoEmptyLanesOnly() const override { return true; }
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }
  std::optional<Co> OwnEnding(bool isWon) override;

 private:
  Co CoUpdateBoard();
};

class LanesState : public TutorialState {
 public:
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }

 private:
  Co CoUpdateBoard();
};

class ActionPointsState : public TutorialState {
 public:
  Co CoAfterPush(bool wasMonster) override;

 private:
  Co CoExplain(int step, std::string term, int awaitedStep);
};

class AdvancedCombatState : public TutorialState {
 public:
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }
  std::optional<Co> OwnEnding(bool isWon) override;

 private:
  Co CoUpdateBoard();
};

class SellingState : public TutorialState {
 public:
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }
  bool TakesCardAction() override { return true; }
};

// Those that are a whole game: once it is won the lesson goes on, and a lost one is played again.
class WonState : public TutorialState {
 public:
  std::optional<Co> OwnEnding(bool isWon) override;
};
class AdvancedCombatWithSellingState : public TutorialState {  // the player must also have earned enough
 public:
  std::optional<Co> OwnEnding(bool isWon) override { return CoEarn(isWon); }

 private:
  Co CoEarn(bool isWon);
};
class AdvancedCombatWithSpell1 : public WonState {};
class AdvancedCombatWithSpell2 : public WonState {};
class AdvancedCombatWithSpell3 : public WonState {};
class AdvancedCombatWithSpell4 : public WonState {};
class VevozoState : public WonState {};
class HeroCombatState : public WonState {};

class SpellsState : public TutorialState {
 public:
  bool Allows(const CardActionStatus& move) const override;
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }
};

class CursedGoldState : public TutorialState {};  // a hint

// The tours of the main menu.
class MerchantState : public TutorialState {};
class CollectionState : public TutorialState {};
class HeroProgressState : public TutorialState {};
class ModeMenuState : public TutorialState {};
