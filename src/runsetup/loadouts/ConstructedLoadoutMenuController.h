#pragma once
#include "app/Menu.h"
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "platform/scenes/Template.h"

class ScrollView;

// The five loadouts of a constructed mode and a hero. It is opened on the way into such a run, when the
// current game has its mode and hero already; its rows play, edit and clear one each.
class ConstructedLoadoutMenuController : public Menu {
 public:
  FIELDS(ConstructedLoadoutMenuController, Menu)
  FIELD(Ref<ScrollView>, scrollUI);
  Template ConstructedLoadoutHeroItemPrefab{"ConstructedLoadoutHeroItem"};
  GameMode::Mode mode = GameMode::Mode::classicConstructed;

  void Display(GameMode::Mode mode, HeroData::HeroName heroName);
};
