#include <gtest/gtest.h>

#include <set>
#include <sstream>

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/DateTime.h"
#include "platform/base/Json.h"
#include "platform/motion/Tweens.h"
#include "platform/objects/Stage.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameSaveData.h"
#include "playerdata/GameState.h"
#include "playerdata/Player.h"
#include "support/RandomPlayer.h"
#include "support/Wanted.h"
#include "support/WhatIf.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/SpellSteps.h"
#include "table/warning/DeathWarningController.h"

namespace {

// Who heeds the warning before a deadly move dies only by what nobody can know, and who doesn't heed it dies.
//
// A player in any mode, with any hero, items, spells and stickers, asks before each move as his finger does.
// Then the move is played out in a copy of the game. Did it kill without a warning, it is played again with
// other dice and other hidden cards: if it never ends well, it could have been known. Deadly moves are then
// left alone, so that a single run shows many.
struct HeededWarningTest : testing::Test {
  using Move = RandomPlayer::Move;
  enum class Warning { None, Unavoidable, Sure, Uncertain };  // the first two say nothing

  static List<Move> AllMoves(const Ref<Card>& card) {
    List<Move> moves;
    for (int target = -1; target < 8; ++target)
      moves.Add({card, target < 4 ? target : -1, target < 4 ? -1 : target - 4});
    return moves;
  }
  // Holds the card there.
  static CardActionStatus Aim(const Move& move) {
    Board().SetDragTarget(move.Target());
    Game().currentlyDraggedCard = move.card;
    return Game().deathWarningController->GetCardActionStatus(move.card);
  }
  static bool IsCast(const Move& move) {
    const bool isCast = Aim(move).hasTriggeredSpellAction;
    Game().currentlyDraggedCard = nullptr;
    return isCast;
  }

  Warning Ask(const Move& move) {
    if (Aim(move).hasTriggeredSpellAction) spellsCast.insert(move.card->cardData->cardAbility->cardName);
    const auto answer = std::make_shared<bool>();
    DeathWarningController& warning = *Game().deathWarningController;
    Start(Game().deathWarningController,
          warning.CoCheckForDeathWarning([answer](bool mustWarn) { *answer = mustWarn; }, move.card));
    Game().currentlyDraggedCard = nullptr;
    if (!*answer) return Warning::None;
    if (warning.IsUnavoidable()) return Warning::Unavoidable;
    return warning.spellCheckHasNoCertainOutcome ? Warning::Uncertain : Warning::Sure;
  }

  // All on which a question could leave a trace: the run as it is saved, what else the cards know, the
  // picture, what moves, and what chance will bring.
  static std::string Everything() {
    Game().gameSaveController->SaveGameState();
    std::string all = DescribeBoard() + ToJson(CurrentGame().gameSaveData);
    List<Ref<Card>> cards = Spells().GetAllLaneCards();
    cards.AddAll(Spells().GetAllPlayerSlotCards());
    cards.Add(Board().heroCard);
    for (const Ref<Card>& card : cards)
      all += "\n" + ToJson(card->cardData) + ToJson(card->GetCardSaveData()) + NameOf(card->cardSlotType);
    SubtractiveGenerator luck = ExtensionMethods::rng();
    for (const int64_t number : {int64_t(luck.Next()), int64_t(Chance::Range(0, INT32_MAX)),
                                 int64_t(Tweens::Count()), Stage::ChangeCount()})
      all += " " + std::to_string(number);
    return all;
  }
  // About all that he could try.
  void AskWithoutTrace() {
    List<Ref<Card>> cards = Spells().GetAllTopCards().Where(IsRevealed);
    cards.AddAll(Spells().GetAllPlayerSlotCards());
    const auto records = [] { return Player().GetSaveFileJson(); };
    Chance::SetSeed(1);
    const std::string before = Everything(), recordsBefore = records();
    for (const Ref<Card>& card : cards)
      for (const Move& move : AllMoves(card)) {
        Chance::SetSeed(1);
        warnings += Ask(move) > Warning::Unavoidable;
        ++moves;
        ASSERT_EQ(Everything(), before)
            << "FROM=" << seed << " SEEDS=1\n  " << Table() << "\n  " << move.Text();
      }
    ASSERT_EQ(records(), recordsBefore) << "FROM=" << seed << " SEEDS=1\n  " << Table();
  }

  // ---- what would happen
  static Held<CardData> AnyCard(SeededRandom& random) {
    using enum CardData::CardClass;
    static const List<CardClass> classes{monster, monster, sword, shield, potion, coin};
    return New<CardData>(classes[random.Next(classes.Count())], 1 + random.Next(8));
  }
  // What the player can't know is different.
  static void ChangeLuck(int seed) {
    Chance::SetSeed(uint64_t(seed));
    ExtensionMethods::rng() = SubtractiveGenerator(seed);
    SeededRandom random(seed);
    for (const Ref<Card>& card : Spells().GetAllLaneCards())
      if (card->isHidden) card->Setup(AnyCard(random), false);
    for (auto* deck : {&Board().deck, &Board().bossDeck})
      for (Held<CardData>& card : *deck) card = AnyCard(random);
    for (const Ref<Card>& card : Spells().GetAllRevealedLaneAndSlotCards())
      if (card->HasSticker(StickerName::mimic, true)) card->SetCardValue(1 + random.Next(5));
  }
  // The next run may have begun before the move has answered: he is watched all the time.
  void WatchHero() {
    hasDied = false;
    run->meanwhile = [this] { hasDied = hasDied || (GameController::Instance && Game().heroIsDead); };
  }
  bool IsDead() {
    for (int tenths = 0; run->IsOver() && !hasDied && tenths < 50; ++tenths)
      run->Wait(0.1f);  // what he carries may still strike
    return hasDied;
  }
  std::string Play(const Move& move, int otherLuck = 0) {
    return WhatIf([&] {
      WatchHero();
      if (otherLuck) ChangeLuck(otherLuck);
      run->Move(move.card, move.Target());
      const bool isOver = run->IsOver(), isDead = IsDead();
      if (!run->Errors().empty()) return run->Errors();
      if (isDead) return "dies: " + Table();
      return isOver ? "lives, and has won" : "lives: " + Table();
    });
  }
  bool CouldBeKnown(const Move& move) {
    for (int luck = 1; luck <= 60; ++luck)
      if (!Play(move, luck).starts_with("dies")) return false;
    return true;
  }

  // What else he can do against the last monster; "" when he dies of it whatever he tries.
  std::string WayOut() {
    for (int luck = 1; luck <= 20; ++luck) {
      const std::string moves = WhatIf([&] {
        WatchHero();
        const Ref<Card> last = Spells().GetAllLaneCards().First();
        RandomPlayer player(*run, luck);
        player.isChecking = false;
        for (bool isGoingOn = true; isGoingOn && !run->IsOver() && IsInPlay(last);)
          isGoingOn = player.PlayMove();
        return IsDead() ? "dies" : player.log;
      });
      if (moves != "dies") return moves.empty() ? "it has come to no end" : moves;
    }
    return "";
  }

  static std::string Table() {
    std::string all;
    for (const Ref<LaneController>& lane : Board().lanes) {
      for (const Ref<Card>& card : lane->currentLaneCards) all += RandomPlayer::Name(card) + " ";
      all += lane->blockedSlotsOffset ? "(" + std::to_string(lane->blockedSlotsOffset) + " closed) | " : "| ";
    }
    for (const Ref<PlayerCardSlot>& slot : Board().playerCardSlots)
      if (slot->playerCardSlotType != SlotType::hero) all += RandomPlayer::Name(slot->currentCard) + ", ";
    all += "health " + std::to_string(Board().heroCard->health) + "/" +
           std::to_string(Board().heroCard->maxHealth) + ", actions " +
           std::to_string(Board().currentCardActions) + ", deck " + std::to_string(Board().deck.Count()) +
           ",";
    for (const Ref<InventoryItem>& icon : Items().inventoryItems) {
      const ItemName item = icon->inventoryItemData->inventoryItemName;
      all += " " + NameOf(item) + (CanUseItem(item) ? "" : "~");
    }
    return all;
  }

  // ---- the player
  // Weak, at the end of his turn and among many cards there is more to die of.
  void ChangeHero() {
    const Ref<Card> hero = Board().heroCard;
    hero->health = 1 + random.Next(random.Next(2) ? 5 : hero->maxHealth + 4);
    if (random.Next(2)) Board().currentCardActions = 1;
    const Held<CardData> card = AnyCard(random);
    if (const List<Ref<LaneController>> open = OpenLanes(); open.Count() > 1)
      run->Put(Board().lanes.IndexOf(open[random.Next(open.Count())]), card->cardClass, card->value);
  }
  // Each question brings the next spell and the next item, so that none is left out.
  void ChangeLoadout() {
    const int number = seed * questions + asked;
    List<Held<InventoryItemData>> items = GameDataManager::Instance->itemDataBase.Where(
        [](const Held<InventoryItemData>& item) { return item->inventoryItemName != ItemName::none; });
    Items().ClearInventoryItems();
    run->GiveItem(items.TakeAt(number % items.Count())->inventoryItemName);
    while (Items().inventoryItems.Count() < 5)
      run->GiveItem(items.TakeAt(random.Next(items.Count()))->inventoryItemName);
    Board().revealedMonsterCards %= InventoryController::monstersPerBolt;  // as if he had always had them

    List<SlotType> hands{SlotType::leftHand, SlotType::rightHand};
    const List<Held<CardAbility>>& spells = GameDataManager::Instance->cardAbilityDataBase;
    const SlotType hand = hands.TakeAt(random.Next(2));
    FindCasts(run->PutSpell(spells[number % spells.Count()]->cardName, hand));
    if (random.Next(2))
      run->Put(hands.First(), random.Next(2) ? CardClass::sword : CardClass::shield, 1 + random.Next(8));
  }
  // Other cards lie on top until there are some, and full lanes get room.
  void FindCasts(const Ref<Card>& spell) {
    for (int tries = 0; tries < 200; ++tries) {
      casts = AllMoves(spell).Where(IsCast);
      if (!casts.IsEmpty()) return;
      const Ref<LaneController> lane = Board().lanes[random.Next(4)];
      if (const Ref<Card> top = lane->TopCard()) top->Setup(AnyCard(random), false);
      if (!lane->HasSpaceForCard() && lane->currentLaneCards.Count() > 1)
        lane->currentLaneCards.First()->RemoveCard();
    }
  }
  // It is all that he sees.
  Ref<Card> PutLastMonster() {
    for (const Ref<LaneController>& lane : Board().lanes) lane->ClearCards();
    for (const SlotType slot : {SlotType::leftHand, SlotType::rightHand, SlotType::backpack})
      Board().GetPlayerCardSlot(slot)->ClearCard();
    if (random.Next(2)) Board().deck.Clear();
    return run->Put(random.Next(4), CardClass::monster, 1 + random.Next(12));
  }

  bool IsWilling(const Move& move) {
    const Warning warning = Ask(move);
    const bool isWarned = warning > Warning::Unavoidable;
    std::string outcome = Play(move);
    const bool kills = outcome.starts_with("dies");
    const auto report = [&](const char* what) {
      ++faults;
      ADD_FAILURE() << what << ": FROM=" << seed << " SEEDS=1\n  " << NameOf(CurrentMode()) << " "
                    << NameOf(CurrentVariant()) << ": " << Table() << "\n  " << move.Text() << "\n  "
                    << outcome;
    };
    if (!kills && !outcome.starts_with("lives")) report("it has come to no end");
    if (warning == Warning::Sure && !kills) report("a false alarm");
    if (kills && warning == Warning::None && CouldBeKnown(move)) report("no warning");
    if (warning == Warning::Unavoidable && !(outcome = WayOut()).empty()) report("no warning, but a way out");
    ++moves;
    deaths += kills;
    surprises += kills && warning == Warning::None;
    unavoidable += warning == Warning::Unavoidable;
    warnings += isWarned;
    doubts += warning == Warning::Uncertain;
    idleDoubts += isWarned && !kills;
    return !kills && !isWarned;
  }

  // About a cast, about the last monster of a deck, and from now on about all that he thinks of.
  void AskInDanger(RandomPlayer& player) {
    IsWilling(casts[random.Next(casts.Count())]);
    if (asked == questions - 1) IsWilling({PutLastMonster(), -1, int(SlotType::hero)});
    player.isWilling = [this](const Ref<Card>& card, int lane, int slot) {
      return IsWilling({card, lane, slot});
    };
  }

  void PlayRun() {
    random = SeededRandom(seed);
    const auto any = [&](const auto& list) { return list[random.Next(list.Count())]; };
    RunStart start;
    start.mode = GameMode::Mode(seed % ValuesOf<GameMode::Mode>().Count());
    if (random.Next(4) == 0) start.variant = any(ValuesOf<GameMode::ModeVariant>());
    start.hero = any(ValuesOf<HeroName>().Where([](HeroName hero) { return hero != HeroName::Knight; }));
    start.difficulty = random.Next(11);

    DateTime::SetTestTime(DateTime::Of(2027, 1, 1).AddSeconds(seed * 86400LL));  // it can be played alone
    RunFixture fixture(seed);
    run = &fixture;
    Player().highscores->GetAscensionHighscoreForHero(start.hero)->current = 1 + random.Next(10);
    for (asked = 0; asked < questions;) PlayDeck(start);
  }
  // Begins to ask somewhere in it.
  void PlayDeck(const RunStart& start) {
    run->Begin(start, seed + asked);
    if (start.mode >= GameMode::Mode::advanced) Board().currentDeckIndex = random.Next(5);
    for (int bosses = random.Next(4); bosses > 0; --bosses)
      Board().InsertIntoDeck(Board().GetRandomBossCard());
    for (const Held<CardData>& card : Board().deck)
      if (random.Next(3) == 0) Board().AddStickerDataToCardData(card);
    RandomPlayer player(*run, seed + asked);
    player.isChecking = false;
    if (random.Next(3)) player.TakeAnything();

    for (int wait = random.Next(60); asked < questions && !run->IsOver(); --wait) {
      if (wait <= 0) {
        ChangeHero();
        ChangeLoadout();
        if (casts.IsEmpty()) return;  // the spell needs another table
        isOnlyAsking ? AskWithoutTrace() : AskInDanger(player);
        EXPECT_EQ(run->Errors(), "") << "FROM=" << seed << " SEEDS=1";
        ++asked;
      }
      if (wait > 0 || isOnlyAsking) Board().heroCard->health = 99;
      if (!player.PlayMove()) return;
    }
  }
  // Those that no player has tried.
  std::string SpellsLeftOut() const {
    std::string all;
    for (const SpellName spell : ValuesOf<SpellName>())
      if (spell != SpellName::none && !spellsCast.contains(spell)) all += NameOf(spell) + " ";
    return all;
  }

  static constexpr int questions = 8;  // a run
  RunFixture* run = nullptr;
  SeededRandom random{1};
  int seed = 1, asked = 0;
  bool isOnlyAsking = false, hasDied = false;
  List<Move> casts;  // of the one in his hand
  std::set<SpellName> spellsCast;
  int moves = 0, deaths = 0, surprises = 0, unavoidable = 0;
  int warnings = 0, doubts = 0, idleDoubts = 0, faults = 0;
};

TEST_F(HeededWarningTest, AQuestionLeavesNoTrace) {
  isOnlyAsking = true;
  const int first = Wanted("FROM", 1), runs = Wanted("SEEDS", 11);
  for (seed = first; seed < first + runs && !HasFatalFailure(); ++seed) PlayRun();
  std::printf("%d questions, %d warnings\n", moves, warnings);
  if (runs <= 10) return;
  EXPECT_GT(warnings, runs);
  EXPECT_EQ(SpellsLeftOut(), "");
}

TEST_F(HeededWarningTest, DiesOnlyByWhatNobodyCanKnow) {
  const int first = Wanted("FROM", 1), runs = Wanted("SEEDS", 11);
  for (seed = first; seed < first + runs; ++seed) {
    PlayRun();
    std::printf(
        "until run %d: %d moves, %d of them deadly, %d of those a surprise and %d unavoidable; %d warnings, "
        "%d of them uncertain and %d for nothing; %d faults\n",
        seed, moves, deaths, surprises, unavoidable, warnings, doubts, idleDoubts, faults);
  }
  if (runs <= 10) return;
  EXPECT_GT(deaths, runs);
  EXPECT_EQ(SpellsLeftOut(), "");
}

}  // namespace
