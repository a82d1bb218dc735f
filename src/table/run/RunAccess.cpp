/*
 * Leads from free functions to the parts of the running game and wraps small effects around a
 * card. The controllers are reached through GameController::Instance, the run's state through
 * Player().gameState. The effects are started and not awaited, so a rule goes on at once; only
 * CoLetSee makes its caller wait.
 */
#include "table/run/RunAccess.h"

#include "app/FMODAudioManager.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerAbilityController.h"

// Instance is read anew at each call. Keep no reference from these functions beyond the game it
// came from.
GameController& Game() { return *GameController::Instance; }
BoardController& Board() { return *Game().boardController; }
CardAbilityController& Spells() { return *Game().cardAbilityController; }
StickerAbilityController& Stickers() { return *Game().stickerAbilityController; }
InventoryController& Items() { return *Game().inventoryController; }
UIController& Hud() { return *Game().uiController; }

GameState& CurrentGame() { return *Player().gameState; }
GameMode::Mode CurrentMode() { return CurrentGame().gameMode->mode; }
GameMode::ModeVariant CurrentVariant() { return CurrentGame().gameMode->variant; }
Unlocks& PlayerUnlocks() { return *Player().unlocks; }

int AscensionLevel() {
  return Player().highscores->GetAscensionHighscoreForHero(CurrentGame().heroData->heroName)->current;
}

// Counted from 0, so 4 means five decks. Ascension at level 9 still ends with index 4; from level
// 10 on it is 5, a sixth deck.
int LastDeckIndex() { return CurrentMode() == GameMode::Mode::ascension && AscensionLevel() >= 10 ? 5 : 4; }

void Achieve(Achievement achievement) { PlayerUnlocks().CompleteAchievement(achievement, true); }

void AllowPlay() {
  Game().canPlay = true;
  if (IsTutorial()) Game().canUseTap = true;  // or no card could be selected in a lesson
}

bool HasItem(ItemName item) { return Items().HeroHasItem(item); }
bool CanUseItem(ItemName item) { return Items().HeroCanUseItem(item); }
// The flag means "at rest": true here, false to wake the item.
void RestItem(ItemName item) { Items().ToggleItemState(true, item); }
void WakeItem(ItemName item) { Items().ToggleItemState(false, item); }

void TrailFromItem(ItemName item, Ref<Card> to) {
  // DisplayTrail tests its two ends itself, but to->object is read before it is called.
  if (to) Game().DisplayTrail(Items().IconOf(item), to->object);
}

void ShowFx(const std::string& name, Ref<Card> at, float scale) {
  // An empty card must be turned away before PlaceOf, which reads its object without asking.
  if (!App::IsDrawing() || !at) return;
  Start(GameController::Instance, Game().CoDisplayFX(name, PlaceOf(at), {scale, scale, scale}, false, at));
}

void ShowFloater(Ref<Card> at, Floater::FloaterIconType icon, int number, const std::string& colorTag) {
  if (!App::IsDrawing() || !at) return;
  Game().CreateFloater(PlaceOf(at), Floater::GetFloaterIcon(icon) + std::to_string(number),
                       TextUtility::HexToColor(TextUtility::GetColorByTag(colorTag)));
}

void ShowHeal(Ref<Card> healed, int amount) {
  // Only the card needs a test, for PlaceOf below; ShowFloater and CreateUIParticle check for
  // themselves whether anything is drawn.
  if (!healed) return;
  ShowFloater(healed, Floater::FloaterIconType::heal, amount, "#ColorHealthHighContrast");
  Game().CreateUIParticle("UIPotionParticle", PlaceOf(healed));
}

void ShowNewActions(int count) {
  Start(GameController::Instance, Game().CoDisplayWaterAnim());
  ShowFloater(Board().heroCard, Floater::FloaterIconType::cardAction, count);
  PlaySound(SoundName::GainTurn);
}

void Bounce(Ref<Card> card) {
  if (card) Game().DisplayCardBounceAnimation(card, 1);
}

void ShakeCard(Ref<Card> card) {
  if (!App::IsDrawing() || !card) return;
  const Ref<SceneObject> object = card->object;
  // The end sets the scale to exactly 1, wherever the shake left it. The callback holds the
  // object, so it doesn't need the card.
  TweenShakeScale(object, 0.15f, {0.2f, 50, 90, true})->OnDone([object] { object->SetLocalScale(1); });
}

Co CoLetSee(float seconds) {
  // Without drawing there is no wait at all, so the rules run on without delay.
  if (App::IsDrawing()) co_await Seconds(seconds);
}

Vector3 PlaceOf(const Ref<Card>& card) { return card->object->Position(); }
