/*
 * Puts decks together through the menus by presses on what is shown, and follows them into the run
 * that starts from them. A press changes the loadout in the records; the menus, the saved data and
 * at last the hero's spells and items are compared with what was chosen. Mode and hero must be set
 * in the game state first, since Loadouts is then asked for a deck of the current game by its
 * index alone.
 */
#include <gtest/gtest.h>

#include "collection/SpellViews.h"
#include "platform/base/Json.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "runsetup/DifficultyMenuController.h"
#include "runsetup/RunSetUp.h"
#include "runsetup/loadouts/CardConstructedMenuController.h"
#include "runsetup/loadouts/CardConstructedMenuItemController.h"
#include "runsetup/loadouts/ConstructedCardListItemController.h"
#include "runsetup/loadouts/ConstructedLoadoutHeroItemController.h"
#include "runsetup/loadouts/ConstructedLoadoutMenuController.h"
#include "runsetup/loadouts/ItemConstructedListItemController.h"
#include "runsetup/loadouts/ItemConstructedMenuController.h"
#include "runsetup/loadouts/Loadouts.h"
#include "support/RunFixture.h"
#include "table/board/Card.h"
#include "table/items/InventoryItem.h"
#include "table/run/RunAccess.h"
#include "table/screens/InventoryMenuController.h"

namespace {

using enum GameMode::Mode;

// A player at his loadouts, who presses what he sees.
struct LoadoutTest : testing::Test, RunFixture {
  LoadoutTest() {
    Records().hasGivenPrivacyConsent = true;
    // The lists of the editors are filled from what is unlocked, and the tests press entries as
    // far down as the eighth.
    for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
      Player().unlocks->unlockedSpellCards.Add(spell->cardName);
    for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
      Player().unlocks->unlockedItems.Add(item->inventoryItemName);
  }
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  void OpenLoadouts(GameMode::Mode mode, HeroName hero) {
    Scenes::Load("MainScene");
    Wait(2);
    Player().gameState = New<GameState>();
    Player().gameState->gameMode = New<GameMode>(mode, GameMode::ModeVariant::normal);
    Player().gameState->CreateHeroData(GameDataManager::Instance->GetHeroDataFromHeroName(hero));
    // The Knight starts with no spells, so those found later in the bag and in the run must come
    // from the deck.
    if (hero == HeroName::Knight) Player().gameState->heroData->currentSpellCards.Clear();
    RunSetUp::OpenLoadouts({}, mode, hero);
    Wait(2);
  }
  void Press(const Ref<SceneObject>& what) {
    const Vector2 at = Screen::FromWorld(what->LocalToWorld(what->LocalRect().Center()));
    Input::Press(at);
    // A frame passes between press and release, so the button sees them one after the other.
    Loop::Tick(1 / 60.0f);
    Input::Release(at);
    Loop::Tick(1 / 60.0f);
  }
  void PressAndWait(const Ref<Button>& button) {
    Press(button->object);
    Wait(2);
  }
  // Looks the row up anew at each call, so no reference is kept while menus change. The loadout
  // menu must be open.
  static Ref<ConstructedLoadoutHeroItemController> Row(int index) {
    return FindComponent<ConstructedLoadoutMenuController>()
        ->scrollUI->content->GetAllBelow<ConstructedLoadoutHeroItemController>()[index];
  }
};

TEST_F(LoadoutTest, FiveForEachModeAndHeroStayInTheirPlaces) {
  const auto& all = Records().constructedDecks;
  Loadouts::CreateMissing(classicConstructed, HeroName::Knight);
  Loadouts::CreateMissing(standardConstructed, HeroName::Imp);
  Loadouts::CreateMissing(classicConstructed, HeroName::Knight);
  // Five for each of the two pairs; the third call finds the Knight's five and adds none.
  ASSERT_EQ(all.Count(), 10);
  Player().gameState->gameMode = New<GameMode>(standardConstructed, GameMode::ModeVariant::normal);
  Player().gameState->CreateHeroData(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Imp));
  for (int i = 0; i < all.Count(); ++i) all[i]->cardNames = {SpellName::Vision};
  Loadouts::Clear(2);
  for (int i = 0; i < all.Count(); ++i) {
    // The Imp's five come after the Knight's, so his deck 2 is entry 5 + 2 = 7, and just that one
    // is emptied.
    EXPECT_EQ(all[i]->cardNames.Count(), i == 7 ? 0 : 1) << i;
    EXPECT_EQ(all[i]->heroName, i < 5 ? HeroName::Knight : HeroName::Imp) << i;
  }
}

TEST_F(LoadoutTest, AShineSwaysInTheList) {
  const SpellName hero = GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo)->heroCardName;
  Player().unlocks->UnlockSpellCard(hero, false);
  Player().UnlockVariantForSpellCard(hero, UnlockedSpellCardVariantData::CardVariant::gold);
  VariantsOf(hero)->currentActiveVariant = UnlockedSpellCardVariantData::CardVariant::gold;
  OpenLoadouts(standardConstructed, HeroName::Froggo);
  const Ref<SceneObject> card = Row(0)->heroSpellCards[0]->object;
  const Vector3 before = card->LocalAngles();
  Wait(0.5f);
  EXPECT_NE(card->LocalAngles().x, before.x);
}

TEST_F(LoadoutTest, ADeckMadeByThumbIsTheOneThatIsPlayed) {
  OpenLoadouts(classicConstructed, HeroName::Knight);
  // An empty deck can't be played: the press brings up what is missing, and the menu stays for the
  // next step.
  Press(Row(0)->playButton->object);  // nothing is in it yet
  EXPECT_TRUE(Row(0)->missingText->GetText().ends_with(" 0/5"));
  PressAndWait(Row(0)->editButton);
  const Ref<CardConstructedMenuController> editor = FindComponent<CardConstructedMenuController>();
  ASSERT_TRUE(editor);
  List<SpellName> chosen;
  for (int i = 0; i < 6; ++i) {  // the sixth finds no room
    const Ref<ConstructedCardListItemController> entry = editor->constructedCardListItems[i];
    if (i < 5) chosen.Add(entry->cardAbility->cardName);
    Press(entry->object);
  }
  EXPECT_EQ(Loadouts::OfCurrentGame(0)->cardNames, chosen);

  // Places on the screen and order in the deck differ from here on. Of the entries 0 to 4, number
  // 1 goes and 7 is added at the end of the names, 0 2 3 4 7, while on the screen 7 fills the free
  // second place.
  Press(editor->cardItems[1]->object);  // out again; the next one takes its place
  Press(editor->constructedCardListItems[7]->object);
  chosen.RemoveAt(1);
  chosen.Add(editor->constructedCardListItems[7]->cardAbility->cardName);
  EXPECT_EQ(editor->cardItems[1]->cardAbility->cardName, chosen.Last());
  const std::string name = Localization::Get(NameOf(chosen.Last()) + ".name");
  EXPECT_EQ(editor->cardItems[1]->cardNameText->GetText(), name);
  EXPECT_NE(editor->cardDescText->GetText().find(name), std::string::npos);
  // An entry shows its card while it is not in the deck: 1 has come back, 0 and 7 are in use.
  for (const auto& [entry, isInList] : {std::pair(0, false), std::pair(1, true), std::pair(7, false)})
    EXPECT_EQ(editor->constructedCardListItems[entry]->card->object->IsActive(), isInList) << entry;
  // Read before Save is called, or the comparison would prove nothing about the presses having
  // saved.
  const std::string saved = Player().GetSaveFileJson();
  EXPECT_EQ(saved, Player().Save());  // nothing was left to save
  EXPECT_EQ(Loadouts::OfCurrentGame(0)->cardNames, chosen);

  PressAndWait(editor->inventoryButton);  // the deck as it is put together, not the one of the last game
  const Ref<InventoryMenuController> bag = FindComponent<InventoryMenuController>();
  ASSERT_TRUE(bag);
  EXPECT_EQ(bag->scrollUI->content->ChildCount(), 5);
  PressAndWait(bag->closeButton);
  PressAndWait(editor->closeButton);
  PressAndWait(Row(0)->playButton);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(CurrentMode(), classicConstructed);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards, chosen);
}

TEST_F(LoadoutTest, AHeroTakesSpellsAndItemsOfHisOwnAndOfTheDeck) {
  Player().unlocks->ProgressionOf(HeroName::Froggo)->unlockedSlotIndexes = {0, 1, 2};
  OpenLoadouts(standardConstructed, HeroName::Froggo);
  // Kept from before the run, to compare its first spell and first item with at the end.
  const Held<HeroData> hero = Player().gameState->heroData;
  // Saved with one card in it, so that the press on clearButton has something to remove and must
  // save the change itself.
  Loadouts::OfCurrentGame(0)->cardNames = {SpellName::Vision};
  Player().Save();
  Press(Row(0)->clearButton->object);
  EXPECT_TRUE(Loadouts::OfCurrentGame(0)->cardNames.IsEmpty());
  const std::string saved = Player().GetSaveFileJson();
  EXPECT_EQ(saved, Player().Save());
  // Three places are unlocked, but the hero's own item takes one. Two are left for the deck, so
  // the icons 0 and 1 show no lock.
  for (int slot = 0; slot < 4; ++slot) EXPECT_EQ(Row(0)->lockIcons[slot]->IsActive(), slot > 1);
  PressAndWait(Row(1)->editButton);
  const Ref<CardConstructedMenuController> spells = FindComponent<CardConstructedMenuController>();
  Press(spells->cardItems[0]->object);  // the hero's own stays
  for (int i = 0; i < 5; ++i) Press(spells->constructedCardListItems[i]->object);
  // The hero's own spell fills one of the five places, so the fifth press finds no room, and his
  // spell isn't among the deck's names.
  EXPECT_EQ(Loadouts::OfCurrentGame(1)->cardNames.Count(), 4);
  PressAndWait(spells->playButton);

  const Ref<ItemConstructedMenuController> items = FindComponent<ItemConstructedMenuController>();
  ASSERT_TRUE(items);
  // Nothing may open yet: the presses that follow still need this menu.
  Press(items->playButton->object);  // two places are still free
  for (int i = 0; i < 3; ++i) Press(items->listItems[i]->object);
  // The third item finds no place and gets no removeIcon, but its description is shown all the
  // same.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(items->listItems[i]->removeIcon->IsActive(), i < 2);
  const std::string name = items->listItems[2]->itemName->GetText();
  EXPECT_NE(items->itemDescText->GetText().find(name), std::string::npos);
  Press(items->previousButton->object);
  const std::string count = std::to_string(items->listItems.Count());
  // The label then has the number of entries on both sides, such as 12/12 for twelve.
  EXPECT_EQ(items->itemAmountText->GetText(), count + "/" + count);
  PressAndWait(items->inventoryButton);
  const Ref<InventoryMenuController> bag = FindComponent<InventoryMenuController>();
  ASSERT_TRUE(bag);
  // The hero's spell and the four chosen ones; the three items below are his own and the two
  // chosen ones.
  EXPECT_EQ(bag->scrollUI->content->ChildCount(), 5);
  EXPECT_EQ(bag->object->GetAllBelow<InventoryItem>().Count(), 3);
  PressAndWait(bag->closeButton);
  EXPECT_EQ(Loadouts::OfCurrentGame(1)->itemNames.Count(), 2);
  // The row behind the menus has to follow the choice too, without being opened again.
  EXPECT_EQ(Row(1)->heroItems.CountOf([](const auto& item) { return item->object->IsActive(); }), 3);
  PressAndWait(items->playButton);
  const Ref<DifficultyMenuController> difficulty = FindComponent<DifficultyMenuController>();
  ASSERT_TRUE(difficulty);
  PressAndWait(difficulty->playButton);
  ASSERT_TRUE(WaitForPlay());
  EXPECT_EQ(CurrentMode(), standardConstructed);
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards.Count(), 5);
  // His own spell and item come first, before those of the deck.
  EXPECT_EQ(CurrentGame().heroData->currentSpellCards.First(), hero->heroCardName);
  EXPECT_EQ(CurrentGame().heroData->currentInventoryItems.Count(), 3);
  EXPECT_EQ(CurrentGame().heroData->currentInventoryItems.First(), hero->heroItemName);
}

}  // namespace
