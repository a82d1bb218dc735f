#include <gtest/gtest.h>

#include <algorithm>

#include "app/WaitOverlay.h"
#include "gamedata/DailyDate.h"
#include "live/weekly/WeeklyItemController.h"
#include "live/weekly/WeeklyLeaderboardMenuController.h"
#include "live/weekly/WeeklyMenuController.h"
#include "live/weekly/WeeklyRewardItemController.h"
#include "live/weekly/WeeklyRewardMenuController.h"
#include "platform/base/Json.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/DailyResultData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "playerdata/WeeklyRewardData.h"
#include "reveals/ChestUnlockMenuController.h"
#include "standins/AdsStandIn.h"
#include "standins/ServerStandIn.h"
#include "support/Country.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/DailyResultMenuController.h"
#include "table/daily/UsernameMenuController.h"
#include "table/run/GameController.h"
#include "table/run/GameSaveController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CardDraftMenuController.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/DraftTile.h"
#include "table/screens/ItemDraftMenuController.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/ResultMenuItemController.h"
#include "table/screens/RoundResultMenuController.h"
#include "table/screens/RunMenu.h"

namespace {

using enum GameMode::Mode;
using Week = WeeklyMenuController;

// A player with an id, on a Wednesday.
struct WeeklyTest : testing::Test, ServerStandIn, RunFixture {
  WeeklyTest() {
    // The date comes first, since storing the week and updating the schedule go by it. On this
    // Wednesday row 2 of the menu is today.
    DateTime::SetTestTime(DateTime::Of(2026, 9, 16, 12));
    Records().userID = "me";
    Records().hasGivenPrivacyConsent = true;
    // This week counts as looked at already. A test that wants an earlier week to be settled has
    // to set currentWeekly back.
    WeeklyRewardData::StoreWeekOf(DateTime::Now());
    // With all heroes unlocked no day is offered as a trial; tests of trials empty this list.
    Player().unlocks->unlockedHeroes = ValuesOf<HeroName>();
    Player().unlocks->pouchState->currentFill = 1000;
    DailyGameManager::Instance->UpdateSchedule();
    Wait(2);
  }
  // Each test has to end without errors, also those in which the server or the network fails.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  // Puts a finished game straight into the server's ranking. It only adds, so a second call for
  // the same day and player makes a second row; a test that wants to replace one clears the
  // ranking first.
  void Play(const DateTime& day, bool isWin, int64_t score = 10, const std::string& who = "me") {
    const Held<DailyHighscore> row = New<DailyHighscore>();
    row->userid = row->username = who;
    row->hasCompletedGame = true;
    row->isWin = isWin;
    row->score = score;
    row->heroEquipmentData = New<HeroEquipmentData>();
    Ranking(day).Add(row);
  }
  // Loads the scene anew, so no menu of an earlier call is in the way, and waits until the
  // rankings can have come.
  Ref<Week> Open() {
    Scenes::Load("MainScene");
    Wait(2);
    const Ref<Week> menu = Create<Week>("WeeklyMenu");
    menu->Display();
    Wait(3);
    return menu;
  }
  // Row 0 is Monday and row 6 is Sunday.
  static Ref<WeeklyItemController> Row(const Ref<Week>& menu, int day) {
    return menu->scrollUI->content->GetAllBelow<WeeklyItemController>()[day];
  }
  // Fills the rankings only. Whether chests come for the week depends on currentWeekly and on what
  // has been paid before.
  void WinWeekOf(const DateTime& anyDay) {
    for (const DateTime& day : WeeklyRewardData::GetWeekDays(anyDay)) Play(day, true);
  }
  // The day's game has ended where there was no network: the server knows only that it has begun.
  void EndUnheard(const DateTime& day, bool isWin) {
    // The player's rows go first, or a finished one could stay beside the unfinished one.
    Ranking(day).RemoveAll([](const Held<DailyHighscore>& row) { return row->userid == "me"; });
    Play(day, false);
    // The row says only that the day has begun; how it ended stands in the result below, which
    // lies in the player's save.
    Ranking(day).Find(IsPlayer)->hasCompletedGame = false;
    const Held<DailyResultData> result = New<DailyResultData>();
    result->date = WriteDailyDate(day);
    result->isWin = isWin;
    Records().untoldDailyResults.Add(result);
    // Saved, so that the result is still there when a test kills the app and starts it again.
    Player().Save();
  }
  // All of last week's games; of the last one, on Sunday, the server hasn't heard.
  DateTime WinLastWeekUnheard() {
    const DateTime sunday = DateTime::Of(2026, 9, 13);
    WinWeekOf(sunday);
    EndUnheard(sunday, true);
    // One week back, so that the week which ended on that Sunday still waits to be settled.
    --Records().currentWeekly;
    return sunday;
  }
  // Opens the menu, which settles past weeks, and returns how many chests that has brought. They
  // are cleared after counting, so a second call sees new ones only and can show that a week isn't
  // paid twice.
  int ChestsOnOpening() {
    RunMenu::isTestThePlayer = true;  // they stay closed
    Open();
    RunMenu::isTestThePlayer = false;
    const int chests = ChestsWaiting();
    Records().pendingChestUnlockData.Clear();
    return chests;
  }
  static int ChestsWaiting() { return Records().pendingChestUnlockData.Count(); }
  static int Gold() { return Player().unlocks->pouchState->currentFill; }
};

TEST_F(WeeklyTest, EverybodyHasTheSameGames) {
  using enum HeroName;
  // Generated from a day in May, the schedule still has to hold January, since it covers the whole
  // year. The table pins down what is drawn: a change in the order of the draws would give a day
  // another game.
  DailyGameManager::Instance->Generate(DateTime::Of(2026, 5, 5));
  const std::tuple<GameMode::Mode, HeroName, int> january[] = {
      {classic, Knight, 0},        {standard, Monk, 5},       {advanced, Froggo, 3},
      {standardDraft, Captain, 2}, {classicDraft, Knight, 0}, {classic, Knight, 0},
      {standardDraft, Ranger, 1},  {standard, Asassin, 4},    {advanced, Magpie, 1},
      {standardDraft, Imp, 5},     {classic, Knight, 0},      {standard, Dwarf, 2}};
  int day = 0;
  for (const auto& [mode, hero, difficulty] : january) {
    const Held<DailyGameData> game = DailyGameManager::Instance->GameOf(DateTime::Of(2026, 1, ++day));
    EXPECT_EQ(std::tuple(game->Mode, game->HeroName, game->Difficulty), std::tuple(mode, hero, difficulty))
        << day;
  }
  for (const auto& [year, days] : {std::pair(2026, 365), std::pair(2028, 366)}) {
    DailyGameManager::Instance->Generate(DateTime::Of(year, 1, 1));
    EXPECT_EQ(DailyGameManager::Instance->dailyGameData.Count(), days);
    // Asked for also while 2026 is the generated year, so GameOf has to find games of other years,
    // too.
    EXPECT_TRUE(DailyGameManager::Instance->GameOf(DateTime::Of(2028, 12, 31)));
  }
}

// A win isn't lost, and a loss is no free second try.
TEST_F(WeeklyTest, ADaysResultCountsAlsoWhenTheAppEndsBeforeItIsTold) {
  const DateTime today = DateTime::Now();
  for (const bool isWin : {true, false})
    for (const bool isOnline : {true, false}) {
      SCOPED_TRACE(std::string(isWin ? "won" : "lost") + (isOnline ? "" : ", without a server at the start"));
      Ranking(today).Clear();
      // What the server knows while a game is being played: a row for the day that isn't
      // completed.
      Play(today, false);
      const Held<DailyHighscore> row = Ranking(today).First();
      row->hasCompletedGame = false;  // he has begun
      Begin({.mode = standard, .variant = GameMode::ModeVariant::daily, .hero = HeroName::Imp});
      // The gold at the end of the run is what the ranking gets as its score.
      Game().gold = 40;
      // Taken now, because the run is over by the time the row is compared.
      const List<SpellName> spells = CurrentGame().heroData->currentSpellCards;
      Start(GameController::Instance, Game().CoGameOver(isWin));
      if (!isOnline) SetTrouble(Trouble::NoConnection);
      // No time passes between the end of the game and this, so the result has to be in the save
      // already.
      KillAndStartAgain();
      Wait(5);
      SetTrouble(Trouble::None);
      const Ref<DailyGameManager> daily = DailyGameManager::Instance;
      // The start couldn't tell the server. The result is told when he goes to play the day, and
      // he stays in the main scene instead of getting a second try.
      if (!isOnline) {
        EXPECT_FALSE(row->hasCompletedGame);
        Start(daily, daily->CoStartDailyGameForDate(today, {}));
        Wait(5);
        EXPECT_EQ(Scenes::Current(), "MainScene");
      }
      EXPECT_TRUE(row->hasCompletedGame);
      EXPECT_EQ(row->isWin, isWin);
      EXPECT_EQ(row->score, 40);
      EXPECT_EQ(row->heroEquipmentData->HeroName, HeroName::Imp);
      EXPECT_EQ(row->heroEquipmentData->cardNames, spells);
      EXPECT_TRUE(Records().untoldDailyResults.IsEmpty());
    }
}

// Else the day would be for sale again, and nothing would happen to whoever buys it.
TEST_F(WeeklyTest, ADaysResultCountsThoughTheServerHasLostItsGame) {
  const DateTime today = DateTime::Now();
  for (const bool startsAgain : {false, true}) {
    SCOPED_TRACE(startsAgain);
    EndUnheard(today, true);
    // Now the server has no row of his at all, and the result is known in his save alone.
    Ranking(today).Clear();
    if (startsAgain) {
      KillAndStartAgain();
    } else {
      const Ref<WeeklyItemController> row = Row(Open(), 2);
      // The day counts as begun and isn't for sale, though the server knows nothing of it. A click
      // then tells the result instead of starting a run, and the row has to be there again.
      EXPECT_EQ(row->buttonType, WeeklyItemController::ButtonType::continuePlay);
      row->playButton->Click();
    }
    Wait(5);
    ASSERT_TRUE(Ranking(today).Find(IsPlayer));
    EXPECT_TRUE(Ranking(today).Find(IsPlayer)->isWin);
    EXPECT_TRUE(Records().untoldDailyResults.IsEmpty());
  }
}

TEST_F(WeeklyTest, TheWeekOfNewYearHasTheGamesOfTwoYears) {
  DailyGameManager& daily = *DailyGameManager::Instance;
  List<std::string> seen;
  // Both days lie in the week from Monday, 28 December, to Sunday, 3 January. The schedule is
  // updated in a different year for each, yet the seven games must be the same.
  for (const DateTime& today : {DateTime::Of(2026, 12, 30, 12), DateTime::Of(2027, 1, 2, 12)}) {
    DateTime::SetTestTime(today);
    daily.UpdateSchedule();
    Wait(2);
    seen.Add("");
    for (const DateTime& day : WeeklyRewardData::GetWeekDays(today)) seen.Last() += ToJson(daily.GameOf(day));
  }
  EXPECT_EQ(seen[0], seen[1]);
}

// One day of each mode, as two players on two sides of the world see it. Only the lane of a card is left to
// chance. The last number stands for all that the run still draws: it is the same when as much was drawn.
TEST_F(WeeklyTest, ADaysCardsAndOffersAreTheSameEverywhere) {
  const auto play = [this](const DateTime& day) {
    // The run and the saves of the player before have to go, or the day would go on where he left
    // it.
    Player().gameState = nullptr;
    Records().activeSaveGames.Clear();
    RunStart::wanted = {};
    DailyGameManager::Instance->Replay(day);
    std::string seen = NameOf(CurrentMode()) + "\n";
    Wait(1);
    // Goes through the drafts as they come, for 60 rounds at most, until the board can be played.
    // The offers of each draft are noted before one is taken.
    for (int i = 0; i < 60 && !Game().canPlay; ++i, Wait(1)) {
      const auto spells = FindComponent<CardDraftMenuController>();
      const auto items = FindComponent<ItemDraftMenuController>();
      if (spells && spells->Answers()) {
        for (const Held<CardAbility>& offer : spells->alreadyDraftedCards)
          seen += NameOf(offer->cardName) + " ";
        // Both players take the tile at the same place, as their heroes would otherwise hold
        // different cards.
        Press(spells->draftItems[1]->object);
      } else if (items && items->Answers()) {
        for (const Held<InventoryItemData>& offer : items->alreadyDraftedItems)
          seen += NameOf(offer->inventoryItemName) + " ";
        Press(items->draftItems[1]->object);
      }
    }
    EXPECT_TRUE(WaitForPlay());
    seen += "\n" + ToJson(CurrentGame().heroData);  // with his spells and items
    List<std::string> dealt;
    for (const Ref<LaneController>& lane : Board().lanes)
      for (const Ref<Card>& card : lane->currentLaneCards) dealt.Add(ToJson(card->cardData));
    // Sorted, because chance may deal the same cards to other lanes. The deck below keeps its
    // order, which has to be the same for both.
    std::sort(dealt.begin(), dealt.end());
    for (const std::string& card : dealt) seen += "\n" + card;
    for (const Held<CardData>& card : Board().deck) seen += "\n" + ToJson(card);
    return seen + "\n" + std::to_string(Game().generalSeededRandom.Next());
  };
  RunMenu::isTestThePlayer = true;
  for (int day = 1; day <= 5; ++day) {
    std::string first;
    for (const auto& [language, hoursEast, country] :
         {std::tuple("English", -11, "en_US"), std::tuple("Japanese", 13, "tr_TR")}) {
      // Turkish has its own upper and lower case for the letter i, which would show if a name went
      // through the rules of the country.
      const Country itsRules(country);
      Localization::SetLanguage(language);
      // It is noon of the same date for both, yet 24 hours lie between them: 11 hours west it is
      // 23:00 UTC of that day, 13 hours east 23:00 UTC of the day before.
      DateTime::SetTestTime(DateTime::Of(2026, 1, day, 12).AddSeconds(-hoursEast * 3600), hoursEast);
      DailyGameManager::Instance->UpdateSchedule();
      // The first player has no items and one slot, the second has all of them. What somebody has
      // unlocked mustn't change the day.
      const bool isNewcomer = hoursEast < 0;
      PlayerUnlocks().unlockedItems.Clear();
      for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
        if (!isNewcomer) PlayerUnlocks().unlockedItems.Add(item->inventoryItemName);
      for (const Held<HeroProgressionData>& hero : PlayerUnlocks().heroProgressionData)
        hero->unlockedSlotIndexes = isNewcomer ? List{0} : List{0, 1, 2, 3, 4};
      Wait(2);
      const std::string seen = play(DailyGameManager::Instance->currentDate);
      // Makes sure that there was something to see; two empty texts would be equal, too.
      EXPECT_GT(std::count(seen.begin(), seen.end(), '\n'), 10) << seen;
      if (first.empty()) first = seen;
      EXPECT_EQ(seen, first);
    }
  }
}

// What a player is offered and dealt on a day, deck after deck, and what he has chosen.
struct Seen {
  // One list for each draft, in the order of its tiles. chosen gets one entry along with it, so
  // the same index belongs to the same draft in both.
  List<List<std::string>> offers;
  std::string cards;
  List<std::string> chosen;
};

// Whoever takes another row, plays with chance or leaves and goes on has the same day as all others; only
// what he holds already isn't offered to him again.
TEST_F(WeeklyTest, ADayIsTheSameWhateverThePlayerDoes) {
  enum class Way { Straight, Rerolls, PlaysWithChance, Leaves };
  const auto goThroughDrafts = [this](Way way, Seen& seen) {
    // Takes both kinds of draft, which share the members used here; names turns the offers of
    // either into texts.
    const auto choose = [&](const auto& draft, const auto& names) {
      if (!draft || !draft->Answers()) return;
      Wait(2);  // he looks at them
      // Noted before any reroll, so that the first offers are compared. The choice is read again
      // afterwards, since the tiles may then show something else.
      seen.offers.Add(names(draft));
      if (way == Way::Rerolls && draft->draftRerolls > 0) {
        Press(draft->rerollButtonText->object->template GetInParents<Button>()->object);
        Wait(2);
      }
      // Straight takes the first tile and all other ways the third, so the hands differ from the
      // first draft on.
      const int tile = way == Way::Straight ? 0 : 2;
      seen.chosen.Add(names(draft)[tile]);
      Press(draft->draftItems[tile]->object);
    };
    for (int i = 0; i < 90 && !Game().canPlay; ++i, Wait(1)) {
      // Stands between two decks of an advanced run and has to be closed before the next drafts
      // come.
      if (const auto result = FindComponent<RoundResultMenuController>(); result && result->Answers())
        Press(result->continueButton->object);
      choose(FindComponent<CardDraftMenuController>(), [](const auto& draft) {
        return draft->alreadyDraftedCards.Select([](const auto& spell) { return NameOf(spell->cardName); });
      });
      choose(FindComponent<ItemDraftMenuController>(), [](const auto& draft) {
        return draft->alreadyDraftedItems.Select(
            [](const auto& item) { return NameOf(item->inventoryItemName); });
      });
    }
  };
  const auto play = [&](const DateTime& day, Way way) {
    Seen seen;
    DailyGameManager& daily = *DailyGameManager::Instance;
    Records().activeSaveGames.Clear();
    daily.Replay(day);
    Wait(1);
    // An advanced run has three decks, and what happens in one of them mustn't change those after
    // it.
    const int decks = CurrentMode() == advanced ? 3 : 1;
    for (int deck = 1; deck <= decks; ++deck) {
      goThroughDrafts(way, seen);
      EXPECT_TRUE(WaitForPlay());
      const auto look = [&](const Held<CardData>& card) {
        // Which spells lie in the deck depends on his choices, so only their places are compared.
        seen.cards += card->cardClass == CardClass::spell ? "a spell\n" : ToJson(card) + "\n";
      };
      seen.cards += NameOf(CurrentGame().heroData->heroName) + "\n";
      for (const Ref<LaneController>& lane : Board().lanes)
        for (const Ref<Card>& card : lane->currentLaneCards) look(card->cardData);
      for (const auto& pile : {Board().bossDeck, Board().deck, Board().spellDeck})
        for (const Held<CardData>& card : pile) look(card);
      if (deck == decks) break;
      // Uses up some chance in the middle of the run; the decks and offers that follow mustn't
      // shift because of it.
      if (way == Way::PlaysWithChance) Board().AddStickerToCard(Top(0));
      // The rest of the run then comes from the save, reached through the daily game as a player
      // would.
      if (way == Way::Leaves) {
        Scenes::Load("MainScene");
        Wait(2);
        Start(&daily, daily.CoStartDailyGameForDate(day, {}));
        Wait(2);
        EXPECT_TRUE(WaitForPlay());
      }
      // Wins the deck, which leads on to the next one. After the last deck the loop has ended
      // before this.
      Start(GameController::Instance, Game().CoGameOver(true));
      Wait(1);
    }
    return seen;
  };
  RunStart::wanted = {};
  RunMenu::isTestThePlayer = true;
  for (int date = 3; date <= 5; ++date) {  // those with drafts
    const DateTime day = DateTime::Of(2026, 1, date);
    const Seen first = play(day, Way::Straight);
    for (const Way way : {Way::Rerolls, Way::PlaysWithChance, Way::Leaves}) {
      SCOPED_TRACE(std::to_string(date) + " January, " + std::to_string(int(way)));
      const Seen other = play(day, way);
      EXPECT_EQ(other.cards, first.cards);
      ASSERT_EQ(other.offers.Count(), first.offers.Count());
      List<std::string> held;  // by one of the two, who is offered the next in line instead
      for (int i = 0; i < first.offers.Count(); ++i) {
        const auto isNew = [&](const std::string& offer) { return !held.Contains(offer); };
        // An example: the line is A B E F, one player holds A and is offered B E F, the other
        // holds C and is offered A B E. Without A and C there remain B E F and B E, which agree as
        // far as both go.
        const List<std::string> ours = first.offers[i].Where(isNew), theirs = other.offers[i].Where(isNew);
        const int both = std::min(ours.Count(), theirs.Count());
        EXPECT_EQ(theirs.Slice(0, both), ours.Slice(0, both)) << i;
        // Added after the comparison, since a choice changes only the drafts that follow it.
        held.AddAll({first.chosen[i], other.chosen[i]});
      }
    }
  }
}

TEST_F(WeeklyTest, WeeksAroundNewYear) {
  // 11 January is a Sunday and belongs to the week of the Monday before it; the next day begins a
  // new one.
  EXPECT_EQ(WeeklyRewardData::GetWeekDays(DateTime::Of(2026, 1, 11)).First(), DateTime::Of(2026, 1, 5));
  EXPECT_EQ(WeeklyRewardData::GetWeekDays(DateTime::Of(2026, 1, 12)).Last(), DateTime::Of(2026, 1, 18));
  // Week 1 is the one with the year's first Thursday, so it begins on 29 December 2025 for 2026,
  // but on 4 January for 2021. Week 53 of 2025, one past that year's last, gives the same Monday
  // as week 1 of 2026.
  for (const auto& [week, year, monday] :
       {std::tuple(1, 2026, DateTime::Of(2025, 12, 29)), std::tuple(1, 2021, DateTime::Of(2021, 1, 4)),
        std::tuple(53, 2025, DateTime::Of(2025, 12, 29)), std::tuple(52, 2026, DateTime::Of(2026, 12, 21))})
    EXPECT_EQ(WeeklyRewardData::GetMondayOfWeek(week, year), monday) << week << " " << year;
  // A number alone doesn't tell the year of a week, so today decides: early in January 2027 weeks
  // 50 and 53 belong to 2026, while week 1 on 12 January belongs to 2027.
  for (const auto& [week, today, year] :
       {std::tuple(52, DateTime::Of(2026, 12, 30), 2026), std::tuple(53, DateTime::Of(2027, 1, 2), 2026),
        std::tuple(53, DateTime::Of(2027, 1, 5), 2026), std::tuple(50, DateTime::Of(2027, 1, 2), 2026),
        std::tuple(1, DateTime::Of(2027, 1, 12), 2027)})
    EXPECT_EQ(WeeklyRewardData::YearOfWeek(week, today), year) << week << " " << today.Text();
  // Goes through each day of 2026 to 2032, so that all turns of the year between them are met,
  // also the one after the 53 weeks of 2026.
  for (DateTime day = DateTime::Of(2026, 1, 1); day.Year() < 2033; day = day.AddDays(1)) {
    WeeklyRewardData::StoreWeekOf(day);
    EXPECT_EQ(WeeklyRewardData::StoredMonday(day), WeeklyRewardData::MondayOf(day)) << day.Text();
  }
}

TEST_F(WeeklyTest, AGameIsPaidOnlyWhenItBegins) {
  // While the server refuses to register the game he mustn't lose any gold, and the row tells him
  // that something went wrong.
  SetTrouble(Trouble::Refusal, "RegisterDailyGame");
  const Ref<Week> menu = Open();
  const Ref<WeeklyItemController> today = Row(menu, 2);
  EXPECT_EQ(today->buttonType, WeeklyItemController::ButtonType::play);
  today->playButton->Click();
  Wait(3);
  EXPECT_EQ(Gold(), 1000);
  EXPECT_EQ(today->resultText->GetText(), Localization::Get("daily.unknown"));
  SetTrouble(Trouble::None, "RegisterDailyGame");
  // Two clicks in a row must pay once: 1000 - 250 = 750.
  today->playButton->Click();
  today->playButton->Click();
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(Gold(), 750);
  EXPECT_TRUE(IsDaily());

  // A copy, because going on from the menu may replace the run in the save. The same
  // dateTimeString afterwards shows that no new game was begun.
  const Held<GameState> run = Clone(Player().gameState);
  const Ref<Week> again = Open();
  EXPECT_EQ(Row(again, 2)->buttonType, WeeklyItemController::ButtonType::continuePlay);
  Row(again, 2)->playButton->Click();
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(Gold(), 750);
  EXPECT_EQ(CurrentGame().dateTimeString, run->dateTimeString);
  EXPECT_TRUE(DailyGameManager::Instance->IsPaid(DateTime::Now()));
  Start(GameController::Instance, Game().CoGameOver(false));
  Wait(1);
  EXPECT_FALSE(DailyGameManager::Instance->IsPaid(DateTime::Now()));  // a new try isn't free

  DateTime::SetTestTime(DateTime::Of(2026, 9, 20, 12));  // on Sunday Monday's game is the dearest
  Row(Open(), 0)->playButton->Click();
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  // Monday's game costs 500 on Sunday, twice the price of a game on its own day: 750 - 500 = 250.
  EXPECT_EQ(Gold(), 250);
}

// He is still asked how he pays, or what his name is, when the week ends: he is told, and keeps all he has.
TEST_F(WeeklyTest, NobodyPaysForAWeekThatIsOver) {
  const Held<AdsStandIn> ads = New<AdsStandIn>();
  Services::ads = ads;
  Player().Save();
  KillAndStartAgain();
  int alerts = 0;
  // An alert leaves a line in the log, which is how they are counted here.
  LogOutput::SetListener([&](const std::string& line, bool) { alerts += line.starts_with("alert: "); });
  enum Offer { FirstGame, NewTry, Trial };
  const DateTime sunday = DateTime::Of(2026, 9, 20, 23, 50);
  // The second number is the choice in the currency menu: 1 pays with coins, 0 with an
  // advertisement.
  for (const auto& [offer, coin] : {std::pair(FirstGame, 1), std::pair(NewTry, 1), std::pair(Trial, 1),
                                    std::pair(NewTry, 0), std::pair(Trial, 0)}) {
    SCOPED_TRACE(std::to_string(offer) + (coin == 0 ? ", for an advertisement" : ", for coins"));
    DateTime::SetTestTime(sunday);
    // The records bring each offer about: without an id he is asked for his name, after a lost
    // game he is offered a new try, and without any hero the day is a trial.
    Records().userID = offer == FirstGame ? "" : "me";
    Records().treasure = 1;
    Player().unlocks->unlockedHeroes = offer == Trial ? List<HeroName>() : ValuesOf<HeroName>();
    Ranking(sunday).Clear();
    if (offer == NewTry) Play(sunday, false);
    Row(Open(), 6)->playButton->Click();
    Wait(2);
    // Twenty minutes after 23:50 it is Monday, while the menu still waits for his answer.
    DateTime::SetTestTime(sunday.AddSeconds(20 * 60));
    if (offer == FirstGame) {
      Records().userID = "me";
      FindComponent<UsernameMenuController>()->Close();
    } else {
      FindComponent<CurrencySelectionMenuController>()->SelectCurrency(coin);
    }
    Wait(6);
    EXPECT_EQ(Scenes::Current(), "MainScene");
    EXPECT_EQ(std::pair(Gold(), Records().treasure), std::pair(1000, 1));
    // Reads the count and sets it back to 0 for the next round; he has to be told exactly once.
    EXPECT_EQ(std::exchange(alerts, 0), 1);
    ads->isReady = false;  // what he has watched pays the next one
    // With nothing ready to be shown, this is true only if an advertisement that he has watched is
    // still to his credit.
    EXPECT_EQ(AdsMediationManager::Instance->IsRewardedReady(), coin == 0);
    ads->isReady = true;
  }
  // The listener refers to a local variable, so it has to go before the test ends.
  LogOutput::SetListener(nullptr);

  // Before the week ends his advertisement pays the day, though he doesn't say his name.
  DateTime::SetTestTime(sunday);
  Records().userID = "";
  const Ref<WeeklyItemController> trial = Row(Open(), 6);
  trial->playButton->Click();
  Wait(2);
  FindComponent<CurrencySelectionMenuController>()->SelectCurrency(0);
  Wait(3);
  FindComponent<UsernameMenuController>()->Close();
  Wait(2);
  EXPECT_EQ(trial->buttonType, WeeklyItemController::ButtonType::continuePlay);
}

TEST_F(WeeklyTest, EachDayOffersWhatSuitsIt) {
  using enum WeeklyItemController::ButtonType;
  Play(DateTime::Of(2026, 9, 14), true);
  // The player's own win has a score of 10, so he is third of four, behind 30 and 20 and ahead of
  // 5.
  for (const int score : {5, 30, 20}) Play(DateTime::Of(2026, 9, 14), true, score, std::to_string(score));
  Play(DateTime::Of(2026, 9, 15), false);
  const Ref<Week> menu = Open();
  EXPECT_EQ(Row(menu, 0)->buttonType, leaderboard);
  EXPECT_TRUE(Row(menu, 0)->resultText->GetText().ends_with(" 3 of 4"));
  EXPECT_EQ(Row(menu, 1)->buttonType, replay);
  // Thursday is still to come and can't be played.
  EXPECT_FALSE(Row(menu, 3)->playButton->object->IsActive());
  const std::string newTry = Row(menu, 1)->playButtonText->GetText();
  // The menu stays open, so its rows have to follow the gold without being opened anew.
  Player().unlocks->RemoveGoldFromVevozo(Gold() - 100);  // too little for any of them
  EXPECT_NE(Row(menu, 1)->playButtonText->GetText(), newTry);
  EXPECT_LT(Row(menu, 2)->playButtonText->Alpha(), 0.5f);
  // The first argument counts from 1 for Monday, which on a Sunday lies 6 days back.
  EXPECT_EQ(WeeklyItemController::DaysInPast(1, DateTime::Of(2026, 9, 20)), 6);
  EXPECT_EQ(WeeklyItemController::DaysUntil(DateTime::Of(2026, 9, 14), DateTime::Of(2026, 9, 20)), 6);
  // Without the rankings nobody can tell whether he has played today, so nothing is sold to him.
  SetTrouble(Trouble::NoConnection, "GetDailyLeaderboard");
  const Ref<Week> offline = Open();
  EXPECT_FALSE(Row(offline, 2)->playButton->object->IsActive());

  // A hero is lent for today's game alone.
  SetTrouble(Trouble::None, "GetDailyLeaderboard");
  Player().unlocks->unlockedHeroes.Clear();
  DateTime::SetTestTime(DateTime::Of(2026, 9, 20, 12));
  const Ref<Week> onSunday = Open();
  EXPECT_EQ(Row(onSunday, 6)->buttonType, trial);
  // Monday and Tuesday have been played and are left out. With no hero unlocked a past day can be
  // bought only if its hero is the Knight, whom everybody may play.
  for (int day = 2; day < 6; ++day) {
    const DateTime past = Row(onSunday, day)->dayOfWeek;
    EXPECT_EQ(Row(onSunday, day)->playButton->object->IsActive(),
              DailyGameManager::Instance->GameOf(past)->HeroName == HeroName::Knight);
  }
}

TEST_F(WeeklyTest, ANewDayClosesTheWeekWhenNobodyPays) {
  const Ref<Week> menu = Open();
  {
    // Stands for an advertisement until the end of this block. The new day begins meanwhile, and
    // the menu has to stay, because he may be paying for it.
    const WaitOverlay advertisement;
    DateTime::SetTestTime(DateTime::Of(2026, 9, 17, 1));
    Wait(3);
    EXPECT_TRUE(menu);
  }
  Wait(3);
  // A Ref turns false when its object is destroyed, so this shows that the menu has closed.
  EXPECT_FALSE(menu);
  EXPECT_EQ(DailyGameManager::Instance->currentDate.Day(), 17);
}

TEST_F(WeeklyTest, AnUpdateIsAskedForWhenNobodyPays) {
  // The server names a far higher version, and its answer comes late enough to arrive under the
  // overlay. The request to update has to wait until that is gone.
  version = "999";
  SetTrouble(Trouble::Late, "VersionChecker");
  const Ref<Week> menu = Open();
  {
    const WaitOverlay advertisement;
    Wait(4);
    EXPECT_TRUE(menu);
  }
  Wait(3);
  EXPECT_FALSE(menu);
}

TEST_F(WeeklyTest, ChestsOfAWeekComeOnce) {
  // The chests follow from the number alone, so each player gets the same; the table pins down
  // what is drawn.
  for (const auto& [seed, types] :
       {std::pair(1, "chest2 chest0 chest5 "), std::pair(12, "chest8 chest2 chest1 "),
        std::pair(53, "chest3 chest2 chest7 ")}) {
    std::string drawn;
    for (const Held<CardData>& chest : DailyGameManager::ChestsOfWeek(seed))
      drawn += NameOf(chest->cardType) + " ";
    EXPECT_EQ(drawn, types);
  }
  WinWeekOf(DateTime::Of(2026, 9, 9));
  const int lastLookedAt = WeeklyRewardData::GetWeekNumber(DateTime::Of(2026, 9, 2));
  Play(DateTime::Of(2026, 9, 2), true, 10, "Ann");  // a week that nobody knows of is asked for again
  Records().currentWeekly = lastLookedAt;
  for (const Trouble trouble : {Trouble::NoConnection, Trouble::Empty}) {
    SetTrouble(trouble, "GetDailyLeaderboard");
    EXPECT_TRUE(Open()->Answers());  // this week can be played all the same
    // Had it moved on without an answer, the won week would count as settled and its chests would
    // be lost.
    EXPECT_EQ(Records().currentWeekly, lastLookedAt);
  }
  SetTrouble(Trouble::None, "GetDailyLeaderboard");
  Scenes::Load("MainScene");
  Wait(2);
  const int opened = Records().overallProgress;
  Create<Week>("WeeklyMenu")->Display();
  Wait(1);
  // The week is marked as looked at long before the chests have been opened, so leaving in between
  // can't bring them twice.
  EXPECT_EQ(Records().currentWeekly, WeeklyRewardData::GetWeekNumber(DateTime::Now()));
  Wait(60);
  EXPECT_EQ(Records().overallProgress - opened, 4);  // each opened chest counts one, and the achievement
  Open();
  Wait(60);
  EXPECT_EQ(Records().overallProgress - opened, 4);
}

// A clock is ahead when he looks at the week, which he then wins: a server's, or the phone's where no server
// tells a date. Players whose clocks are wrong, too, may have played the days to come.
TEST_F(WeeklyTest, AWeekIsPaidThoughAClockWasWrong) {
  DateTime today = DateTime::Now();
  // Opens the menu with one clock wrong and returns the chests. If the phone's clock is ahead, the
  // public check for a date can't be reached, so nothing corrects it; if the server's is,
  // secondsAhead shifts it by whole days of 86400 s.
  const auto look = [&](int phoneAhead, int serverAhead) {
    DateTime::SetTestTime(today.AddDays(phoneAhead));
    secondsAhead = serverAhead * 86400;
    SetTrouble(phoneAhead == 0 ? Trouble::None : Trouble::NoConnection, "generate_204");
    DailyGameManager::Instance->UpdateSchedule();
    Wait(2);
    return ChestsOnOpening();
  };
  const struct {
    int phoneAhead, serverAhead;
    bool isPlayedAhead;
  } cases[] = {{0, 7, false},   {0, 7, true},   {0, 8, true},   {0, 200, false}, {0, 364, true},
               {0, 371, false}, {0, 371, true}, {14, 0, false}, {371, 0, false}};
  // 371 days are 53 weeks, as many as 2026 has, so the week then has the same number as now.
  // Comparing numbers alone would take one for the other.
  for (const auto& [phoneAhead, serverAhead, isPlayedAhead] : cases) {
    SCOPED_TRACE(std::to_string(phoneAhead + serverAhead) +
                 (isPlayedAhead ? " days, played ahead" : " days"));
    state->days.Clear();
    // Other players with clocks like this have filled the days up to the wrong date, so the weeks
    // ahead look real.
    for (int day = 0; isPlayedAhead && day <= serverAhead; ++day) Play(today.AddDays(day), true, 10, "Ann");
    // A look with the wrong clock brings nothing, but it mustn't mark the present week as settled
    // either. He then wins it, a week passes, and with the clocks right it has to pay its 3
    // chests.
    EXPECT_EQ(look(phoneAhead, serverAhead), 0);
    WinWeekOf(today);
    today = today.AddDays(7);
    EXPECT_EQ(look(0, 0), 3);
  }
}

TEST_F(WeeklyTest, AWeekWithoutRankingsHoldsUpNoOther) {
  const DateTime unknown = DateTime::Of(2026, 9, 2), won = DateTime::Of(2026, 9, 9);
  Records().currentWeekly = WeeklyRewardData::GetWeekNumber(unknown);
  WinWeekOf(won);
  // The week of 2 September has no rankings and stays open, but the one after it is paid at once.
  // The second opening brings nothing, so it is remembered as paid.
  EXPECT_EQ(ChestsOnOpening(), 3);
  EXPECT_EQ(ChestsOnOpening(), 0);
  WinWeekOf(unknown);  // the server has found them again
  EXPECT_EQ(ChestsOnOpening(), 3);
  EXPECT_EQ(Records().currentWeekly, WeeklyRewardData::GetWeekNumber(DateTime::Now()));
}

// The server answers nothing for one of its days, just as the next week is first opened.
TEST_F(WeeklyTest, AWonWeekWaitsForEachOfItsDays) {
  // One week back, and eleven weeks back: the waiting holds for a week of long ago as well.
  for (const DateTime& won : {DateTime::Of(2026, 9, 9), DateTime::Of(2026, 7, 1)}) {
    WinWeekOf(won);
    Records().currentWeekly = WeeklyRewardData::GetWeekNumber(won);
    // Takes the rows of one day from the server and keeps them, to be put back after the first
    // opening.
    const List<Held<DailyHighscore>> missing = std::exchange(Ranking(won), {});
    EXPECT_EQ(ChestsOnOpening(), 0);
    Ranking(won) = missing;
    EXPECT_EQ(ChestsOnOpening(), 3);
  }
}

// Chests wait also for one who comes back after months, but not for rankings that nobody keeps any longer.
TEST_F(WeeklyTest, AWeekOfLongAgoIsSettledWhenTheServerAnswers) {
  // The three weeks before this one have been played by somebody, so only the one of July is in
  // doubt.
  for (const DateTime& recent :
       {DateTime::Of(2026, 8, 26), DateTime::Of(2026, 9, 2), DateTime::Of(2026, 9, 9)})
    Play(recent, true, 10, "Ann");
  for (const bool isWon : {false, true}) {
    const DateTime longAgo = DateTime::Of(2026, 7, 1);
    if (isWon) WinWeekOf(longAgo);
    Records().currentWeekly = WeeklyRewardData::GetWeekNumber(longAgo);
    SetTrouble(Trouble::NoConnection, "GetDailyLeaderboard");
    EXPECT_EQ(ChestsOnOpening(), 0);
    // Without an answer the week has to stay as it is, even though it lies far back.
    EXPECT_EQ(Records().currentWeekly, WeeklyRewardData::GetWeekNumber(longAgo));
    SetTrouble(Trouble::None, "GetDailyLeaderboard");
    EXPECT_EQ(ChestsOnOpening(), isWon ? 3 : 0);
    // Won or not, the old week is settled once the server has answered, and it isn't asked for
    // again.
    EXPECT_EQ(Records().currentWeekly, WeeklyRewardData::GetWeekNumber(DateTime::Now()));
  }
}

// He has won all others.
TEST_F(WeeklyTest, ADayThatNobodyHasPlayedIsntAskedForForEver) {
  const DateTime week = DateTime::Of(2026, 7, 1);
  WinWeekOf(week);
  Ranking(week).Clear();
  WeeklyRewardData::StoreWeekOf(week);
  // The border lies at 13 weeks: after 12 the week with the missing day is still kept open, after
  // 14 it is given up.
  for (const int weeksLater : {12, 14}) {
    const DateTime today = week.AddDays(weeksLater * 7);
    DateTime::SetTestTime(today);
    DailyGameManager::Instance->UpdateSchedule();
    Wait(2);
    // Rankings of the latest weeks, so that nothing but the empty day holds the old week up.
    for (int back = 1; back <= 3; ++back) Play(today.AddDays(-7 * back), true, 10, "Ann");
    EXPECT_EQ(ChestsOnOpening(), 0);
    EXPECT_EQ(WeeklyRewardData::StoredMonday(today),
              WeeklyRewardData::MondayOf(weeksLater > 13 ? today : week));
  }
}

// The week of then had the same number.
TEST_F(WeeklyTest, WhoComesBackAYearLaterFindsTheChestsOfThen) {
  const DateTime now = DateTime::Now(), then = now.AddDays(-52 * 7);
  WinWeekOf(then);
  WeeklyRewardData::StoreWeekOf(then);
  // Makes sure that the test means something: both weeks have the same number, and only their year
  // tells them apart.
  ASSERT_EQ(Records().currentWeekly, WeeklyRewardData::GetWeekNumber(now));
  EXPECT_EQ(ChestsOnOpening(), 3);
  EXPECT_EQ(ChestsOnOpening(), 0);
}

TEST_F(WeeklyTest, AWeekCanBeWonByAResultThatTheServerHearsLate) {
  for (const bool isWon : {false, true}) {
    const DateTime sunday = WinLastWeekUnheard();
    // In the first round nobody's win of Saturday is known, so the late result of Sunday doesn't
    // make the week whole.
    if (!isWon) Ranking(sunday.AddDays(-1)).Clear();
    // Sunday's result can't be told yet, and without it the week isn't won.
    SetTrouble(Trouble::NoConnection, "CompleteDailyGame");
    EXPECT_EQ(ChestsOnOpening(), 0);
    SetTrouble(Trouble::None, "CompleteDailyGame");
    RunMenu::isTestThePlayer = true;
    // The result is told at the start, without the weekly menu, and this alone has to bring the
    // chests.
    KillAndStartAgain();
    Wait(5);
    RunMenu::isTestThePlayer = false;
    EXPECT_EQ(ChestsWaiting(), isWon ? 3 : 0);
  }
}

// The week's rankings are under way when the server hears of the last win, and then the network is gone.
TEST_F(WeeklyTest, AWinThatIsToldWhileItsWeekIsLookedAtIsntLost) {
  const DateTime sunday = WinLastWeekUnheard();
  // The rankings asked for on opening are still on their way when the lines below run. From then
  // on a new request for them fails.
  SetTrouble(Trouble::Late, "GetDailyLeaderboard");
  Open();
  SetTrouble(Trouble::NoConnection, "GetDailyLeaderboard");
  Start(DailyGameManager::Instance, DailyGameManager::Instance->CoEndDailyGame(sunday, [](bool) {}));
  Wait(5);
  EXPECT_TRUE(Records().untoldDailyResults.IsEmpty());
  SetTrouble(Trouble::None, "GetDailyLeaderboard");
  // The win has reached the server, but the week couldn't be looked at again. It has to stay open,
  // so that the next opening pays it.
  EXPECT_EQ(ChestsOnOpening(), 3);
}

// The last of the seven is told when he opens the week.
TEST_F(WeeklyTest, AWonWeekIsWholeThoughItsLastWinIsToldLate) {
  const DateTime sunday = DateTime::Of(2026, 9, 20, 12);
  DateTime::SetTestTime(sunday);
  DailyGameManager::Instance->UpdateSchedule();
  WinWeekOf(sunday);
  // On the server Sunday is only begun, so without the result in the save the week would stand at
  // six days of seven.
  EndUnheard(sunday, true);
  const Ref<WeeklyRewardItemController> reward =
      Open()->scrollUI->content->GetAllBelow<WeeklyRewardItemController>()[0];
  EXPECT_EQ(reward->progressText->GetText(), "100%");
}

TEST_F(WeeklyTest, SevenRowsOfOneDayAreNoWeek) {
  // Counting rows would find seven wins; it takes seven different days.
  for (int row = 0; row < 7; ++row) Play(DateTime::Of(2026, 9, 9), true);
  --Records().currentWeekly;
  EXPECT_EQ(ChestsOnOpening(), 0);
}

// He had no network, and comes back when the week has long been over.
TEST_F(WeeklyTest, AWinIsToldHoweverLateTheServerHears) {
  WinLastWeekUnheard();
  // More than five weeks after that Sunday.
  DateTime::SetTestTime(DateTime::Of(2026, 10, 20, 12));
  RunMenu::isTestThePlayer = true;
  KillAndStartAgain();
  Wait(5);
  RunMenu::isTestThePlayer = false;
  EXPECT_TRUE(Records().untoldDailyResults.IsEmpty());
  EXPECT_EQ(ChestsWaiting(), 3);
}

// The phone's, set ahead for another game, and without a network nobody knows better; or a server's.
TEST_F(WeeklyTest, AWrongClockDeletesNothing) {
  const DateTime today = DateTime::Now(), nextWeek = today.AddDays(7);
  // Leaves a saved run of this week's Monday, which may be deleted only when its week is truly
  // over.
  DailyGameManager::Instance->Replay(WeeklyRewardData::MondayOf(today));
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  // With the phone alone or the server alone a week ahead the run stays. In the last case both say
  // that it is next week, and it goes.
  const struct {
    DateTime phone;
    bool isOnline;
    int serverDaysAhead, runs;
  } cases[] = {{nextWeek, false, 0, 1}, {today, true, 7, 1}, {nextWeek, true, 0, 0}};
  for (const auto& [phone, isOnline, serverDaysAhead, runs] : cases) {
    SCOPED_TRACE(phone.Text() + (isOnline ? "" : " without a network"));
    DateTime::SetTestTime(phone);
    secondsAhead = serverDaysAhead * 86400;
    SetTrouble(isOnline ? Trouble::None : Trouble::NoConnection);
    Records().currentWeekly = WeeklyRewardData::GetWeekNumber(today);
    DailyGameManager::Instance->UpdateSchedule();
    Wait(2);
    Open();
    EXPECT_EQ(Records().activeSaveGames.Count(), runs);
  }
}

// The clock is ahead, and when the app began nobody knew better.
TEST_F(WeeklyTest, AWrongClockCountsOnlyUntilThereIsANetwork) {
  // The server is 8 days behind the phone, so by its clock today is 8 September, a Tuesday.
  secondsAhead = -8 * 86400;
  SetTrouble(Trouble::NoConnection);
  DailyGameManager::Instance->UpdateSchedule();
  Wait(2);
  SetTrouble(Trouble::None);
  // The network is back, so the week on show has to be the server's and no longer the phone's.
  const Ref<Week> menu = Open();
  EXPECT_EQ(Row(menu, 1)->dayOfWeek.Date(), DateTime::Of(2026, 9, 8));
  // Coming back to the app looks for a new day. The corrected date is still the same, so the menu
  // mustn't close.
  Loop::Pause();
  Loop::Resume();
  Wait(3);
  EXPECT_TRUE(menu);  // no day has passed
}

// In some countries only our own server can be reached.
TEST_F(WeeklyTest, LeftDaysDontFillTheSaveWhereNoDateCanBeTrusted) {
  SetTrouble(Trouble::NoConnection, "generate_204");
  const DateTime yesterday = DateTime::Now().AddDays(-1);
  EndUnheard(yesterday, true);
  for (int day = 0; day < 20; ++day) {
    DailyGameManager::Instance->Replay(DateTime::Now().AddDays(day));
    Wait(1);
    ASSERT_TRUE(WaitForPlay());
    // The number of the day serves as its mark, by which the run is known again below.
    Game().gold = day;
    Game().gameSaveController->SaveGameState();
  }
  // Of twenty saved runs 14 are kept, so the save stays small although no date tells which days
  // are past.
  EXPECT_EQ(Records().activeSaveGames.Count(), 14);
  for (const int day : {19, 15}) {  // each goes on where it was
    DailyGameManager::Instance->Replay(DateTime::Now().AddDays(day));
    Wait(1);
    ASSERT_TRUE(WaitForPlay());
    EXPECT_EQ(Game().gold, day);
  }
  Start(GameController::Instance, Game().CoGameOver(false));
  Wait(1);
  EXPECT_EQ(Records().activeSaveGames.Count(), 13);  // the others can go on
  // Making room takes away runs only; a result that the server hasn't heard must stay.
  EXPECT_TRUE(DailyGameManager::Instance->HasUntoldResult(yesterday));
}

// He has begun it at midnight and flies west, or his clock is behind.
TEST_F(WeeklyTest, ASavedDayGoesOnAlsoWhenItLiesAhead) {
  DailyGameManager::Instance->Replay(DateTime::Now());
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  DateTime::SetTestTime(DateTime::Of(2026, 9, 15, 23));
  const Ref<Week> menu = Open();
  // Thursday has no saved run and is closed like any day ahead. Wednesday lies ahead as well now,
  // but its run can go on.
  EXPECT_FALSE(Row(menu, 3)->playButton->object->IsActive());
  Press(Row(menu, 2)->playButton->object);
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_TRUE(IsDaily());
}

TEST_F(WeeklyTest, ADayThatEndedUnheardIsntOfferedToGoOn) {
  EndUnheard(DateTime::Now(), false);
  // The result can't be told while the menu opens, so the row still knows no better. The click
  // then tells it, and the row has to show the loss and offer a new try.
  SetTrouble(Trouble::NoConnection, "CompleteDailyGame");
  const Ref<WeeklyItemController> today = Row(Open(), 2);
  SetTrouble(Trouble::None, "CompleteDailyGame");
  today->playButton->Click();
  Wait(3);
  const auto isLost = [](const Ref<WeeklyItemController>& row) {
    return row->buttonType == WeeklyItemController::ButtonType::replay &&
           row->resultText->GetText().find(Localization::Get("daily.failed")) != std::string::npos;
  };
  EXPECT_TRUE(isLost(today));
  // This time the server answers, so the result is told on opening and the row is right from the
  // start.
  EndUnheard(DateTime::Now(), false);
  EXPECT_TRUE(isLost(Row(Open(), 2)));
}

// For fun: his win stays where it is, and the run waits for him like any other.
TEST_F(WeeklyTest, AWonDayThatIsPlayedAgainCanBeLeft) {
  const DateTime today = DateTime::Now();
  Play(today, true);
  for (int i = 0; i < 2; ++i) {  // from its ranking it goes on, too
    DailyGameManager::Instance->Replay(today);
    Wait(1);
    ASSERT_TRUE(WaitForPlay());
    // The first round leaves a mark in the saved run, and the second finds it only if it goes on
    // with that run.
    if (i == 0) Game().gold = 7;
    EXPECT_EQ(Game().gold, 7);
    Game().gameSaveController->SaveGameState();
  }
  const Ref<WeeklyItemController> row = Row(Open(), 2);
  EXPECT_EQ(row->buttonType, WeeklyItemController::ButtonType::continuePlay);
  EXPECT_NE(row->resultText->GetText().find(Localization::Get("daily.completed")), std::string::npos);
  row->playButton->Click();
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(Game().gold, 7);
}

TEST_F(WeeklyTest, TheRankingPlaysTheDayThatItShows) {
  const DateTime monday = DateTime::Of(2026, 9, 14), today = DateTime::Now();
  for (const bool hasWonToday : {false, true}) {
    Ranking(today).Clear();
    if (hasWonToday) Play(today, true);
    Play(monday, true);
    Scenes::Load("MainScene");
    Wait(2);
    const Ref<DailyResultMenuController> menu = Create<DailyResultMenuController>("DailyResultMenu");
    menu->Display(monday);
    Wait(2);
    EXPECT_TRUE(menu->replayButton->object->IsActive());
    // Leads from Monday's ranking to today's in the same menu, so the replay button has to be
    // judged anew.
    Press(menu->dateButton->object);
    Wait(1);
    EXPECT_EQ(menu->replayButton->object->IsActive(), hasWonToday);  // or he would play without paying
    if (!hasWonToday) continue;
    Press(menu->replayButton->object);
    Wait(1);
    ASSERT_TRUE(WaitForPlay());
    // The menu was opened for Monday, but the game has to be that of the day shown last.
    EXPECT_EQ(CurrentGame().dateTimeString, WriteDailyDate(today));
  }
}

TEST_F(WeeklyTest, ARankingsButtonNamesTheDayThatItShows) {
  const DateTime today = DateTime::Now(), yesterday = today.AddDays(-1), monday = today.AddDays(-2);
  Scenes::Load("MainScene");
  Wait(2);
  for (const DateTime& opened : {today, yesterday, monday}) {
    const Ref<DailyResultMenuController> menu = Create<DailyResultMenuController>("DailyResultMenu");
    menu->Display(opened);
    Wait(2);
    for (int press = 0; press < 3; ++press) {
      // The button leads away from the day on show: from today to yesterday, from any other day to
      // today. Opened on Monday, three presses show today, yesterday and today.
      const bool showsToday = menu->dayToDisplay.Date() == today.Date();
      EXPECT_EQ(menu->dateButtonText->GetText(),
                Localization::Get(showsToday ? "button.yesterday" : "button.today"));
      Press(menu->dateButton->object);
      Wait(1);
      EXPECT_EQ(menu->dayToDisplay.Date(), (showsToday ? yesterday : today).Date());
    }
    Destroy(menu->object);
  }
}

TEST_F(WeeklyTest, TheListAfterAGameNamesItsDay) {
  // Today's list has the plain title, while that of another day has its date, month first.
  for (const auto& [day, title] : {std::pair(DateTime::Now(), Localization::Get("resultmenu.ranking")),
                                   std::pair(DateTime::Of(2026, 9, 14), std::string("Ranking 9/14"))}) {
    Play(day, true, 10, "Ann");
    DailyGameManager::Instance->Replay(day);
    Wait(1);
    ASSERT_TRUE(WaitForPlay());
    RunMenu::isTestThePlayer = true;
    Start(GameController::Instance, Game().CoGameOver(true));
    // Long enough for the end of the run to play out until the list stands there.
    Wait(20);
    const Ref<ResultMenuController> menu = FindComponent<ResultMenuController>();
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->listTitle->Get<Text>()->GetText(), title);
    RunMenu::isTestThePlayer = false;
  }
}

TEST_F(WeeklyTest, ADayWonElsewhereOpensItsOwnList) {
  const DateTime monday = DateTime::Of(2026, 9, 14);
  const Ref<Week> menu = Open();
  // Won on another device after the menu was opened, so the row still offers the game. The click
  // has to find this out and show the ranking without taking any gold.
  Play(monday, true);
  Row(menu, 0)->playButton->Click();
  Wait(3);
  const Ref<DailyResultMenuController> list = FindComponent<DailyResultMenuController>();
  ASSERT_TRUE(list);
  EXPECT_EQ(Gold(), 1000);
  list->replayButton->Click();
  Wait(1);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(CurrentGame().dateTimeString, WriteDailyDate(monday));
  // The replay has to be Monday's game in its difficulty as well, and not today's.
  EXPECT_EQ(CurrentGame().difficulty, DailyGameManager::Instance->GameOf(monday)->Difficulty);
}

TEST_F(WeeklyTest, AWonWeeksChestsCanBeOpened) {
  WinWeekOf(DateTime::Of(2026, 9, 9));
  --Records().currentWeekly;
  RunMenu::isTestThePlayer = true;
  const Ref<Week> menu = Open();
  const auto chest = [] { return FindComponent<ChestUnlockMenuController>(); };
  // Taps at most 40 times. The first three rounds go on even without a chest, since the menu may
  // need a moment to show one.
  for (int tap = 0; tap < 40 && (chest() || tap < 3); ++tap) {
    if (chest()) Press(chest()->chestCard->object);
    Wait(1);
  }
  RunMenu::isTestThePlayer = false;
  EXPECT_EQ(ChestsWaiting(), 0);
  Wait(3);
  // With the chests opened, the weekly menu has to take touches again.
  EXPECT_TRUE(menu->Answers());
}

TEST_F(WeeklyTest, ASaveFromElsewhereMayComeWhileAWeekBegins) {
  RunMenu::isTestThePlayer = true;  // chests stay closed
  WinWeekOf(DateTime::Of(2026, 9, 9));
  --Records().currentWeekly;
  SetTrouble(Trouble::Late, "GetDailyLeaderboard");
  Scenes::Load("MainScene");
  Wait(2);
  Create<Week>("WeeklyMenu")->Display();
  Wait(1);
  // Exchanges the records while the answer about the old ones is still on its way. What was begun
  // for them mustn't pay into the new ones.
  Player().generalSaveData = New<GeneralSaveData>();  // nobody holds the old records any more
  Records().userID = "me";
  Wait(30);
  EXPECT_EQ(ChestsWaiting(), 0);
}

// Claimed on Sunday; he flies west on Monday, and it is Sunday again. The second time an older version has
// paid.
TEST_F(WeeklyTest, AFlightWestDoesntBringAWonWeekBack) {
  for (const bool isOldSave : {false, true}) {
    const DateTime sunday = DateTime::Of(2026, 9, isOldSave ? 27 : 20, 12), monday = sunday.AddDays(1);
    WinWeekOf(sunday);
    int chests = 0;
    // He claims on the first visit. On the other three the same button is clicked again, also when
    // the flight has brought the paid week back.
    for (const DateTime& now : {sunday, monday, sunday, monday}) {
      DateTime::SetTestTime(now);
      const Ref<Week> menu = Open();
      const auto reward = menu->scrollUI->content->GetAllBelow<WeeklyRewardItemController>()[0];
      reward->claimButton->Click();
      for (int i = 0; i < ChestsWaiting(); ++i)  // as it has shown them
        EXPECT_EQ(Records().pendingChestUnlockData[i]->chestCardData->cardType,
                  reward->chestCards[i]->cardType);
      // Makes the save look like one that was paid without a note of the Monday. It is done on the
      // first visit only, while no chests have been counted yet.
      if (isOldSave && chests == 0) Records().weeklyTrialData->paidMondays.Clear();
      chests += ChestsWaiting();
      Records().pendingChestUnlockData.Clear();
    }
    // The sum of all four visits, so a second payment at any of them would show.
    EXPECT_EQ(chests, 3);
  }
}

// He has looked at Monday's games when he flies west, wins Sunday's there, and doesn't claim the chests.
TEST_F(WeeklyTest, AWeekThatAFlightBringsBackIsPaidAfterwards) {
  const DateTime sunday = DateTime::Of(2026, 9, 20, 12), monday = sunday.AddDays(1);
  // Next week counts as looked at already, so the number alone would say that this week is
  // settled.
  Records().currentWeekly = WeeklyRewardData::GetWeekNumber(monday);
  WinWeekOf(sunday);
  DateTime::SetTestTime(sunday);
  // Nothing comes by itself on Sunday, since the week is under way again and he doesn't claim it.
  // On Monday it is past and has to be paid.
  EXPECT_EQ(ChestsOnOpening(), 0);
  DateTime::SetTestTime(monday);
  EXPECT_EQ(ChestsOnOpening(), 3);
}

TEST_F(WeeklyTest, TheRewardGoesWithATapAndGivesEachLookOnce) {
  Scenes::Load("MainScene");
  Wait(2);
  // Held keeps the controller, so isDone can still be read after the tap has closed the menu.
  const Held<WeeklyRewardMenuController> reward =
      Create<WeeklyRewardMenuController>("WeeklyRewardMenu").Get();
  reward->Display();
  reward->Open();  // too early
  Wait(2);
  EXPECT_FALSE(reward->isDone);
  Press(reward->tapButton->object);
  Wait(2);
  EXPECT_TRUE(reward->isDone);

  const auto give = [] { return WeeklyRewardMenuController::GetSpellCardVariant({SpellName::Vision}); };
  // Five calls bring him from one look to six, each time one that he lacked. The sixth finds
  // nothing left and gives none.
  for (int looks = 2; looks <= 6; ++looks) {
    EXPECT_EQ(give().first, SpellName::Vision);
    EXPECT_EQ(Player().GetUnlockedVariantsForCard(SpellName::Vision).Count(), looks);
  }
  EXPECT_EQ(give(), std::pair(SpellName::none, UnlockedSpellCardVariantData::CardVariant::gold));
}

TEST_F(WeeklyTest, TheRewardOfAWonWeekLiesUnderTheThumb) {
  DateTime::SetTestTime(DateTime::Of(2026, 9, 20, 12));  // a Sunday: the menu opens at its last row
  DailyGameManager::Instance->UpdateSchedule();
  for (const DateTime& day : WeeklyRewardData::GetWeekDays(DateTime::Now())) {
    Play(day, true);
    // On Saturday six days are won and the press may claim nothing; with Sunday's win the same
    // press has to claim the week.
    if (day.Day() < 19) continue;
    const Ref<Week> menu = Open();
    Press(menu->scrollUI->content->GetAllBelow<WeeklyRewardItemController>()[0]->claimButton->object);
    EXPECT_EQ(Records().hasClaimedWeeklyReward, day.Day() == 20);
  }
}

TEST_F(WeeklyTest, TheWeekIsTheSumOfItsWonDays) {
  // The player comes to 500 + 300 = 800, since the 900 of the lost day don't count.
  Play(DateTime::Of(2026, 9, 14), true, 500);
  Play(DateTime::Of(2026, 9, 15), false, 900);
  Play(DateTime::Of(2026, 9, 16), true, 300);
  // Two to the power of 40 doesn't fit into 32 bits, so scores and their sum need 64.
  Play(DateTime::Of(2026, 9, 14), true, int64_t(1) << 40, "cheat");
  Play(DateTime::Of(2026, 9, 16), true, int64_t(1) << 40, "cheat");
  Play(DateTime::Of(2026, 9, 15), true, 800, "late");
  Play(DateTime::Of(2026, 9, 15), true, 1, "late");  // one row a day
  Scenes::Load("MainScene");
  Wait(2);
  const Ref<WeeklyLeaderboardMenuController> menu =
      Create<WeeklyLeaderboardMenuController>("WeeklyLeaderboardMenu");
  menu->Display();
  EXPECT_EQ(menu->playerText->GetText(), Localization::Get("error.loading"));
  Wait(3);
  EXPECT_EQ(menu->playerText->GetText(), "");
  EXPECT_EQ(menu->leaderboardItems.Count(), 3);
  EXPECT_EQ(menu->leaderboardItems[0]->userNameWeeklyText->GetText(), "cheat");
  // The player and the one called late both come to 800, so either may be second. 801 would mean
  // that a second row of a day was added, 1700 that a lost day was.
  EXPECT_NE(menu->leaderboardItems[1]->scoreText->GetText().find(">800<"), std::string::npos)
      << menu->leaderboardItems[1]->scoreText->GetText();
  EXPECT_TRUE(menu->PlayerLeaderboardItem->object->IsActive());
  // The second toggle comes while last week is still loading and has to be ignored; otherwise this
  // week would be back. Nobody has played last week, so its list is empty.
  menu->ToggleWeek();
  menu->ToggleWeek();  // still loading
  Wait(3);
  EXPECT_TRUE(menu->isLastWeek);
  EXPECT_EQ(menu->leaderboardItems.Count(), 0);
}

}  // namespace
