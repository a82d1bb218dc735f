#pragma once
#include <functional>
#include <string>

#include "gamedata/CardData.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"
#include "table/board/CardActionStatus.h"
#include "table/board/DropTarget.h"
#include "table/board/PlayerCardSlot.h"

class Card;
class LaneController;
class ShopController;
class Text;
struct PendingChestUnlockData;
struct LaneCardDealData;

// The board of a run: four lanes, the hero's four slots, the decks still to be dealt, and the rules by which
// cards are dealt, moved, fought, drunk and sold. One header; the rules stand in one source file for each
// field: BoardSetup, BoardDecks, BoardStickers, BoardDeal, BoardOpening, BoardTurns, BoardFights, BoardMoves
// and BoardQueries. The run's flow around it is `GameController`'s. What follows a move stands again in
// table/warning/, which foresees whether it kills the hero: a rule that changes here changes there, too.
class BoardController : public Component {
 public:
  FIELDS(BoardController)
  ENUM(DrawUIStatus, inactive, preview, active)

  // ---- set in the scene
  FIELD(List<Ref<LaneController>>, lanes);
  FIELD(List<Ref<PlayerCardSlot>>, playerCardSlots);

  // ---- what the held card is over
  Ref<LaneController> currentLaneDragTarget;
  Ref<PlayerCardSlot> currentPlayerSlotDragTarget;
  Ref<ShopController> shopDragTarget;
  void SetDragTarget(const DropTarget& target);
  DropTarget DragTargetOf(const Ref<Card>& card) const;  // where it would land

  List<DrawUIStatus> nextDraw;           // spare
  FIELD(Ref<Text>, deckText, turnText);  // the second is spare

  // ---- the decks still to be dealt, first card first
  List<Held<CardData>> deck, spellDeck, bossDeck, obstacleDeck, chestDeck;

  Ref<Card> heroCard;
  FIELD(int, maxCardActions) = 3;
  int currentCardActions = 3;
  int cardsDealt = 0;
  int spellFrequency = 0;
  int spawnBossFrequency = 0;
  int bossSpawnCounter = 0;
  bool bossSpawned = false;
  int crateSpawnCounter = 0;
  int crateSpawnTrigger = 0;
  int coinDrawChanceCounter = 0;
  int chestSpawnCounter = 0;
  FIELD(float, spawnChestAfterDeckPercentDealt) = 0.75f;
  bool chestSpawned = false;
  int revealedMonsterCards = 0;
  int currentDeckIndex = 0;
  List<CardAbility::CardName> discoveredSpells;
  List<Held<CardData>> cardsSold;
  static Event<> OnCardActionPerformed;
  int cardID = 0;
  List<int> coinDrawChances{1, 5, 10, 15, 55, 75, 100};  // spare
  bool weakenIsActive = false;                           // spare
  int monstersDefeatedThisActionAmount = 0;
  List<Ref<Card>> monstersDamagedThisActionAmount;
  List<Held<CardData>> cardDataForCardsThatAreGoingToBeDealed;
  int lowestCommonBlockOffsetForLanesWithCards = 0;
  bool canUpdateBoardStatus = true;
  float totalDeckSize = 0;

  // ---- BoardQueries.cpp: card numbers, slots, drop areas, counts, coins
  int GetNextCardID();
  void UpdateDraggableCards();
  Ref<PlayerCardSlot> GetPlayerCardSlot(PlayerCardSlot::PlayerCardSlotType type) const;
  void ToggleLaneDragAreas(bool isActive);
  void TogglePlayerSlotAreas(bool isActive);
  int CountCardsInDeck(const List<CardData::CardClass>& type) const;           // spare
  int GetAllCardsOfTypeOnBoard(const List<CardData::CardClass>& types) const;  // spare
  List<Ref<Card>> GetAllCardsWithActiveStickers() const;
  List<Ref<Card>> GetAllCardsWithStickers() const;
  void InsertIntoDeck(Held<CardData> card);                    // somewhere, never as the last card
  bool AnyActiveSticker(StickerData::StickerName name) const;  // on a card whose stickers can act now
  List<Ref<SceneObject>> SpawnCoinsAtPosition(Vector3 tragetPosition, int coinsAmount);
  List<Ref<SceneObject>> SpawnToothAtPosition(Vector3 tragetPosition, int amount);

  // ---- BoardSetup.cpp: a deck for every mode
  Co CoSetup(bool isNextDeck);  // of the run that is played, or the first of a new one

  // ---- BoardDecks.cpp: what a deck holds, and how hard it is
  static List<List<Held<CardData>>> GenerateDecks(const List<Held<CardData>>& fullDeck);
  List<Held<CardData>> CreateBalancedDeck(const List<Held<CardData>>& inputDeck);
  static List<std::string> ScaleTemplate(const List<std::string>& scaledTemplate, int targetSize);
  static List<List<int>> ScaleMultiple(float percentage, const List<int>& numbers);
  void SetDeckDifficulty(int customDifficulty);
  int GetSpellFrequency(int deckSize, int spellCount) const;
  int GetBossFrequency(int deckSize, int bossCount) const;
  float GetTotalDeckPercentDealt() const;
  Co CoSpellDraft(std::function<void(List<Held<CardAbility>>)> draftedSpells);
  Co CoItemDraft();

  // ---- BoardStickers.cpp: stickers, bosses and chests on the deck
  Held<CardData> AddStickerDataToCardData(Held<CardData> cardDataToSticker);
  Held<CardData> AddBossStickerDataToCardData(Held<CardData> cardDataToSticker);
  void AddStickerToCard(Ref<Card> cardToSticker);
  void AddStickers();
  Held<CardData> GetBossCardData(Held<CardData> bossCardData);
  Held<CardData> GetRandomBossCard();
  void AddBossCard();
  void AddBossCards();
  void AddChest();

  // ---- BoardDeal.cpp: four draws each turn
  Co CoDealLaneCards();
  Co CoOnDraw();
  void UpdateLaneBlockOffsets();
  Co CoMoveCardToTargetPosition(Ref<Card> cardToMove, Vector3 targetPosition);

  // ---- BoardOpening.cpp: the first cards and the hero's entrance
  Co CoSetupLaneCards();
  Co CoDealAnimation(Ref<Card> card, Ref<LaneController> lane);
  Co CoDealHeroCard();
  static Held<Tween> DOBezierAnchorPos(Ref<SceneObject> rt, Vector2 end, Vector2 cp1, Vector2 cp2,
                                       float duration, Ease ease);
  static Vector2 CubicBezier(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t);

  // ---- BoardTurns.cpp: card actions and what follows a move
  bool IsTurnOver() const;
  Co CoPerfomCardAction();
  Co CoUpdateBoardStatus();
  Co CoCheckForHiddenCard();
  bool HasEnoughMonstersOnTop() const;  // a fourth turns up only if nothing gentler lies face down
  void CheckForMonsterInNextCardReveal();
  Co CoCheckForEmptyBoard();
  Co CoFillAndReveal();  // refills an empty board and turns up tops until there is something to take
  bool IsBoardEmpty() const;
  Co CoRemoveConsumedCards();
  Co CoTurnRoutine(Ref<Card> card);
  Ref<Card> CarriedChest() const;  // in a hand or in the backpack
  void KeepChest();  // of a won deck: it is the player's, even if the app ends before it is opened
  Co CoCheckForChest(std::function<void(bool)> callBack);
  Co CoClearBoard();
  void CheckForHints();  // play has been given back: one of them may take it again
  void CheckForChestOrCrateTutorial();
  void CheckForStaleGameStateTutorial();
  bool CanOnlySell() const;  // full hands, a full backpack, and no way to another monster or hidden card

  // ---- BoardFights.cpp: blows, blocks and healing
  // What decides, and changes nothing: the death warning asks as well.
  enum class Fate { Falls, Stays, MovesBack, GoesIntoDeck, IsTrapped, IsHalved };
  int AttackOf(Ref<Card> monster, bool isAutoAttack) const;
  Ref<Card> GetBlockingCard() const;  // the stronger one in the hands
  int SoftenBlowOnHero(int damage, bool isUsingCloak,
                       List<InventoryItemData::InventoryItemName>& helpers) const;
  Fate FateAfterHit(Ref<Card> monster, bool isAutoAttack) const;
  Fate FateAfterBlock(Ref<Card> monster, bool isAutoAttack, bool isStopped) const;
  List<Ref<LaneController>> LanesToMoveBackTo() const;  // any of them
  int HealthAfterHealing(int amount, bool canOverheal, int& overheal) const;
  int GetDamageAfterModificationsAgainstHeroCard(int damage, bool isCheck, bool isUsingCloak);
  int GetDamageAfterModificationsAgainstTargetCard(int damage, Ref<Card> targetCard, bool isCheck);
  bool BossIsGuarded() const;
  Co CoCardTakesDamage(Ref<Card> attackingCard, Ref<Card> targetCard, int attackingCardDamage,
                       bool isAutoattack, std::function<void(Ref<Card>)> onHitEffect,
                       bool shouldPlayStandardAttackSound);
  Co CoCardAttacksOtherCard(Ref<Card> attackingCard, Ref<Card> targetCard);
  Co CoMonsterAttacksHero(Ref<Card> heroCard, Ref<Card> attackingMonsterCard, bool isAutoAttack);
  Co CoMonsterAttacksShield(Ref<Card> shieldCard, Ref<Card> attackingMonsterCard, bool isAutoAttack);
  Co CoMonsterAutoAttack(Ref<Card> monsterCardToAttack);
  Co CoMoveBackMonster(Ref<Card> monsterCard, bool shouldReshuffle);
  Co CoConsumeCard(Ref<Card> targetCard, bool shouldPerformAction);
  int HealHeroWithOverhealReturn(int amount, bool canOverheal);

  // ---- BoardMoves.cpp: the six moves, and which of them a drop is. Each calls back exactly once; in check
  // mode before its first wait, with nothing changed.
  Co CoMoveCard(ReturnCardActionStatus callback, Ref<Card> card, const DropTarget& to,
                bool isDeathWarningCheck);
  bool IsCoinThrown(Ref<Card> card, Ref<LaneController> target) const;  // at a monster, with the Ring
  Co CoMoveCardFromLaneToLane(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                              Ref<LaneController> targetLane, bool isDeathWarningCheck);
  Co CoMoveCardFromLaneToPlayerSlot(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                                    Ref<PlayerCardSlot> playerTargetSlot, bool isDeathWarningCheck);
  Co CoMoveCardFromLaneToShop(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                              bool isDeathWarningCheck);
  Co CoMoveCardFromPlayerSlotToPlayerSlot(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                                          Ref<PlayerCardSlot> playerTargetSlot, bool isDeathWarningCheck);
  Co CoMoveCardFromPlayerSlotToLane(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                                    Ref<LaneController> targetLane, bool isDeathWarningCheck);
  Co CoMoveCardFromPlayerSlotToShop(ReturnCardActionStatus callback, Ref<Card> draggedCard,
                                    bool isDeathWarningCheck);
  Co CoSellBackpackCard(std::function<void(bool)> needToCheckForPlayerDead);

 private:
  // BoardDeal.cpp
  bool IsChestDue() const;
  Held<CardData> DrawChest();
  Held<CardData> DrawSpell();
  Held<CardData> DrawCard();
  void Draw();
  Ref<Card> FlyFromPile(Held<CardData> data, Ref<LaneController> lane);
  void PlaceOnPile(Ref<Card> card);
  void FlyAboveLane(Ref<Card> card, Ref<LaneController> lane, float seconds);
  Co CoStrikeWithPike();
  Co CoSettle(Ref<Card> card, Ref<LaneController> lane);
  Co CoWearBackpack();
  // BoardOpening.cpp
  Co CoRevealThroughLens();
  // BoardFights.cpp
  Co CoHeroTakesDamage(Ref<Card> attacker, Ref<Card> hero, int damage,
                       std::function<void(Ref<Card>)> onHitEffect);
  Co CoMeetFate(Ref<Card> monster, Fate fate);
  // BoardMoves.cpp
  CardActionStatus AttackOn(Ref<Card> monster, Ref<PlayerCardSlot> slot) const;
  Co CoAttack(CardActionStatus attack);
  Co CoSell(Ref<Card> card, Ref<LaneController> lane);
  void RecordSale(Ref<Card> card);
  Co CoSendMonsterBehindMask(Ref<Card> monster);
  // BoardTurns.cpp
  Held<PendingChestUnlockData> keptChest;
};

// How many games the challenge that is played counts, the one in progress included; 0 without one.
int SavedChallengeStages();
