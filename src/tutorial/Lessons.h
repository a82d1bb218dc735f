#pragma once
#include <string>

#include "tutorial/LessonState.h"
#include "tutorial/Tours.h"

// All lessons, by the chapters of the map. Each has a file of its own in lessons/: its script, and how it
// bends the rules of the board and the run.

class IntroductionState : public LessonState {  // 0: the hero, his hands, his backpack, the lanes
 public:
  IntroductionState() : LessonState("introduction") {}
  bool ShowsGold() const override { return false; }
  bool ShowsActions() const override { return false; }

 protected:
  void SetupState() override;
  Co CoStep() override;
};

class CardTypesState : public LessonState {  // 1: one move with each kind of card
 public:
  CardTypesState() : LessonState("cardtypes") {}
  bool Allows(const CardActionStatus& move) const override;
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override;
  bool TakesCardAction() override;
  bool DealsIntoEmptyLanesOnly() const override { return true; }
  bool GivesPlayBack() const override { return true; }
  bool ShowsActions() const override { return false; }

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  void SayOf(const Ref<Card>& card);
  static List<Ref<Card>> Monsters();
  static Ref<Card> WeakMonster();
};

class BasicCombatState : public LessonState {  // 2: the first fight, on lanes of one card each
 public:
  BasicCombatState() : LessonState("basiccombat") {}
  bool IsHeroSafe() const override { return true; }
  int CardsPerDraw() const override { return step == 1 ? 4 : 3; }
  bool DealsIntoEmptyLanesOnly() const override { return true; }
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }
  std::optional<Co> OwnEnding(bool isWon) override;
  bool ShowsActions() const override { return false; }

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  Co CoUpdateBoard();
};

class LanesState : public LessonState {  // 3: cards move from lane to lane
 public:
  LanesState() : LessonState("lanes") {}
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }
  bool ShowsActions() const override { return false; }

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  Co CoUpdateBoard();
};

class ActionPointsState : public LessonState {  // 4: three actions a turn, and what a full lane does
 public:
  ActionPointsState() : LessonState("actionpoints") {}
  Co CoAfterPush(bool wasMonster) override;

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  Co CoExplain(int step, int awaitedStep);
  Co CoCountDown();
  Co CoNewTurn();
};

class AdvancedCombatState : public LessonState {  // 5: a whole game, until no monster is left
 public:
  AdvancedCombatState() : LessonState("basiccombat") {}  // it says the same as the first fight
  std::optional<Co> OwnBoardUpdate() override { return CoUpdateBoard(); }
  std::optional<Co> OwnEnding(bool isWon) override;

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  Co CoUpdateBoard();
};

class SellingState : public LessonState {  // 6: the box that buys
 public:
  SellingState() : LessonState("selling") {}
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }
  bool TakesCardAction() override { return true; }

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  static Co CoFillBackpack();
};

class AdvancedCombatWithSellingState : public LessonState {  // 7: a game won with enough gold
 public:
  AdvancedCombatWithSellingState() : LessonState("advancedcombatwithscore") {}
  std::optional<Co> OwnEnding(bool isWon) override { return CoEarn(isWon); }
  int GoldGoal() const override { return 15; }

 protected:
  void SetupState() override;
  Co CoStep() override;
  std::string StepText() const override;

 private:
  Co CoEarn(bool isWon);
};

class SpellsState : public LessonState {  // 9: a spell is taken into a hand, then cast
 public:
  SpellsState() : LessonState("spells") {}
  bool Allows(const CardActionStatus& move) const override;
  void OnMove(const CardActionStatus& move) override;
  void OnMoveEnded(const CardActionStatus& move) override;
  bool ChoosesTargets() const override { return true; }

 protected:
  void SetupState() override;
  Co CoStep() override;
};

// Those that are a game to be won: a lost one is played again.
class WonState : public LessonState {
 public:
  using LessonState::LessonState;
  std::optional<Co> OwnEnding(bool isWon) override;

 protected:
  static const char* const fiveSpells;  // the deck of two of them
};

class AdvancedCombatWithSpell : public WonState {  // a game with the spells so far
 public:
  AdvancedCombatWithSpell(std::string tutorialType, const char* deck, int milestone = 0)
      : WonState(std::move(tutorialType)), deck(deck), milestone(milestone) {}

 protected:
  void SetupState() override;
  Co CoStep() override;

 private:
  const char* const deck;
  const int milestone;
};
struct AdvancedCombatWithSpell1 : AdvancedCombatWithSpell {
  AdvancedCombatWithSpell1();
};  // 11
struct AdvancedCombatWithSpell2 : AdvancedCombatWithSpell {
  AdvancedCombatWithSpell2();
};  // 13
struct AdvancedCombatWithSpell3 : AdvancedCombatWithSpell {
  AdvancedCombatWithSpell3();
};  // 15
struct AdvancedCombatWithSpell4 : AdvancedCombatWithSpell {
  AdvancedCombatWithSpell4();
};  // 17

class VevozoState : public WonState {  // 18: where the gold goes
 public:
  VevozoState() : WonState("vevozo") {}
  bool ShowsPouch() const override { return step > 7; }

 protected:
  void SetupState() override;
  Co CoStep() override;
};

class HeroCombatState : public WonState {  // 20: Froggo and his item
 public:
  HeroCombatState() : WonState("herocombat") {}
  bool ShowsPouch() const override { return true; }

 protected:
  void SetupState() override;
  Held<HeroData> Hero() const override;
  Co CoStep() override;

 private:
  static void SetupRun();
  bool WantsALook() const;
};

Held<TutorialState> MakeLesson(int chapter);   // none for the chapters that the map itself plays
int ChapterOfLesson(const std::string& name);  // "SellingState"; -1 when there is none of that name
List<std::string> LessonNames();
