#include <gtest/gtest.h>

#include "app/AtlasManager.h"
#include "debug/AtlasLoadLogger.h"
#include "debug/DebugDownloadSaveGameMenuController.h"
#include "debug/DebugMainMenuController.h"
#include "debug/EditorDebugManager.h"
#include "debug/RunCheatMenu.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/Scenes.h"
#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "standins/ServerStandIn.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

struct CheatTest : testing::Test, ServerStandIn, RunFixture {
  static int Gold() { return Player().unlocks->pouchState->currentFill; }
  Ref<DebugMainMenuController> Open() {
    Scenes::Load("MainScene");
    Wait(3);
    const Ref<DebugMainMenuController> menu = Create<DebugMainMenuController>("DebugMainMenu");
    menu->Display();
    Wait(2);
    return menu;
  }
  // The caption serves as the name of the button's object. The wait lets what the button has
  // started come to its end before the caller looks at the result.
  void Press(const char* caption) {
    FindByName(caption)->Get<Button>()->Click();
    Wait(3);
  }
};

TEST_F(CheatTest, GiveEverythingAndTakeItAgain) {
  Open();
  for (const char* cheat : {"All spells", "All items", "All heroes", "999 gold", "All hero tasks done",
                            "Vevozo, level 3", "Tutorial done", "No achievements"})
    Press(cheat);
  EXPECT_FALSE(Player().CanUnlockHeroes());
  EXPECT_EQ(Player().GetCollectionUnlockedPercentage(), 1);
  EXPECT_GE(Gold(), 999);
  EXPECT_EQ(Player().unlocks->pouchState->Level, EconomyData::PouchLevel::Level3_Expensive);
  // Gives the reset something to clear here: it must reach the preferences as well as the player's
  // records.
  Preferences::Game().SetString("language", "German");
  Press("Reset everything");
  EXPECT_EQ(Player().unlocks->unlockedHeroes, List<HeroName>{HeroName::Froggo});
  EXPECT_EQ(Gold(), 0);
  EXPECT_EQ(Preferences::Game().GetString("language", ""), "");
  EXPECT_EQ(Errors(), "");
}

TEST_F(CheatTest, ASaveGoesToAnotherDevice) {
  Open();
  Press("999 gold");
  const int gold = Gold();
  // While the server answers with an error page, no field with an id may appear. The same button
  // must work once the trouble is over.
  SetTrouble(Trouble::ErrorPage, "uploadSaveGame");
  Press("Upload save");
  EXPECT_FALSE(FindByName("id"));
  SetTrouble(Trouble::None, "uploadSaveGame");
  Press("Upload save");
  const std::string id = FindByName("id")->Get<TextInput>()->Value();
  EXPECT_EQ(saves.at(id), Player().GetSaveFileJson());

  // Gold now stands 999 above the uploaded save, which tells the downloads apart: the three bad
  // ones must leave gold + 999, and the real id must bring gold back.
  Press("999 gold");
  const auto download = [&](const std::string& from) {
    const auto menu = Create<DebugDownloadSaveGameMenuController>("DebugDownloadSaveGameMenu");
    menu->Display();
    Wait(2);
    menu->InputField->SetValue(from);
    menu->confirmButton->Click();
    Wait(4);
  };
  download("");
  download("unknown");
  saves["page"] = "<html>Sorry</html>";
  download("page");
  EXPECT_EQ(Gold(), gold + 999);
  download(id);
  EXPECT_EQ(Gold(), gold);
  EXPECT_FALSE(FindByName("DebugMainMenu"));  // the main menu has begun anew
}

TEST_F(CheatTest, ARunGoesOnAfterEach) {
  const Ref<SceneObject> tools = SceneObject::New("tools");
  const Ref<EditorDebugManager> cheats = tools->Add<EditorDebugManager>();
  cheats->AddCardsToDeck();  // no run: nothing happens
  Begin();
  EmptyBoard();
  Put(2, CardClass::monster, 1);
  // Waits first and reads the errors afterwards, so that what goes wrong while the cards move is
  // seen, too.
  const auto isPlayable = [&] { return WaitForPlay() && Errors().empty(); };
  cheats->AddCardToBackPack(SpellName::Leech, EditorDebugManager::CardVariant::gold);
  ASSERT_TRUE(isPlayable()) << Errors();
  EXPECT_EQ(In(SlotType::backpack)->cardData->cardAbility->cardName, SpellName::Leech);
  cheats->AddBossToFirstColumn(BossType::slime);
  ASSERT_TRUE(isPlayable()) << Errors();
  EXPECT_TRUE(Top(0)->isBoss());
  cheats->AddStickerToLastCardInFirstLane();
  EXPECT_TRUE(Top(0)->HasSticker(StickerName::ShuffleBackHalfValue));
  for (int i = 0; i < 5; ++i) {  // more than a lane holds
    cheats->AddCardToFirstColumn();
    ASSERT_TRUE(isPlayable()) << Errors();
  }
  cheats->AddCardsToDeck();
  cheats->AddChestToDeck();
  cheats->AddItem();
  cheats->AddItems();
  cheats->Deal();
  ASSERT_TRUE(isPlayable()) << Errors();
  cheats->AddChestToBackpack();
  ASSERT_TRUE(isPlayable()) << Errors();
  EXPECT_EQ(In(SlotType::backpack)->cardClass, CardClass::chest);
  cheats->OpenChestInBackPack();
  ASSERT_TRUE(isPlayable()) << Errors();
  EXPECT_FALSE(In(SlotType::backpack));
  for (const char* list :
       {"Spell in backpack >", "Boss on lane 1 >", "Effect >", "Dealer >", "Dealer's moves >", "Tavern >"}) {
    // A choice closes the menu and thereby empties this Ref, so a new menu is made for each list.
    const Ref<RunCheatMenu> menu = Create<RunCheatMenu>("RunCheatMenu");
    menu->Display();
    Press(list);
    ASSERT_GT(menu->list->ChildCount(), 4) << list;
    menu->list->Child(0)->Get<Button>()->Click();
    Wait(3);
    EXPECT_FALSE(menu) << list;
    ASSERT_TRUE(isPlayable()) << list << Errors();
  }
  cheats->EndGame();
  Wait(5);
  EXPECT_TRUE(Game().isWin);
  EXPECT_EQ(Errors(), "");
}

TEST_F(CheatTest, TheLogNamesWhoUsesAnAtlas) {
  // The second argument is the parent, which makes the path Root/Panel/Icon. The icon is switched
  // off below and must be named all the same.
  const Ref<SceneObject> icon = SceneObject::New("Icon", SceneObject::New("Panel", SceneObject::New("Root")));
  icon->Add<Image>()->SetSprite(Atlas("MapAtlas").Find("mapButtonOverworld"));
  icon->SetActive(false);
  const Ref<AtlasLoadLogger> logger = SceneObject::New("logger")->Add<AtlasLoadLogger>();
  logger->scanFramesAfterRegister = 0;  // once all the same
  int users = 0;
  // Adds 1 for a line that ends in this path. Three loads follow and the sum must be 1, so the
  // repeated load and the other atlas add nothing.
  LogOutput::SetListener(
      [&](const std::string& line, bool) { users += line.ends_with(": Root/Panel/Icon"); });
  AtlasManager::Instance->LoadAtlasByName("MapAtlas");
  AtlasManager::Instance->LoadAtlasByName("MapAtlas");  // it is there already
  AtlasManager::Instance->LoadAtlasByName("Menu");      // nobody asked about this one
  Wait(1);
  // The listener holds users by reference, so it has to go before the test returns.
  LogOutput::SetListener({});
  EXPECT_EQ(users, 1);
}

}  // namespace
