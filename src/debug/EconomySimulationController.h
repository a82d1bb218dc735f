#pragma once
#include <functional>
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ChestSpawnData.h"
#include "shop/ShopPricing.h"

// A tool for balancing: lets players of its own earn and buy until they own everything, and logs how many
// days that takes and what they owned on the way. It knows games, quests, chests and the shop only by what
// they are worth. Nothing in the game calls it: `./play --simulate 1000`.
class EconomySimulationController : public Component {
 public:
  FIELDS(EconomySimulationController)
  FIELD(int, simulations) = 0;  // players
  FIELD(int, currencyPerGame = 50, minGamesPerDay = 5, maxGamesPerDay = 10);
  FIELD(int, cardCollectionMax = 50, itemCollectionMax = 50, heroCollectionMax = 7);
  FIELD(int, cardCost = 5, itemCost = 5, heroCost = 5);  // of the first one
  FIELD(float, slowIncreaseValue = 0, mediumIncreaseValue = 0, highIncreaseValue = 0);
  FIELD(int, chanceToCompleteDaily = 75, freeCurrencyDailyQuestValue = 50);
  FIELD(int, freeCurrencyPackValue = 150, freeCurrencyPackValueSpawnChance = 25, freeCurrencyChest = 150);
  FIELD(int, minShopRefreshesUsedPer12h = 1, maxShopRefreshesUsedPer12h = 3);
  FIELD(bool, canLog) = false;  // each step
  List<int> daysToComplete;

  std::function<int(ShopPricing::UnlockType, int owned)> shopPrice;  // instead of the costs and slopes above

  static void SimulatePlayers(int players);  // the way of the command line
  void UseRulesOfTheGame();
  void Simulate();

 private:
  // What a player owns after so many games, summed over all players.
  struct Milestone {
    int games;
    int cards = 0, items = 0, heroes = 0;
  };

  void Reset();
  void SimulatePlayer();
  void PlayGame();
  void PlayGamesOfDay();
  void GetFreeCurrencyFromDaily();
  void GetFreeCurrencyFromShop();
  void GetFreeCurrencyFromChest();
  void AttemptPurchases();
  void PurchaseCard();
  void PurchaseItem();
  void PurchaseHero();
  bool Purchase(const char* what, int price, int& owned, int& spent, bool& isExhausted);
  int PriceOf(ShopPricing::UnlockType type, int basePrice, int maxPurchases, int owned) const;
  int GetTieredPrice(int basePrice, int maxPurchases, int itemsPurchased) const;
  void ResetShop();
  bool IsComplete() const;
  void Note(int games);  // what the player owns now, at all milestones up to that game
  void Log(const std::string& logString) const;

  int days = 0, hoursPassed = 0, playerCurrency = 0, gamesPlayed = 0;
  int cardCollection = 5, itemCollection = 0, heroCollection = 0;
  int _cardCost = 0, _itemCost = 0, _heroCost = 0;
  bool cardPurchaseExhausted = false, itemPurchaseExhausted = false, heroPurchaseExhausted = false;
  bool dailiesDoneForDay = false, dailyQuestUnlocked = false, chestSpawnsUnlocked = false;
  Held<ChestSpawnData> chestSpawnData;
  int currencyEarnedThroughGames = 0, currencySpentOnCards = 0, currencySpentOnItems = 0,
      currencySpentOnHeroes = 0, freeCurrencyPacksCollected = 0, freeCurrencyFromShopAmount = 0,
      dailyQuestsCompleted = 0, currencyEarnedFromDailyQuests = 0;
  int shopRefreshesUsedPer12h = 0, cardAutoUnlockTimer = 0, itemAutoUnlockTimer = 0;
  List<Milestone> milestones;
  int milestonesPassed = 0;
};
