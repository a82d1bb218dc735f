/*
 * Plays through the menus of a run as a player would, from pause and inventory to the result, and
 * checks what they show and what they change in the game. A test begins a run, presses or drags,
 * lets the loop pass long enough for a menu to come in, then reads its widgets and the game's
 * state. Advertisements are replaced by ones that can't be displayed before the rest of the
 * fixture exists. Gold of 9 serves as a mark: a restart puts it back to 0, so it tells whether the
 * same run goes on.
 */
#include <gtest/gtest.h>

#include "app/ButtonPress.h"
#include "app/PlayerSettings.h"
#include "app/Veil.h"
#include "app/WaitOverlay.h"
#include "debug/Sample.h"
#include "live/DailyQuestMenuController.h"
#include "platform/base/Chance.h"
#include "platform/device/Loop.h"
#include "platform/device/Services.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/drawing/Seen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/Slider.h"
#include "playerdata/Player.h"
#include "services/AdPolicyManager.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyHighscoreData.h"
#include "table/daily/WeeklyLeaderboardData.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/InventoryMenuController.h"
#include "table/screens/InventoryMenuItemController.h"
#include "table/screens/PauseMenuController.h"
#include "table/screens/ResultHeaderUIController.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/ResultMenuItemController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/screens/TutorialMenuController.h"
#include "table/screens/UIController.h"

namespace {

using enum GameMode::Mode;
using Variant = GameMode::ModeVariant;

// An advertisement that is always ready, and can't be displayed.
struct BrokenAds : AdsService {
  bool isSilent = false;  // or says nothing at all
  bool IsReady(Kind) override { return true; }
  void Show(Kind kind, const std::string& placement) override {
    if (isSilent) return;
    // Told a frame later, not from inside Show, so the caller has returned before it hears of the
    // failure.
    CallNextFrame([this, kind, placement] {
      Told told;
      told.kind = kind;
      told.notice = Notice::DisplayFailed;
      told.placement = placement;
      onNotice.Raise(told);
    });
  }
};
struct WithBrokenAds {  // before the managers listen to them
  Held<BrokenAds> ads = New<BrokenAds>();
  WithBrokenAds() { Services::ads = ads; }
};

// Bases are built from left to right, so WithBrokenAds has set the service before RunFixture is
// constructed. Swapping the two would break that.
struct RunMenusTest : testing::Test, WithBrokenAds, RunFixture {
  // While this is true a menu waits for the test's own presses; the test about the deck's end sets
  // it false to let the run go on.
  void SetUp() override { RunMenu::isTestThePlayer = true; }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }
  template <class Menu>
  Held<Menu> Shown() {
    // Long enough for a menu to come in. The result is empty if there is none, and tests use that
    // to check that a menu stays away.
    Wait(1.2f);
    return FindComponent<Menu>();
  }
  void PressBack() {
    Input::PressBack();
    Loop::Tick(1 / 60.0f);
    Wait(1.2f);
  }
};

// ---------------------------------------------------------------- pause

TEST_F(RunMenusTest, ThePauseSaysWhatIsPlayedAndOffersWhatTheGameAllows) {
  const struct {
    RunStart run;
    const char* term;  // of the game's name
    // Any text ends with an empty string, so for classic just the beginning is checked.
    const char* number;
    // Two separate things: the daily game hides the button, while the boss rush shows one that
    // can't be pressed.
    bool isRestartShown, doesRestartAnswer;
    bool countsForQuests = true;
  } cases[] = {
      {{.mode = classic}, "classic.name", "", true, true},
      {{.mode = expert, .difficulty = 7}, "expert.name", "7", true, true},
      {{.mode = standardDelve}, "standardDelve.name", "0", true, true},
      {{.mode = standard, .variant = Variant::daily, .difficulty = 3}, "standard.name", "3", false, true},
      {{.mode = advanced, .variant = Variant::challengeBossRush, .difficulty = 2},
       "BossRush.name",
       "2",
       true,
       false,
       false}};
  PlayerUnlocks().dailyQuestsUnlocked = true;
  for (const auto& expected : cases) {
    Begin(expected.run);
    Press(Hud().pauseButton->object);
    const Held<PauseMenuController> menu = Shown<PauseMenuController>();
    ASSERT_TRUE(menu);
    const std::string& text = menu->modeText->GetText();
    EXPECT_TRUE(text.starts_with(Localization::Get(expected.term))) << text;
    EXPECT_TRUE(text.ends_with(expected.number)) << text;
    EXPECT_EQ(menu->RestartButton->object->IsActive(), expected.isRestartShown) << text;
    EXPECT_EQ(menu->RestartButton->IsInteractable(), expected.doesRestartAnswer) << text;
    Press(menu->DailyQuestButton->object);
    EXPECT_EQ(FindComponent<DailyQuestMenuController>()->showPreviewProgress, expected.countsForQuests)
        << text;
  }
}

TEST_F(RunMenusTest, OnlyTheFirstAnswerToThePauseCounts) {
  Begin();
  Game().gold = 9;
  Press(Hero()->object);  // he is no button
  EXPECT_FALSE(Shown<PauseMenuController>());
  for (const Ref<Button>& button : {Hud().pauseButton, Hud().inventoryButton}) {
    const Vector2 edge = Screen::FromWorld(button->object->Position()) + Vector2{57, 57};  // 7 mm on a phone
    EXPECT_EQ(Pointer::HitAt(edge)->GetInParents<Button>(), button);
  }
  Hud().Pause();
  Held<PauseMenuController> menu = Shown<PauseMenuController>();
  Press(menu->continueButton->object);
  EXPECT_TRUE(Game().canPlay);
  Press(menu->RestartButton->object);  // too late
  Wait(3);
  EXPECT_EQ(Game().gold, 9);

  Hud().Pause();
  menu = Shown<PauseMenuController>();
  ASSERT_TRUE(menu);
  {
    const WaitOverlay overlay;  // as long as the server is asked for the version
    // The overlay lives to the end of this block, and while it does the back key must not close
    // the menu below it.
    PressBack();
    EXPECT_TRUE(menu);
  }
  Wait(0.8f);
  Press(menu->RestartButton->object);
  // Restart has been chosen by the press before; this one and the back key must not disturb it,
  // and gold of 0 shows that the new run came.
  Press(menu->RestartButton->object);
  PressBack();
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(Game().gold, 0);
}

TEST_F(RunMenusTest, ThePauseSaysHowDeepANewDelveBegins) {
  Begin({.mode = standardDelve});
  const Held<DeleveHighscore> record = Player().highscores->NeededDelveHighscoreForMode(standardDelve);
  // A new delve begins one less deep than the record: with 5 the button announces depth 4, and
  // after the restart the record itself stands at 4.
  record->current = 5;
  Hud().Pause();
  const Held<PauseMenuController> menu = Shown<PauseMenuController>();
  EXPECT_TRUE(menu->restartButtonText->GetText().ends_with(Localization::Get("game.depth") + ": 4"));
  Press(menu->RestartButton->object);
  EXPECT_TRUE(WaitForPlay());
  EXPECT_EQ(record->current, 4);
}

// It slides over the cards that he is about to tap on.
TEST_F(RunMenusTest, ATapOnThePauseThatIsComingInDoesNotEndTheRun) {
  Begin();
  Game().gold = 9;
  Press(Hud().pauseButton->object);
  EXPECT_LT(FindComponent<Veil>()->Get<Image>()->Alpha(), 0.05f);  // the room darkens with it
  // At 0.7 s the menu is still on its way, so its buttons pass under the finger; a press now must
  // not be taken for an answer.
  Wait(0.7f);
  const Held<PauseMenuController> menu = FindComponent<PauseMenuController>();
  for (const Ref<Button>& passing : {menu->RestartButton, menu->QuitButton}) {
    Press(passing->object);
    EXPECT_TRUE(menu->Answers());
  }
  const float volume = menu->soundSlider->Value();
  Drag(menu->soundSlider->object, menu->closeButton->object);
  EXPECT_EQ(menu->soundSlider->Value(), volume);
  // Three seconds are enough for a quit to reach the main scene, as the last press shows, so being
  // in the game after them means that the early presses were ignored.
  Wait(3);
  ASSERT_EQ(Scenes::Current(), "GameScene");
  EXPECT_EQ(Game().gold, 9);
  Press(menu->QuitButton->object);
  Wait(3);
  EXPECT_EQ(Scenes::Current(), "MainScene");
}

TEST_F(RunMenusTest, WhatIsSetInThePauseIsKept) {
  using Volume = FMODAudioManager::FMODVolumeType;
  Begin();
  InteractionMode& way = Records().currentInteractionMode;
  way = InteractionMode::drag;
  PlayerSettings::SetVolume(Volume::Sound, 0.2f);
  PlayerSettings::SetVolume(Volume::Music, 0.7f);
  Hud().Pause();
  const Held<PauseMenuController> menu = Shown<PauseMenuController>();
  EXPECT_FALSE(menu->DailyQuestButton->object->IsActive());  // he doesn't know them yet
  EXPECT_FLOAT_EQ(menu->soundSlider->Value(), 0.2f);
  EXPECT_FLOAT_EQ(menu->musicSlider->Value(), 0.7f);
  EXPECT_EQ(menu->interactionSlider->Value(), float(InteractionMode::drag));
  menu->soundSlider->onChanged.Raise(0.4f);
  menu->musicSlider->onChanged.Raise(0.9f);
  Press(menu->interactionSlider->object->FindBelow("handle"));  // any tap on a switch changes it
  EXPECT_FLOAT_EQ(PlayerSettings::Volume(Volume::Sound), 0.4f);
  EXPECT_FLOAT_EQ(PlayerSettings::Volume(Volume::Music), 0.9f);
  EXPECT_EQ(way, InteractionMode::tap);
  Press(menu->tutorialButton->object);
  EXPECT_TRUE(Shown<TutorialMenuController>());
}

// Whether an eye sees it there, with nothing before it.
bool IsSeenFree(const Ref<Button>& button, Vector2 place) {
  // Searched from the back, as what comes last lies on top. Graphics with an alpha of 0.03 or less
  // are passed over: an eye looks through them, whether or not they would catch a touch.
  const std::vector<Seen>& seen = WhatIsSeen();
  const auto top = std::find_if(seen.rbegin(), seen.rend(), [&](const Seen& each) {
    Vector2 local;
    return each.alpha * each.graphic->Alpha() > 0.03f &&
           Pointer::ToLocal(*each.graphic->object, place, local) && each.graphic->ContainsPoint(local);
  });
  return top != seen.rend() && top->graphic->object->IsBelow(*button->object);
}

// From a menu's first frame on it is out of reach, and it answers who has seen it again for 0.3 s.
TEST_F(RunMenusTest, WhatLiesBelowAMenuAnswersWhenItIsSeenAgain) {
  constexpr float frame = 1 / 60.0f;
  const auto comesIn = [&](const Ref<Button>& below) {
    // About 72 frames, each checked before its tick, so the menu's first one is included.
    // Something must be hit at the place every time, since the hit is used without a test for
    // null.
    for (float time = 0; time < 1.2f; time += frame) {
      const Ref<SceneObject> hit = Pointer::HitAt(Screen::FromWorld(below->object->Position()));
      EXPECT_FALSE(hit->IsBelow(*below->object)) << time;
      Loop::Tick(frame);
    }
  };
  const auto goes = [&](const Ref<Button>& below) {
    const Vector2 place = Screen::FromWorld(below->object->Position());
    Input::PressBack();
    float free = 0;
    // Adds up the time the button is seen uncovered and starts again from 0 whenever something
    // covers it. At 60 frames a second 0.3 s are about 18 frames in a row. After 3 s the loop
    // gives up, and the press is made all the same.
    for (float time = 0; time < 3 && free < 0.3f; time += frame) {
      Loop::Tick(frame);
      free = IsSeenFree(below, place) ? free + frame : 0;
    }
    Input::Press(place);
    Loop::Tick(frame);
    EXPECT_TRUE(below->Get<ButtonPress>()->mouseDown) << below->object->name;
    Input::CutOff();
    Loop::Play(1);
  };
  Begin();
  const Ref<Button> vevozo = FindByName("vevozo")->Get<Button>();
  for (const Ref<Button>& button : {Hud().pauseButton, Hud().inventoryButton, vevozo}) {
    Press(button->object);
    comesIn(button);
    goes(button);
  }
  Hud().Pause();
  const Held<PauseMenuController> menu = Shown<PauseMenuController>();
  PlayerUnlocks().dailyQuestsUnlocked = true;
  menu->DisplayDailyQuests();
  comesIn(menu->continueButton);
  goes(menu->continueButton);
  menu->Close();
  Wait(1);
  Create<ResultMenuController>("ResultMenu")->Display({});  // as tall as the screen
  Loop::Tick(frame);
  comesIn(Hud().pauseButton);
}

// ---------------------------------------------------------------- spells and items

TEST_F(RunMenusTest, TheInventoryGivesPlayBackOnlyWhenItTookIt) {
  Begin({.mode = advanced});
  // While the inventory is open play is off in both cases. Closing it must bring back what was
  // there before, so a table that was already locked stays locked.
  for (const bool mayPlay : {true, false}) {
    Game().canPlay = mayPlay;
    Press(Hud().inventoryButton->object);
    const Held<InventoryMenuController> menu = Shown<InventoryMenuController>();
    ASSERT_TRUE(menu);
    EXPECT_FALSE(Game().canPlay);
    Press(menu->closeButton->object);
    Wait(1.5f);
    EXPECT_EQ(Game().canPlay, mayPlay);
    EXPECT_TRUE(Hud().inventoryButton->IsInteractable());
  }
}

// What a spell has made of his items, too.
TEST_F(RunMenusTest, TheInventoryShowsWhatTheHeroMayUse) {
  // Slots 0 and 1 are unlocked and three items given, so 2 show and the third is left out; the
  // daily game locks nothing and shows 3. Shapeshift adds one item, from 2 to 3 or from 0 to 1,
  // and Doom leaves none.
  const struct {
    RunStart run;
    int slots, items;  // frames that are shown, and items in them
    SpellName cast = SpellName::none;
  } cases[] = {{{.mode = classic, .hero = HeroName::Knight}, 0, 0},
               {{.mode = classic, .hero = HeroName::Knight}, 0, 1, SpellName::Shapeshift},
               {{.mode = advanced}, 5, 2},
               {{.mode = advanced}, 5, 3, SpellName::Shapeshift},
               {{.mode = advanced}, 5, 0, SpellName::Doom},
               {{.mode = advanced, .variant = Variant::daily}, 5, 3}};
  for (const auto& expected : cases) {
    SCOPED_TRACE(NameOf(expected.run.mode) + " " + NameOf(expected.cast));
    Begin(expected.run);
    HeroData& hero = *CurrentGame().heroData;
    if (hero.heroName != HeroName::Knight) {
      PlayerUnlocks().ProgressionOf(hero.heroName)->unlockedSlotIndexes = {0, 1};
      hero.currentInventoryItems = {ItemName::Anvil, ItemName::Flask, ItemName::Oil};
      Start(Game().inventoryController, Items().CoSetupItemInventory());
      Wait(1);
    }
    if (expected.cast != SpellName::none) Move(PutSpell(expected.cast), SlotType::hero);
    Hud().DisplayInventoryMenu();
    const Held<InventoryMenuController> menu = Shown<InventoryMenuController>();
    EXPECT_EQ(menu->scrollUI->content->ChildCount(), hero.currentSpellCards.Count());
    EXPECT_EQ(menu->object->GetAllBelow<InventoryItem>().Count(), expected.items);
    EXPECT_EQ(menu->inventorySlotIcons.CountOf([](const auto& frame) { return frame->object->IsActive(); }),
              expected.slots);
    // Counts all frames, hidden ones too: without slots all 5 carry the locked picture, in the
    // daily game none, otherwise 5 less the 2 unlocked is 3.
    EXPECT_EQ(menu->inventorySlotIcons.CountOf([](const auto& frame) {
      return frame->GetSprite().Name() == "playerInventoryItemSlotLocked";
    }),
              expected.slots == 0 ? 5
              : IsDaily()         ? 0
                                  : 3);
    const auto spell = menu->scrollUI->content->GetBelow<InventoryMenuItemController>();
    const Held<CardAbility> shown = spell->spellCard->cardData->cardAbility;
    EXPECT_EQ(spell->nameText->GetText(), Localization::Get(NameOf(shown->cardName) + ".name"));
    EXPECT_EQ(spell->spellDescText->GetText(), TextUtility::GetCardAbilityDescWithoutName(shown));
  }
}

// Whoever looks at it while a deck ends sees the next one's table.
TEST_F(RunMenusTest, TheInventoryGoesWithItsDeck) {
  // Opened before the deck ends, or half a second into its end: either way it must be gone on the
  // next deck.
  for (const bool isOpenedBefore : {true, false}) {
    Begin({.mode = advanced});
    RunMenu::isTestThePlayer = false;  // who goes on at once
    Game().canPlay = false;
    if (isOpenedBefore) Hud().DisplayInventoryMenu();
    Start(GameController::Instance, Game().CoGameOver(true));
    Wait(0.5f);
    if (!isOpenedBefore) Hud().DisplayInventoryMenu();
    // Without this the later check for its absence would pass even if it had never opened.
    ASSERT_TRUE(FindComponent<InventoryMenuController>());
    EXPECT_TRUE(WaitForNextDeck());
    EXPECT_EQ(Board().currentDeckIndex, 1);
    Wait(1);
    EXPECT_FALSE(FindComponent<InventoryMenuController>());
    EXPECT_TRUE(Game().canPlay);
  }
}

// ---------------------------------------------------------------- what other players send

TEST_F(RunMenusTest, WhatIsStrangeInOthersGamesIsLeftOut) {
  Begin();
  const Held<DailyHighscore> player = New<DailyHighscore>();
  player->heroEquipmentData = New<HeroEquipmentData>();
  // 4711 stands for a spell that isn't known here. Of 50,003 entries just Cleave and Peek are to
  // be shown, without a row for the rest.
  player->heroEquipmentData->cardNames = {SpellName::Cleave, SpellName(4711), SpellName::Peek};
  player->heroEquipmentData->cardNames.AddAll(List<SpellName>::Repeated(50'000, SpellName(4711)));
  // Seven are sent and one is unknown, yet 4 are expected, not 6: that fits the inventory's five
  // frames, with one of them spent on the unknown item.
  player->heroEquipmentData->itemNames = {ItemName::Anvil, ItemName(4711), ItemName::Oil, ItemName::Flask,
                                          ItemName::Trap,  ItemName::Belt, ItemName::Bola};
  const auto row = Create<ResultMenuItemController>("ResultRow", FindByTag("UICanvas"));
  for (const bool hasEquipment : {true, false}) {
    row->Setup(1, player);
    row->DisplayInventory();
    const Held<InventoryMenuController> menu = Shown<InventoryMenuController>();
    ASSERT_TRUE(menu);
    EXPECT_EQ(menu->scrollUI->content->ChildCount(), hasEquipment ? 2 : 0);
    EXPECT_EQ(menu->object->GetAllBelow<InventoryItem>().Count(), hasEquipment ? 4 : 0);
    menu->Close();
    Wait(1.5f);
    // The second pass runs without equipment: the menu must open all the same, and be empty.
    player->heroEquipmentData = nullptr;
  }

  row->Setup(3, 100, "<b>Tom</b>", 2, 4711);  // a hero of a later version
  EXPECT_TRUE(row->highscoreUI->IsActive());
  EXPECT_FALSE(row->dailyLeaderboardUI->IsActive());
  // The name isn't read as markup: the tags count as glyphs, 3 + 3 + 4 = 10, where "Tom" alone
  // would give 3.
  EXPECT_EQ(row->userNameText->GlyphCount(), 10);
  EXPECT_FALSE(row->HeroIcon->object->IsActive());
  row->Setup(3, 100, "Tom", 2, int(HeroName::Dwarf));
  EXPECT_TRUE(row->HeroIcon->object->IsActive());
}

TEST_F(RunMenusTest, ARowOfTheWeekShowsEachDaysLastWord) {
  Begin();
  using State = GameStateIconsController::WeeklyGameState;
  const Held<WeeklyLeaderboardData> player = New<WeeklyLeaderboardData>();
  player->userId = "me";
  List<Held<WeeklyLeaderboardPlayerData>> days;
  const auto add = [&](const char* user, int dayOfMonth, State state) {
    const Held<WeeklyLeaderboardPlayerData> day = New<WeeklyLeaderboardPlayerData>();
    day->userId = user;
    day->weekDayTime = DateTime::Of(2026, 6, dayOfMonth);  // the first is a Monday
    day->WeeklyGameState = state;
    days.Add(day);
  };
  // Day 1 is sent twice for the same player, and the later win counts. The win of somebody else on
  // the 2nd must not count, so that icon says not played. The 7th, a Sunday, is the last icon, at
  // index 6.
  add("me", 1, State::lose);
  add("me", 1, State::win);
  add("somebody", 2, State::win);
  add("me", 7, State::lose);
  const auto row = Create<ResultMenuItemController>("ResultRow", FindByTag("UICanvas"));
  row->Setup(1, player, days);
  const auto& icons = row->weeklyGameStateIcons;
  EXPECT_TRUE(icons[0]->winImage->object->IsActive());
  EXPECT_TRUE(icons[1]->notPlayedImage->object->IsActive());
  EXPECT_TRUE(icons[6]->loseImage->object->IsActive());
}

// ---------------------------------------------------------------- the end of a run

TEST_F(RunMenusTest, AnAdvertisementThatFailsDoesntHideTheResult) {
  for (const bool isSilent : {false, true}) {
    ads->isSilent = isSilent;
    Begin();
    // No grace period and just enough time played make an advertisement due; else the result would
    // come at once and nothing would be tested.
    AdPolicyManager::Instance->gracePeriodDays = 0;
    AdPolicyManager::Instance->AddGameplayTime(AdPolicyManager::Instance->firstInterstitialDelaySeconds);
    Hud().DisplayResultMenu(true);
    // The result is held back while the advertisement has its chance. One that reports failure
    // soon lets it through, and one that says nothing has to be waited out, which the 10 s below
    // allow for.
    EXPECT_FALSE(FindComponent<ResultMenuController>());
    if (isSilent) Wait(10);
    EXPECT_TRUE(Shown<ResultMenuController>());
  }
}

TEST_F(RunMenusTest, AChestThatWouldBeLostIsOffered) {
  Begin();
  EmptyBoard();
  // The chest in the backpack is what would be lost when the hero dies of the monster of 20.
  Put(SlotType::backpack, CardClass::chest, 0);
  Chance::SetAlways(0.5f);  // three times in four
  Move(Put(0, CardClass::monster, 20), SlotType::hero);
  Wait(5);
  Chance::SetAlways(0);
  EXPECT_TRUE(Game().heroIsDead);
  EXPECT_TRUE(FindComponent<SaveCurrencyMenuController>());
}

TEST_F(RunMenusTest, TheDaysGameIsRankedOrSaysWhyNot) {
  // Without a server, and with a day that can't be read.
  for (const char* day : {"2026-06-01", "the first of June"}) {
    Begin({.mode = standard, .variant = Variant::daily});
    CurrentGame().dateTimeString = day;
    Hud().DisplayResultMenu(true);
    const Held<ResultMenuController> menu = Shown<ResultMenuController>();
    Wait(2);
    // The reason takes the place of both the ranking and his own row, while the header stays. As
    // in the pause, a daily game offers no restart.
    EXPECT_TRUE(menu->ResultErrorUI->IsActive());
    EXPECT_FALSE(menu->PlayerResultItemPrefab->IsActive());
    EXPECT_FALSE(menu->scrollUI->object->IsActive());
    EXPECT_TRUE(menu->resultHeaderUIController->uiAnchor->IsActive());
    EXPECT_FALSE(menu->restartButton->object->IsActive());
    Press(menu->quitButton->object);
    Wait(3);
  }
  // The sample's ranking has some who lost or never came back, and more players than the list takes.
  while (!Sample::Find("ResultMenu.daily")->Show()) Loop::Skip();
  const Held<ResultMenuController> menu = Shown<ResultMenuController>();
  EXPECT_FALSE(menu->ResultErrorUI->IsActive());
  // The list stops at 100 rows. His own row stands outside it and carries his rank.
  EXPECT_EQ(menu->scrollUI->content->ChildCount(), 100);
  EXPECT_EQ(menu->PlayerResultItemPrefab->Get<ResultMenuItemController>()->rankText->GetText(), "2.");
}

}  // namespace
