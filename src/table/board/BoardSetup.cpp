/*
 * Builds the decks for the current mode and starts the table. CoSetup takes the base deck, lets
 * the mode add its boss, difficulty, spells, items and stickers, then shuffles, resets the
 * counters and hands over to the item inventory, the hero and the lanes. Spells and items are
 * first stored as names on the hero, and spellDeck is made from those names, so picking must come
 * before SpellCardsOfHero. The helpers change the shared card data in place, so each step sees the
 * values left by the one before.
 */
#include "app/LoadManager.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/tavern/ClothRollUIController.h"
#include "table/tavern/RollUIAnimationController.h"

// The order of the seeded draws in here is part of the game: a daily run deals the same cards to everybody
// only as long as boss, difficulty, spells, items, stickers and shuffles come in this order.

namespace {

using Deck = List<Held<CardData>>;

// Both ends of a range are included: 6 swords, 6 shields, 9 potions, 9 coins and 19 monsters make
// 49 cards, with three monsters of value 10.
Deck BaseDeck() {
  Deck deck;
  const auto add = [&](CardClass cardClass, int from, int to) {
    for (int value = from; value <= to; ++value) deck.Add(New<CardData>(cardClass, value));
  };
  add(CardClass::sword, 2, 7);
  add(CardClass::shield, 2, 7);
  add(CardClass::potion, 2, 10);
  add(CardClass::coin, 2, 10);
  add(CardClass::monster, 2, 10);
  add(CardClass::monster, 2, 10);
  add(CardClass::monster, 10, 10);
  return deck;
}

HeroData& Hero() { return *CurrentGame().heroData; }

// The pool must not be empty; both callers check this before each pick. Removing the pick keeps
// the same entry from being drawn again.
template <class T>
T PickAndRemove(List<T>& pool) {
  const T picked = ListExtensions::GetRandomWithSeed(pool, Game().generalSeededRandom);
  pool.Remove(picked);
  return picked;
}

// The pool is taken by value, so the picks shorten a private copy. A pool smaller than count
// simply gives fewer spells, and the names are appended to those the hero already has.
void PickSpells(List<Held<CardAbility>> pool, int count) {
  for (; count > 0 && !pool.IsEmpty(); --count) Hero().currentSpellCards.Add(PickAndRemove(pool)->cardName);
}

void PickItems(List<Held<InventoryItemData>> pool, int count) {
  for (; count > 0 && !pool.IsEmpty(); --count)
    Hero().currentInventoryItems.Add(PickAndRemove(pool)->inventoryItemName);
}

// In a daily run everybody picks from the same spells and items, owned or not.
List<Held<CardAbility>> SpellPool(bool isForEverybody) {
  const GameDataManager& data = *GameDataManager::Instance;
  return isForEverybody ? data.GetAllNonClassCardAbilities(false)
                        : data.GetAllUnlockedNonClassCardAbilities(false);
}
List<Held<InventoryItemData>> ItemPool(bool isForEverybody) {
  const GameDataManager& data = *GameDataManager::Instance;
  return isForEverybody ? data.GetAllNonClassItems() : data.GetAllUnlockedNonClassItems();
}

Deck SpellCardsOfHero() {
  Deck cards;
  // A name without a matching ability is skipped, so the deck can be smaller than the list of
  // names.
  for (const SpellName name : Hero().currentSpellCards)
    if (const Held<CardAbility> spell = GameDataManager::Instance->GetCardAbilityWithName(name))
      cards.Add(New<CardData>(CardClass::spell, spell));
  return cards;
}

// The deeper the delve, the more monsters: one each of the values 1 to its level.
void AddDelveMonsters(Deck& deck, int goldPerLevel) {
  Highscores& highscores = *Player().highscores;
  const Held<DeleveHighscore> record = highscores.NeededDelveHighscoreForMode(CurrentMode());
  // At a level of 3 this adds monsters of 1, 2 and 3, and with 5 gold per level the requirement
  // becomes 15. At level 0 there are no extra monsters and the requirement is 0.
  for (int value = 1; value <= record->current; ++value)
    deck.Insert(Chance::Range(0, deck.Count()), New<CardData>(CardClass::monster, value));
  Game().delveGoldRequirement = goldPerLevel * record->current;
}

// The loadout of a challenge, and what its kind changes on the deck.
void ApplyChallenge(Deck& deck) {
  const GameMode::ModeVariant variant = CurrentVariant();
  // The counterpart of the health CoDealHeroCard takes away: at 3 stages each item card gains 2
  // while the hero starts with 6 less.
  if (variant == GameMode::ModeVariant::challengeDeathsDeal)
    for (const Held<CardData>& card : deck)
      if (IsItemClass(card->cardClass)) card->value += std::max(0, SavedChallengeStages() - 1);

  const Held<ChallengeData> challenge = ChallengesManager::Instance->currentChallengeData;
  const bool isBare = variant == GameMode::ModeVariant::challengeBareBones;
  // Replaces the hero's loadout instead of adding to it. The removed names are left out in the
  // bare-bones variant and ignored in the others.
  Hero().currentSpellCards = challenge->heroCardNames.Where(
      [&](SpellName name) { return !isBare || !challenge->removedCardNames.Contains(name); });
  Hero().currentInventoryItems = challenge->heroItemNames.Where(
      [&](ItemName name) { return !isBare || !challenge->removedItemNames.Contains(name); });
}

// Each level of ascension adds a burden.
void ApplyAscension(BoardController& board) {
  // The levels add up, since each test is "at least". Two burdens are applied elsewhere: the lower
  // hero health from level 1 in CoDealHeroCard and the blocked lane slots from level 6 in
  // CoSetupLaneCards.
  const int level = AscensionLevel();
  SeededRandom& random = Game().generalSeededRandom;
  // A function and not a stored list, so each use sees the values and stickers as the earlier
  // levels left them.
  const auto plainMonsters = [&] {
    return board.deck.Where([](const Held<CardData>& card) {
      return card->cardClass == CardClass::monster && card->cardBossType == BossType::none;
    });
  };
  if (level >= 2) {
    for (const Held<CardData>& card : board.deck) {
      if (card->cardClass == CardClass::monster) ++card->value;
      if (IsItemClass(card->cardClass)) --card->value;
    }
  }
  // Reads the values after the shift for level 2, so moving this step would mark different
  // monsters.
  if (level >= 3)
    for (const Held<CardData>& monster : plainMonsters())
      if (monster->value == 10) board.AddStickerDataToCardData(monster);
  if (level >= 8) {
    // The monsters marked for level 3 are passed over, so the boss sticker goes to one without a
    // sticker; if there is none, nothing is drawn.
    const Deck unmarked =
        plainMonsters().Where([](const Held<CardData>& card) { return card->stickerData.IsEmpty(); });
    if (!unmarked.IsEmpty())
      board.AddBossStickerDataToCardData(ListExtensions::GetRandomWithSeed(unmarked, random));
  }
  // Applies to the fifth and sixth decks. The potions are listed again after each removal, and at
  // most three remain: five potions lose two.
  if (level >= 9 && (board.currentDeckIndex == 4 || board.currentDeckIndex == 5)) {
    const auto potions = [&] {
      return board.deck.Where(
          [](const Held<CardData>& card) { return card->cardClass == CardClass::potion; });
    };
    while (potions().Count() >= 4) board.deck.Remove(ListExtensions::GetRandomWithSeed(potions(), random));
  }
}

// What is counted while a deck is dealt: when a boss, a spell, a chest or a crate is due.
void BeginCounting(BoardController& board) {
  board.bossSpawnCounter = 0;
  board.totalDeckSize = float(board.deck.Count() + board.spellDeck.Count() + board.bossDeck.Count());
  board.spawnBossFrequency = board.GetBossFrequency(board.deck.Count(), board.bossDeck.Count());
  board.bossSpawned = false;
  board.chestSpawnCounter = 0;
  board.spawnChestAfterDeckPercentDealt = 0.75f;
  board.chestSpawned = false;
  board.cardsDealt = 0;
  board.spellFrequency = board.GetSpellFrequency(board.deck.Count(), board.spellDeck.Count());
  board.coinDrawChanceCounter = 0;
  board.crateSpawnCounter = 0;
  board.crateSpawnTrigger = Chance::Range(7, 15);
  board.currentCardActions = board.maxCardActions;
  board.revealedMonsterCards = 0;
  board.discoveredSpells.Clear();
  board.cardsSold.Clear();
  board.weakenIsActive = false;
  board.monstersDefeatedThisActionAmount = 0;
}

}  // namespace

// Gives 0 without a saved challenge, which is why the callers guard "stages - 1" with a maximum of
// 0.
int SavedChallengeStages() {
  const Held<ChallengeData> saved = ChallengesManager::Current();
  return saved ? saved->Games() : 0;
}

Co BoardController::CoSetup(bool isNextDeck) {
  using enum GameMode::Mode;
  const GameMode::Mode mode = CurrentMode();
  const bool isHard = CurrentGame().difficulty != 0;
  Items().ClearInventoryItems();
  Items().CheckLockedSlots();
  // Lifting the overlay runs beside the rest of the setup, and is left out between the decks of a
  // run.
  if (!isNextDeck && LoadManager::Instance)
    Start(LoadManager::Instance, LoadManager::Instance->CoHideLoadOverlay(350, true));
  Log("SETUP: " + NameOf(mode));

  deck = BaseDeck();
  if (HasSeveralDecks(mode)) {
    // currentDeckIndex must be a valid index into the generated decks.
    deck = GenerateDecks(deck)[currentDeckIndex];
  } else {
    currentDeckIndex = 4;  // a single deck is played by the rules of a run's fifth
  }
  switch (mode) {
    case classic:
    case classicDelve:
      // The shared pool is used for a daily classic run; a delve picks from what is unlocked.
      PickSpells(SpellPool(mode == classic && IsDaily()), 5);
      spellDeck = SpellCardsOfHero();
      if (mode == classicDelve) AddDelveMonsters(deck, 5);
      break;

    case classicConstructed:
      spellDeck = SpellCardsOfHero();
      break;

    case classicDraft:
    case standardDraft:
      if (mode == standardDraft) {
        AddBossCard();
        if (isHard) SetDeckDifficulty(-1);
      }
      spellDeck.Clear();
      // Setup pauses here until the player has drafted. spellDeck is filled in the callback
      // because the hero's spell names are not complete before that.
      co_await CoSpellDraft([this](const List<Held<CardAbility>>&) { spellDeck = SpellCardsOfHero(); });
      if (mode == standardDraft) co_await CoItemDraft();
      break;

    case standard:
      if (CurrentVariant() == GameMode::ModeVariant::challengeBossRush)
        AddBossCards();
      else
        AddBossCard();
      if (CurrentGame().difficulty >= 2) SetDeckDifficulty(-1);
      if (IsChallenge(CurrentVariant())) {
        ApplyChallenge(deck);
      } else {
        PickSpells(SpellPool(IsDaily()), 4);
        PickItems(ItemPool(IsDaily()), 4);
      }
      spellDeck = SpellCardsOfHero();
      break;

    case standardDelve:
      AddBossCard();
      bossDeck.First()->value = 13;
      PickSpells(SpellPool(false), 4);
      spellDeck = SpellCardsOfHero();
      PickItems(ItemPool(false), 4);
      AddDelveMonsters(deck, 15);
      break;

    case standardConstructed:
      AddBossCard();
      if (isHard) SetDeckDifficulty(-1);
      spellDeck = SpellCardsOfHero();
      break;

    case advanced:
    case expert:
    case ascension:
      spellDeck = SpellCardsOfHero();
      AddBossCard();
      if (mode == ascension)
        SetDeckDifficulty(2);
      else if (isHard)
        SetDeckDifficulty(-1);
      if (mode == expert && isHard) AddStickers();
      // Comes after SetDeckDifficulty, so the burdens work on the values that call leaves behind.
      if (mode == ascension) ApplyAscension(*this);
      break;
  }

  SeededRandom& random = Game().generalSeededRandom;
  ExtensionMethods::ShuffleWithSeed(deck, random);
  ExtensionMethods::ShuffleWithSeed(spellDeck, random);
  BeginCounting(*this);
  for (const Ref<LaneController>& lane : lanes) lane->Setup();
  // Resets the cloth before the deal; CoSetupLaneCards moves it to 1 again from ascension level 6.
  Game().clothRollUIController->SetRollAnimToOffset(0);

  if (!isNextDeck) co_await Game().rollUIAnimationController->CoDisplayRollAnimation();
  co_await Items().CoSetupItemInventory();
  co_await Game().CoCreateDeckCards(true, -1);
  // Not awaited, so the hero flies in while the lanes are being dealt.
  Start(this, CoDealHeroCard());
  co_await CoSetupLaneCards();
}
