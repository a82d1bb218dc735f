#pragma once
#include <string>

#include "gamedata/CardData.h"
#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"

// Begins a run without any menu: the way of the command line, of samples and of tests. A run that was left
// goes on, unless a new one or another hero is asked for.
struct RunStart {
  GameMode::Mode mode = GameMode::Mode::standard;
  GameMode::ModeVariant variant = GameMode::ModeVariant::normal;
  HeroData::HeroName hero = HeroData::HeroName::Froggo;
  CardData::CardBossType boss = CardData::CardBossType::none;
  int difficulty = 0;
  int tavern = -1;       // 0 to 6; -1: the player's own
  std::string dealer{};  // a template of Dealer/; otherwise one that the player has earned
  int seed = 0;  // of all that decides what the decks hold and how they come; 0: another one each time
  bool isHeroWanted = false;  // otherwise the hero of the run that was left
  bool isNew = false;         // a run that was left is given up
  bool isAsked = false;       // the command line wants a run at once, without the main menu

  static RunStart wanted;  // what the command line asks for

  void SetUp() const;  // fills the player's current game; whoever calls it loads "GameScene"
  void Begin() const;  // behind the load overlay
};
