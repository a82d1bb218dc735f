#pragma once
#include <string>

#include "gamedata/GameMode.h"
#include "gamedata/Names.h"
#include "playerdata/AchievementData.h"
#include "table/cards/Floater.h"

class BoardController;
class Card;
class CardAbilityController;
class GameController;
class InventoryController;
class StickerAbilityController;
class UIController;
struct GameState;
struct Unlocks;

// The short way from a rule to the parts of the running game, and the phrases that rules, spells and items
// share. Those parts throw `Gone` while no run is loaded.

GameController& Game();
BoardController& Board();
CardAbilityController& Spells();
StickerAbilityController& Stickers();
InventoryController& Items();
UIController& Hud();

GameState& CurrentGame();
GameMode::Mode CurrentMode();
GameMode::ModeVariant CurrentVariant();
Unlocks& PlayerUnlocks();
int AscensionLevel();  // of the run's hero
int LastDeckIndex();   // of the run; a mode with a single deck plays it by the rules of the fifth

inline bool IsClassicMode() { return IsClassic(CurrentMode()); }
inline bool IsDaily() { return CurrentVariant() == GameMode::ModeVariant::daily; }

using Achievement = AchievementData::AchievementName;
void Achieve(Achievement achievement);

void AllowPlay();  // the player may pick up a card again; in lessons by a tap, too

// The hero's items: on the bar, on the bar and ready, put to rest.
bool HasItem(ItemName item);
bool CanUseItem(ItemName item);
void RestItem(ItemName item);
void WakeItem(ItemName item);
void TrailFromItem(ItemName item, Ref<Card> to);

// What the player sees when something happens to a card; nothing when it has gone.
void ShowFx(const std::string& name, Ref<Card> at, float scale = 1);
void ShowFloater(Ref<Card> at, Floater::FloaterIconType icon, int number,
                 const std::string& colorTag = "#ColorWhite");
void ShowHeal(Ref<Card> healed, int amount);
void ShowNewActions(int count);  // the hero has so many more
void Bounce(Ref<Card> card);
void ShakeCard(Ref<Card> card);  // the jolt of a blow
Co CoLetSee(float seconds);      // a pause for the eye: none where nothing is drawn

// Where a card lies on the screen.
Vector3 PlaceOf(const Ref<Card>& card);
