#pragma once
#include <functional>
#include <string>

#include "gamedata/CardData.h"
#include "gamedata/SeededRandom.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/RunStatistics.h"

class BoardController;
class Canvas;
class Card;
class CardAbilityController;
class ClothRollUIController;
class DadorBeerAnimationController;
class DadorCollectAnimationController;
class DealerAnimationController;
class DeathWarningController;
class GameSaveController;
class InventoryController;
class RollUIAnimationController;
class ShopController;
class StickerAbilityController;
class Tween;
class UIController;

// Drives one run while "GameScene" is loaded: start or resume, turns, the end of a deck and of the run; holds
// the run's numbers and the other controllers, which everybody reaches through `Instance`. It also offers the
// run's shared effects (RunEffects.cpp). The rules of the cards are `BoardController`'s.
class GameController : public Component, public RunStatistics {
 public:
  FIELDS(GameController)
  static inline Ref<GameController> Instance;
  ENUM(RandomSeedType, None)

  // ---- set in the scene
  FIELD(Ref<BoardController>, boardController);
  FIELD(Ref<UIController>, uiController);
  FIELD(Ref<StickerAbilityController>, stickerAbilityController);
  FIELD(Ref<CardAbilityController>, cardAbilityController);
  FIELD(Ref<ClothRollUIController>, clothRollUIController);
  FIELD(Ref<InventoryController>, inventoryController);
  FIELD(Ref<DeathWarningController>, deathWarningController);
  FIELD(Ref<GameSaveController>, gameSaveController);
  FIELD(Ref<DadorCollectAnimationController>, dadorCollectAnimationController);
  FIELD(Ref<RollUIAnimationController>, rollUIAnimationController);
  FIELD(Ref<DealerAnimationController>, dealerAnimationController);
  FIELD(Ref<DadorBeerAnimationController>, dadorBeerAnimationController);
  FIELD(Ref<ShopController>, shopController);
  FIELD(Ref<SceneObject>, dragAnchor, deckAnchor, playerUIAnchor, shopAnchor, deckCardAnchor);

  bool canPlay = false;
  bool canUseTap = false;
  FIELD(Ref<Canvas>, CanvasUI);
  int gold = 0;
  int totalGoldEarnedFromScoreAndChest = 0;
  bool hasSavedChest = false;
  bool gameHasEnded = false;
  bool heroIsDead = false;
  bool isDeckCounted = false;  // among the games played
  bool dadorAnimationPlaying = false;
  int delveGoldRequirement = 0;
  SeededRandom generalSeededRandom;  // all that decides what a deck holds and in which order it comes
  Ref<Card> currentlyDraggedCard;
  int turn = 0;

  // ---- the deck's
  bool hasUsedSpellCard = false;
  List<CardAbility::CardName> spellCardsUsed;
  int crateCardsOpened = 0;

  FIELD(List<Ref<SceneObject>>, shakeAnchors);
  FIELD(Ref<SceneObject>, dummyRect);
  List<Vector2> originalPositions;  // of the shake anchors, in their order
  List<Ref<SceneObject>> deckCards;
  FIELD(Template, packScatterFront, packScatterBack, resultFloater);
  bool isWin = false;
  // Opens the result's menu. There from the moment in which the result is booked until the player sees it:
  // the records are already those of the next run.
  std::function<void()> showResult;
  int leftOverGold = 0;  // what a won deck leaves him beside his pouch
  CardAbility::CardName lastDraftedCard = CardAbility::CardName::none;
  InventoryItemData::InventoryItemName lastDraftedItem = InventoryItemData::InventoryItemName::none;

  // ---- GameController.cpp: start, resume, restart
  Co CoStart(bool continuedFromPreviousDeck);
  Co CoRestartRun();
  Co CoRestart();
  Co CoGameplayTimerTick();
  Co CoWaitForAllCoroutines(List<Co> routines);

  // ---- RunEnd.cpp: turns and the end of a deck or run
  bool GameIsWon() const;
  bool EndIfDecided();  // true when the deck is over: the hero is dead, or the board is cleared
  Co CoNextTurn();
  void LetHeroDie();  // for good: the run is lost, whatever the table still has to show
  Co CoGameOver(bool isWin);
  Co CoTransferScoreToGold();
  void CheckForGameWonAchievements();

  // ---- RunEffects.cpp
  void CreateFloater(Vector3 position, std::string text, Color colour);
  void DisplayHighscoreFloater();  // spare
  void ShakeScreen(float magnitude, float duration);
  void CreateCoinAnimation(int amount);
  void CreateUIParticle(const std::string& name, Vector3 position);
  void DisplayCardBounceAnimation(Ref<Card> targetcard, float speedMult);
  void DisplayCardBounceAnimationForCoins(Ref<Card> targetcard);
  Co CoDisplayFX(std::string fxNameString, Vector3 position, Vector3 scale, bool flipX, Ref<Card> targetCard);
  Co CoCreatePackRipFx(Ref<Card> targetCard);
  Co CoClearFX(Ref<SceneObject> FxClip);
  Co CoDisplayWaterAnim();
  void DisplayTrail(Ref<SceneObject> start, Ref<SceneObject> end);

  // ---- RunGold.cpp: how the run gains gold, and where it goes in the end
  static Vector2 GetControlPoint(Vector2 start, Vector2 end, float height);  // spare
  static Vector2 QuadraticBezier(Vector2 a, Vector2 b, Vector2 c, float t);  // spare
  static List<Vector3> GenerateBoundedCurvePath(Vector2 start, Vector2 end, float range);
  Co CoCoinCollectAnimation(Ref<Card> cardToScore, int coinAmount, bool shouldWaitForAnimation);
  Co CoCoinsMoveAnimation(List<Ref<SceneObject>> coins);
  Co CoDisplayGoldTransferAnimation(int lastFillAmount);

  // ---- DeckStack.cpp: the pile of face-down cards
  Co CoCreateDeckCards(bool hasAnimation, int cardAmount);
  void AddDeckCards(int amount);  // spare
  void AddDeckCard();
  void RemoveDeckCard();
  void ClearDeckCards();

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void BeginRun(bool isResumed);
  void CountDeck();
  void BookResult(bool isRunWon);
  void BookScore();
  Co CoEmptyBackpack(bool isLastDeck);
  Co CoOfferToSaveChest();
  Co CoGoToNextDeck();
  void TakeGifts();
  Co CoDraft();
  Held<Tween> coinBounce;
  Vector3 lastFloaterPlace;
  Clock::Micros lastFloaterTime = 0;
};
