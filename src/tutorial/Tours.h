#pragma once
#include "tutorial/TutorialState.h"

class Menu;
class SceneObject;
class TutorialManager;

// Of the buttons with that tag only one answers, or none. What isn't to be pressed still keeps the finger off
// what lies below it.
void LockAllBut(const Ref<SceneObject>& wanted, const char* tag);

// The tours through the menus, once the lessons on the table are over: a bubble explains, an arrow shows what
// to press, and the menu that opens lets the tour go on. They begin with the main menu, that of the hero on
// the map. One that was left begins anew with the main menu.

class Tour : public TutorialState {
 public:
  static void ListenToMenus(TutorialManager* teacher);  // which know nothing of tours

 protected:
  using TutorialState::TutorialState;
  // Its buttons are locked at once, before the player can be quicker than the bubble.
  virtual void OnMenuOpened(const Ref<Menu>&) {}
  static void BeginNext();
  static void ClearUI();
  static void Close(const Ref<Menu>& menu);
  static void Report(int milestone);
  static void BuildMainMenu();  // which begins the next tour
};

class MerchantState : public Tour {  // the shop, where the player buys a spell
 public:
  MerchantState() : Tour("merchant") {}

 protected:
  void OnMenuOpened(const Ref<Menu>& menu) override;
  Co CoStep() override;
};

class CollectionState : public Tour {  // the album and one of its packs; leads to the map
 public:
  CollectionState() : Tour("collection") {}

 protected:
  void OnMenuOpened(const Ref<Menu>& menu) override;
  Co CoStep() override;

 private:
  static void ShowCollectionArrow();
};

class HeroState : public Tour {  // on the map: the first hero
 public:
  HeroState() : Tour("hero") {}

 protected:
  Co CoStep() override;
};

class HeroProgressState : public Tour {  // what a hero earns
 public:
  HeroProgressState() : Tour("heroprogress") {}

 protected:
  void OnMenuOpened(const Ref<Menu>& menu) override;
  Co CoStep() override;
};

class ModeMenuState : public Tour {  // the ways to play; then the player knows everything
 public:
  ModeMenuState() : Tour("modemenu") {}

 protected:
  void OnMenuOpened(const Ref<Menu>& menu) override;
  Co CoStep() override;
};
