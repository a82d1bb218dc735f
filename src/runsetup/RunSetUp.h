#pragma once
#include <string>

#include "gamedata/GameMode.h"
#include "gamedata/HeroData.h"
#include "playerdata/HighscoreData.h"

class Menu;

// What the menus on the way into a run share: they fill the player's current game and load "GameScene", and
// tell how he has fared so far.
namespace RunSetUp {

void LoadRun();

// A new run of a classic mode: the Knight plays them all. The constructed one leads to the menu of loadouts
// first.
void BeginClassic(Held<GameMode> gameMode, const Ref<Menu>& lastOpenedMenu);

// The menu of loadouts, where a deck is put together. The current game has this mode and hero already.
void OpenLoadouts(const Ref<Menu>& lastOpenedMenu, GameMode::Mode mode, HeroData::HeroName heroName);

std::string GamesText(int gamesPlayed);
std::string BestText(const std::string& best);  // goes on from `GamesText`
std::string BestScoreText(
    List<Held<HighscoreData>> scoresToPickFrom);  // the hardest counts before the richest

}  // namespace RunSetUp
