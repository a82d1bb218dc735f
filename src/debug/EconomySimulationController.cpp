/*
 * Plays the economy through for many simulated players and prints averages. Each player starts
 * from a reset state and goes through shop periods of twelve hours: games at the start of a day,
 * daily quests, free offers, then purchases, until every collection is full. Income flows into one
 * purse from which cards, items and heroes are bought in that order. What a player owned is added
 * to milestones shared by all players, and the days needed go into a list; both are averaged at
 * the end. Settings come from the fields, or from the game's own rules if these are loaded before
 * simulating.
 */
#include "debug/EconomySimulationController.h"

#include <climits>
#include <cstdio>

#include "debug/Sample.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "playerdata/BallancingData.h"
#include "playerdata/ChestManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"

DESCRIBE(EconomySimulationController)

namespace {

constexpr int hoursOfDay = 24, hoursOfShop = 12;

// The added one makes the upper end a possible result, so From(1, 100) serves as a percentage
// roll.
int From(int least, int most) { return Chance::Range(least, most + 1); }

std::string Line(const char* pattern, std::initializer_list<int> numbers) {
  return Format(pattern, List<int>(numbers).Select([](int number) { return std::to_string(number); }));
}

}  // namespace

// Hides the global function of the same name within the class. Steps go through here and can be
// silenced, while results call ::Log and are logged whatever canLog says.
void EconomySimulationController::Log(const std::string& logString) const {
  if (canLog) ::Log(logString);
}

// What the shop asks for, and what chests hold once the first days are over: quests and the shop's free
// offers give chests.
void EconomySimulationController::UseRulesOfTheGame() {
  using enum ShopPricing::UnlockType;
  // Hero bands are asked for by the number of the next hero, hence the added one: with none
  // bought, the price is that of hero 1. The other kinds pass the count already owned.
  shopPrice = [](ShopPricing::UnlockType type, int owned) {
    return type == Hero ? ShopPricing::GetBandPrice(owned + 1, ShopPricing::HeroGoldBands)
                        : ShopPricing::GetPriceGold(type, owned);
  };
  // Free starters are left out, as the simulated player begins with no heroes and buys each one
  // that counts.
  heroCollectionMax = GameDataManager::Instance->GetAllHeroes().Count() - ShopPricing::FreeStarterHeroes;
  const ChestManager& chests = *ChestManager::Instance;
  const auto [small, medium, large] = chests.goldBandWeights;
  const auto sum = [](const ChestManager::IntRange& band) { return band.min + band.max; };
  // The average chest: the middle of each band, weighted by how often it comes. Adding min and max
  // gives twice the middle, which the 2 in the divisor makes good. With weights 1, 1, 2 and bands
  // 10 to 20, 30 to 50, 60 to 100 this is (30 + 80 + 320) / 8 = 53.75, kept as 53.
  freeCurrencyChest =
      (small * sum(chests.goldSmall) + medium * sum(chests.goldMedium) + large * sum(chests.goldLarge)) /
      (2 * (small + medium + large));
  freeCurrencyPackValue = freeCurrencyDailyQuestValue = freeCurrencyChest;
  freeCurrencyPackValueSpawnChance = chests.phase2.gold;
  // Combines finishing the quest with its chest holding gold: 75 percent and a gold chance of 40
  // give 30. The field is scaled in place, so a second call on the same object would lower it
  // again.
  chanceToCompleteDaily = chanceToCompleteDaily * chests.phase2.gold / 100;
}

void EconomySimulationController::SimulatePlayers(int players) {
  const SampleFolder folder;  // whoever runs this may also play
  // The loop is stepped by hand until player and game data are ready, because the rules loaded
  // below read heroes and chests from them.
  Loop::StartWithoutScreen();
  LogOutput::SetEnabled(false);
  Create("Managers");
  while (!Player().isInit || !GameDataManager::Instance->isInit) Loop::Skip();
  LogOutput::SetListener([](const std::string& line, bool isError) {  // the results: not among the errors
    if (!isError) std::puts(line.c_str());
  });
  const Held<EconomySimulationController> tool = New<EconomySimulationController>();
  tool->simulations = players;
  tool->UseRulesOfTheGame();
  tool->Simulate();
  LogOutput::SetListener({});
  Loop::End();
}

// ---------------------------------------------------------------- all players

void EconomySimulationController::Simulate() {
  daysToComplete.Clear();
  // Must stay in ascending order, as Note stops at the first milestone not yet reached.
  milestones = {{10}, {50}, {200}};
  for (int i = 0; i < simulations; ++i) SimulatePlayer();
  // Without players there is nothing to average, and the divisions below would be by zero.
  if (simulations <= 0) return;

  const float sum = float(daysToComplete.Sum([](int each) { return each; }));
  const int average = RoundHalfEven(sum / float(simulations));
  ::Log(Line("Average Completion Time: {0} Days from {1} simulations.", {average, simulations}));
  for (const Milestone& owned : milestones)
    ::Log(Line("After {0} games: {1} of {2} cards, {3} of {4} items, {5} of {6} heroes",
               {owned.games, RoundHalfEven(float(owned.cards) / float(simulations)), cardCollectionMax,
                RoundHalfEven(float(owned.items) / float(simulations)), itemCollectionMax,
                RoundHalfEven(float(owned.heroes) / float(simulations)), heroCollectionMax}));
  ::Log(Line("Currency spend on cards: {0}", {currencySpentOnCards}));
  ::Log(Line("Currency spend on items: {0}", {currencySpentOnItems}));
  ::Log(Line("Currency spend on heroes: {0}", {currencySpentOnHeroes}));
  ::Log(Line("Currency from games: {0}", {currencyEarnedThroughGames}));
  ::Log(Line("Free currency from shop: {0}", {freeCurrencyFromShopAmount}));
  ::Log(Line("Free currency from dailies: {0}", {currencyEarnedFromDailyQuests}));
  ::Log(Line("Full unlock cost: {0}", {currencySpentOnCards + currencySpentOnItems + currencySpentOnHeroes}));
}

void EconomySimulationController::Reset() {
  days = hoursPassed = playerCurrency = gamesPlayed = 0;
  // Five cards are owned from the start, so with a maximum of 50 there are 45 left to get.
  cardCollection = 5;
  itemCollection = heroCollection = 0;
  _cardCost = cardCost;
  _itemCost = itemCost;
  _heroCost = heroCost;
  ResetShop();
  dailyQuestUnlocked = chestSpawnsUnlocked = false;
  // Cleared for each player, so after a run these counters tell of the last player alone, unlike
  // the milestones.
  currencyEarnedThroughGames = currencySpentOnCards = currencySpentOnItems = currencySpentOnHeroes =
      freeCurrencyPacksCollected = freeCurrencyFromShopAmount = dailyQuestsCompleted =
          currencyEarnedFromDailyQuests = 0;
  milestonesPassed = 0;
}

// Each kind can be bought once per shop; clearing the flags stands for new goods.
void EconomySimulationController::ResetShop() {
  cardPurchaseExhausted = itemPurchaseExhausted = heroPurchaseExhausted = false;
}

// A bonus may lift a count past its maximum.
bool EconomySimulationController::IsComplete() const {
  return cardCollection >= cardCollectionMax && itemCollection >= itemCollectionMax &&
         heroCollection >= heroCollectionMax;
}

void EconomySimulationController::Note(int games) {
  // The index moves on with each milestone noted, so a player is counted once in each, however
  // often this is called.
  for (; milestonesPassed < milestones.Count() && milestones[milestonesPassed].games <= games;
       ++milestonesPassed) {
    Milestone& milestone = milestones[milestonesPassed];
    // Capped, so that an extra item from a bonus cannot lift the average above the maximum.
    milestone.cards += std::min(cardCollection, cardCollectionMax);
    milestone.items += std::min(itemCollection, itemCollectionMax);
    milestone.heroes += std::min(heroCollection, heroCollectionMax);
  }
}

// ---------------------------------------------------------------- one player

void EconomySimulationController::SimulatePlayer() {
  Reset();
  dailiesDoneForDay = false;
  chestSpawnData = New<ChestSpawnData>();
  // The shop is renewed by itself every twelve hours, and by the player now and then between: no time passes
  // then.
  for (bool hasTimePassed = true;;) {
    // Hours go 0, 12, 24, so every second period begins a day, the first at hour 0. Without
    // hasTimePassed, a manual refresh at hour 24 would begin the same day again.
    if (hasTimePassed && hoursPassed % hoursOfDay == 0) {
      dailiesDoneForDay = false;
      ++days;
      Log(Line("Day {0} Begins! ----------------------", {days}));
      PlayGamesOfDay();
    }
    // Checked on every turn, so quests unlocked by a purchase are still done on that same day.
    if (!dailiesDoneForDay && dailyQuestUnlocked) {
      dailiesDoneForDay = true;
      const int before = playerCurrency;
      for (int quest = 0; quest < 3; ++quest) GetFreeCurrencyFromDaily();
      Log(Line("Currency from Daily: {0}", {playerCurrency - before}));
    }
    if (hasTimePassed) GetFreeCurrencyFromShop();
    AttemptPurchases();
    // The only way out of the loop: income has to be able to cover the prices, or it never ends.
    if (IsComplete()) break;

    ResetShop();
    // Time passes only when the manual refreshes are used up. A draw of 2 gives two turns at the
    // same hour, counting down to 0, and then the next twelve hours.
    hasTimePassed = shopRefreshesUsedPer12h < 1;
    if (hasTimePassed) {
      hoursPassed += hoursOfShop;
      Log(Line("Auto Shop Refresh @ {0} hours.", {hoursPassed}));
      shopRefreshesUsedPer12h = From(minShopRefreshesUsedPer12h, maxShopRefreshesUsedPer12h);
    } else {
      Log("Manual Shop Refresh Used.");
      --shopRefreshesUsedPer12h;
      // The next turn tries the same shop again before it is renewed; the flags keep a kind bought
      // here from being bought twice.
      AttemptPurchases();
    }
  }
  // Fills the milestones this player never reached with his full collection: whoever finishes
  // after 120 games still counts at 200.
  Note(INT_MAX);
  daysToComplete.Add(days);
}

void EconomySimulationController::PlayGamesOfDay() {
  const int games = From(minGamesPerDay, maxGamesPerDay), before = playerCurrency;
  for (int game = 0; game < games; ++game) {
    PlayGame();
    // Noted after each game and before the day's shopping, so a milestone shows what was owned
    // when that game ended.
    Note(gamesPlayed);
  }
  Log(Line("Currency from {0} games: {1}", {games, playerCurrency - before}));
}

void EconomySimulationController::PlayGame() {
  ++gamesPlayed;
  playerCurrency += currencyPerGame;
  currencyEarnedThroughGames += currencyPerGame;
  // The order matters: the spawn check runs only once chests are unlocked, and the roll for taking
  // the chest, 85 in 100, only when one has spawned.
  if (chestSpawnsUnlocked && chestSpawnData->CheckForChestSpawn() && From(1, 100) <= 85)
    GetFreeCurrencyFromChest();
}

void EconomySimulationController::GetFreeCurrencyFromDaily() {
  if (From(1, 100) >= chanceToCompleteDaily) return;
  playerCurrency += freeCurrencyDailyQuestValue;
  ++dailyQuestsCompleted;
  currencyEarnedFromDailyQuests += freeCurrencyDailyQuestValue;
}

void EconomySimulationController::GetFreeCurrencyFromShop() {
  // A chance of 25 lets the rolls 1 to 25 through.
  if (From(1, 100) > freeCurrencyPackValueSpawnChance) return;
  playerCurrency += freeCurrencyPackValue;
  ++freeCurrencyPacksCollected;
  freeCurrencyFromShopAmount += freeCurrencyPackValue;
  Log(Line("Free currency from shop {0}", {freeCurrencyPackValue}));
}

void EconomySimulationController::GetFreeCurrencyFromChest() {
  using enum ChestSpawnData::ChestSpawnRewardType;
  // The chest is opened whatever it holds; only rewards with gold add to the purse.
  const ChestSpawnData::ChestSpawnRewardType reward = chestSpawnData->OpenChest();
  if (reward != gold && reward != currencyandvariant) return;
  Log(Line("Free currency from CHEST {0} on day {1}", {freeCurrencyChest, days}));
  playerCurrency += freeCurrencyChest;
}

// ---------------------------------------------------------------- the shop

void EconomySimulationController::AttemptPurchases() {
  Log(Line("Player attempts pruchase with currency: {0}", {playerCurrency}));
  // Cards have the first claim on the money, then items, then heroes. With 12 gold and prices of 5
  // each, a card and an item are bought and the 2 left are too few for a hero.
  if (!cardPurchaseExhausted && cardCollection < cardCollectionMax) PurchaseCard();
  if (!itemPurchaseExhausted && itemCollection < itemCollectionMax) PurchaseItem();
  if (!heroPurchaseExhausted && heroCollection < heroCollectionMax) PurchaseHero();
  Log(Line("Collection Cards / Items / Heros: {0} / {1} / {2} - day: {3}",
           {cardCollection, itemCollection, heroCollection, days}));
  Log(Line("Player currency after purchase: {0}", {playerCurrency}));
  // Once unlocked, both stay so until the next player. Cards and items must each reach the mark:
  // 10 for daily quests, 20 for chest spawns.
  dailyQuestUnlocked |= cardCollection >= 10 && itemCollection >= 10;
  chestSpawnsUnlocked |= cardCollection >= 20 && itemCollection >= 20;
}

// The count, the sum spent and the flag come by reference, so one method serves all three kinds.
// When the money is short it changes nothing and returns false.
bool EconomySimulationController::Purchase(const char* what, int price, int& owned, int& spent,
                                           bool& isExhausted) {
  if (playerCurrency < price) return false;
  Log(std::string(what) + Line(" Purchase with cost: {0}", {price}));
  playerCurrency -= price;
  spent += price;
  ++owned;
  // Sets the flag and returns true in one step.
  return isExhausted = true;
}

// Every fourth item brings another one. The same was meant for cards, whose counter nothing raises.
void EconomySimulationController::PurchaseCard() {
  _cardCost = PriceOf(ShopPricing::UnlockType::Card, cardCost, cardCollectionMax, cardCollection);
  if (!Purchase("Card", _cardCost, cardCollection, currencySpentOnCards, cardPurchaseExhausted)) return;
  if (cardAutoUnlockTimer != 4) return;
  cardAutoUnlockTimer = 0;
  ++cardCollection;
}

void EconomySimulationController::PurchaseItem() {
  _itemCost = PriceOf(ShopPricing::UnlockType::Item, itemCost, itemCollectionMax, itemCollection);
  if (!Purchase("Item", _itemCost, itemCollection, currencySpentOnItems, itemPurchaseExhausted)) return;
  // Counts purchases, not items owned. If the fourth one is made with 49 items, it gives 50 and
  // the bonus makes 51. The bonus costs nothing but counts as owned when the next price is worked
  // out.
  if (++itemAutoUnlockTimer != 4) return;
  itemAutoUnlockTimer = 0;
  ++itemCollection;
}

void EconomySimulationController::PurchaseHero() {
  _heroCost = PriceOf(ShopPricing::UnlockType::Hero, heroCost, heroCollectionMax, heroCollection);
  // The result is not needed, as no bonus follows a hero.
  Purchase("Hero", _heroCost, heroCollection, currencySpentOnHeroes, heroPurchaseExhausted);
}

int EconomySimulationController::PriceOf(ShopPricing::UnlockType type, int basePrice, int maxPurchases,
                                         int owned) const {
  // A price function, once set, takes over entirely: base costs, maximums and the three increase
  // values then have no effect on prices.
  return shopPrice ? shopPrice(type, owned) : GetTieredPrice(basePrice, maxPurchases, owned);
}

int EconomySimulationController::GetTieredPrice(int basePrice, int maxPurchases, int itemsPurchased) const {
  return BallancingData::GetTieredPrice(basePrice, maxPurchases, itemsPurchased, slowIncreaseValue,
                                        mediumIncreaseValue, highIncreaseValue);
}
