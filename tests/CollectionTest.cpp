/*
 * Plays the collection menus the way a player does and checks what they show and what ends up in
 * his records. Each test starts in the main scene with half of the collection, and many expected
 * numbers rest on that share: 58 of 100 pieces, with five, four and three cards in the first three
 * card packs. The tests open a menu, press its buttons, let the loop play until the movement is
 * over, and then compare texts, bars and icons with the unlocks. Where a check follows a press
 * with no time played between, the change has to be there at once. New unlocks pass through a
 * reveal, which OpenReveal taps away before the menu behind it is examined.
 */
#include <gtest/gtest.h>

#include "collection/CollectionCardDetailviewItem.h"
#include "collection/CollectionCardOverviewItemController.h"
#include "collection/CollectionCardVariantDetailviewItemController.h"
#include "collection/CollectionCardVariantItem.h"
#include "collection/CollectionCardVariantMenuController.h"
#include "collection/CollectionDetailMenuCardUIController.h"
#include "collection/CollectionDetailMenuController.h"
#include "collection/CollectionDetailMenuItemUIController.h"
#include "collection/CollectionItemOverviewItemController.h"
#include "collection/CollectionMenuController.h"
#include "collection/CustomCardMenuController.h"
#include "collection/CustomCardMenuItemController.h"
#include "collection/LibraryMenuController.h"
#include "collection/LibraryRows.h"
#include "collection/SpellViews.h"
#include "debug/CollectionOwner.h"
#include "heroes/CustomCardProgressUIController.h"
#include "heroes/CustomHeroCardProgressUIController.h"
#include "mainmenu/MainController.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/TutorialData.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/ItemUnlockMenuController.h"
#include "reveals/MenuNotificationController.h"
#include "support/RunFixture.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/cards/TooltipController.h"
#include "table/items/InventoryItem.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialBubbleMenuController.h"
#include "tutorial/TutorialManager.h"
#include "widgets/SineWaveRotation.h"

namespace {

using CardVariant = UnlockedSpellCardVariantData::CardVariant;
using News = MenuNotificationData::MenuNotificationType;
using LibraryType = LibraryMenuController::LibraryType;

// A player who leafs through what he owns, and taps what he sees.
struct CollectionTest : testing::Test, RunFixture {
  // The consent is recorded before the scene loads, and the share is given after the scene has had
  // 1.5 s to start. Tests that need another share call OwnShareOfCollection again before they open
  // their menu.
  CollectionTest() {
    Records().hasGivenPrivacyConsent = true;
    Scenes::Load("MainScene");
    Loop::Play(1.5f);
    OwnShareOfCollection(0.5f);
  }
  // Runs after each test, so a test whose own expectations all hold still fails if an error was
  // gathered on the way.
  void TearDown() override { EXPECT_EQ(Errors(), ""); }

  // The 1.3 s let the menu come in, so that the presses which follow meet it at rest.
  template <class M>
  static Ref<M> Open(const char* name) {
    const Ref<M> menu = Create<M>(name);
    menu->Display();
    Loop::Play(1.3f);
    return menu;
  }
  // Press alone leaves no time to pass. Tap adds 1.4 s for whatever the button opens or closes, so
  // use Press where two touches must come close together.
  void Tap(const Ref<Button>& button) {
    Press(button->object);
    Loop::Play(1.4f);
  }
  // The pack, the lock, the light: as many taps as it takes.
  template <class Reveal>
  void OpenReveal() {
    // The reveal is looked up anew before each tap because the tap before may have ended it. Six
    // taps with 3 s each are the limit; a reveal that is still there afterwards fails the test
    // instead of hanging it.
    for (int tap = 0; tap < 6 && FindComponent<Reveal>(); ++tap) {
      Press(FindComponent<Reveal>()->tapButton->object);
      Loop::Play(3);
    }
    EXPECT_FALSE(FindComponent<Reveal>());
  }
  // Asks the icon inside the seal, not the seal's own object, whether it is active.
  static bool IsOn(const Ref<MenuNotificationController>& seal) {
    return seal->notificationIcon->object->IsActive();
  }
  // The bonus is the last name in a card pack's list, so the order of that list matters here.
  static SpellName Bonus(int pack) {
    return PlayerUnlocks().cardCollectionPacks[pack]->collectionPackCardNames.Last();
  }
};

// ---------------------------------------------------------------- the album

TEST_F(CollectionTest, TheAlbumShowsWhatThereIsAndWhatIsMissing) {
  // A full bar is 474 wide, so three of five give 474 * 0.6 = 284.4.
  const struct {
    float share;
    const char *all, *first, *third;
    float width;  // of the third pack's bar
  } players[] = {{0, "0/100 (0%)", "0/5 (0%)", "0/5 (0%)", 0},
                 {0.5f, "58/100 (58%)", "5/5 (100%)", "3/5 (60%)", 284.4f},
                 {1, "100/100 (100%)", "5/5 (100%)", "5/5 (100%)", 474}};
  // The share is set before the album opens, and the album is closed at the end of each round, so
  // no round sees the pieces of the one before.
  for (const auto& [share, all, first, third, width] : players) {
    OwnShareOfCollection(share);
    const auto album = Open<CollectionMenuController>("CollectionMenu");
    EXPECT_EQ(album->progressText->GetText(), all);
    // Ten card packs and ten item packs with five places each make the 100 of the progress text.
    ASSERT_EQ(album->collectionCardOverviewItems.Count(), 10);  // two more aren't ready
    ASSERT_EQ(album->collectionItemOverviewItems.Count(), 10);
    EXPECT_EQ(album->collectionCardOverviewItems[0]->progressText->GetText(), first);
    for (const Ref<CollectionOverviewItemController>& pack :
         {Ref<CollectionOverviewItemController>(album->collectionCardOverviewItems[2]),
          Ref<CollectionOverviewItemController>(album->collectionItemOverviewItems[2])}) {
      EXPECT_EQ(pack->progressText->GetText(), third);
      EXPECT_NEAR(pack->progressBar->Size().x, width, 0.01f);
    }
    // Takes the count from the first digit of the text, so "3/5 (60%)" gives 3: places 0 to 2 are
    // filled, and 3 and 4 show the lock. This works only while the count has a single digit.
    const int owned = third[0] - '0';
    for (int i = 0; i < 5; ++i) {
      const auto card = album->collectionCardOverviewItems[2]->collectionCardHolders[i];
      const auto item = album->collectionItemOverviewItems[2]->collectionItemHolders[i];
      EXPECT_EQ(card->card->object->IsActive(), i < owned);
      EXPECT_EQ(card->lockIcon->IsActive(), i >= owned);
      EXPECT_EQ(item->inventoryItem->object->IsActive(), i < owned);
      EXPECT_EQ(item->lockIcon->IsActive(), i >= owned);
    }
    for (const Ref<SceneObject>& touched :  // a card that is there, and an empty place
         {album->collectionCardOverviewItems[2]->collectionCardHolders[0]->object,
          album->collectionCardOverviewItems[2]->collectionCardHolders[4]->object}) {
      // Back to the top first, so that a position above 0 comes from this drag and not from the
      // one before. Cards and locks lie over the list and must not swallow the drag.
      album->scrollUI->SetPosition(0);
      Drag(touched, album->progressBarBg);
      EXPECT_GT(album->scrollUI->Position(), 0);
    }
    Tap(album->closeButton);
    EXPECT_FALSE(album);
  }
}

TEST_F(CollectionTest, ASealLeadsToWhatIsNew) {
  // Half a collection brings seals of its own, such as the one on the second item pack that the
  // bonus test further down expects. They have to go, or the count of exactly one seal fails.
  Records().menuNotificationData.Clear();
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  const SpellName spell = PlayerUnlocks().cardCollectionPacks[2]->collectionPackCardNames[1];
  // The news arrives while the album is already open, and its seals are checked without a frame in
  // between.
  Player().AddMenuNotification(News::variantSpell, spell);
  for (int i = 0; i < 10; ++i) {
    EXPECT_EQ(IsOn(album->collectionCardOverviewItems[i]->menuNotification), i == 2) << i;
    EXPECT_FALSE(IsOn(album->collectionItemOverviewItems[i]->menuNotification)) << i;
  }
  Tap(album->collectionCardOverviewItems[2]->showButton);
  const auto pack = FindComponent<CollectionDetailMenuCardUIController>();
  const auto rows = pack->scrollUI->content->GetAllBelow<CollectionCardDetailviewItem>();
  for (int i = 0; i < 5; ++i) {
    EXPECT_EQ(IsOn(rows[i]->menuNotification), i == 1) << i;
    // He owns rows 0 to 2. Row 4 is missing as well, but it is the pack's bonus, so it doesn't say
    // where to get it.
    EXPECT_EQ(rows[i]->where->IsActive(), i == 3) << i;  // he lacks it, and it can be bought
  }
  Tap(rows[1]->openButton);
  EXPECT_TRUE(FindComponent<CollectionCardVariantMenuController>());
  // Opening the row is enough to use up the news: the seal goes from the row and also from the
  // pack in the album that lies behind.
  EXPECT_FALSE(IsOn(rows[1]->menuNotification));
  EXPECT_FALSE(IsOn(album->collectionCardOverviewItems[2]->menuNotification));
}

TEST_F(CollectionTest, WhoReadsAboutAnItemDoesntOpenItsPack) {
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  const Ref<CollectionItemOverviewItemController> pack = album->collectionItemOverviewItems[0];
  // The item packs are scrolled into view, and the list gets time to settle, before the item's
  // place is turned into a point on the screen. Taken earlier, the point could miss the item.
  album->scrollUI->ShowChild(pack->object);
  Loop::Play(0.3f);
  const Ref<SceneObject> item = pack->collectionItemHolders[0]->inventoryItem->object;
  const Vector2 at = Screen::FromWorld(item->Position());
  // The long press has to show the tooltip and the short one has to open the pack. The check at
  // the head of the second round proves that letting go after 1 s opened nothing.
  for (const float seconds : {1.0f, 0.1f}) {
    EXPECT_FALSE(FindComponent<CollectionDetailMenuController>());
    Input::Press(at);
    Loop::Play(seconds);
    EXPECT_EQ(bool(FindComponent<TooltipController>()), seconds == 1);
    Input::Release(at);
    Loop::Play(0.1f);
  }
  EXPECT_TRUE(FindComponent<CollectionDetailMenuController>());
}

TEST_F(CollectionTest, TwoThumbsOpenOnePack) {
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  // Both presses come before any time is played. The first one wins: the pack opens, and the album
  // neither closes nor answers until that pack is closed again.
  Press(album->collectionCardOverviewItems[1]->showButton->object);
  Press(album->closeButton->object);
  Loop::Play(1.2f);
  const auto packs = MainController::Instance->menuUIAnchor->GetAllBelow<CollectionDetailMenuController>();
  ASSERT_EQ(packs.Count(), 1);
  EXPECT_FALSE(album->Answers());
  Tap(packs.First()->closeButton);
  EXPECT_TRUE(album->Answers());
}

// ---------------------------------------------------------------- the bonus of a pack

TEST_F(CollectionTest, TheBonusCardComesOnceTheOtherFourAreThere) {
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  // With three of five cards, one of the four ordinary ones is still missing, so the button for
  // the bonus stays dead.
  Tap(album->collectionCardOverviewItems[2]->showButton);  // three are there
  auto pack = FindComponent<CollectionDetailMenuCardUIController>();
  EXPECT_FALSE(pack->unlockButton->IsInteractable());
  Tap(FindComponent<CollectionDetailMenuController>()->closeButton);

  Tap(album->collectionCardOverviewItems[1]->showButton);
  pack = FindComponent<CollectionDetailMenuCardUIController>();
  // For cards the bonus counts among the five, so having the other four reads 4/5. The bar is then
  // 458.4 wide, four fifths of 573.
  EXPECT_EQ(pack->bonusProgressText->GetText(), "4/5 (80%)");
  EXPECT_NEAR(pack->bonusProgressBar->Size().x, 458.4f, 0.01f);
  EXPECT_TRUE(IsOn(pack->menuNotification));
  const auto bonusRow = pack->scrollUI->content->GetAllBelow<CollectionCardDetailviewItem>().Last();
  // The row of the bonus shows a closed pack instead of a card to open, and none of its six looks
  // is owned.
  EXPECT_TRUE(bonusRow->cardPack->object->IsActive());
  EXPECT_FALSE(bonusRow->openButton->IsInteractable());
  EXPECT_EQ(bonusRow->progressText->GetText(), "0/6 (0%)");

  Press(pack->unlockButton->object);
  // A second press straight after the first must not give the card twice; the count of 1 near the
  // end of this test checks that.
  Press(pack->unlockButton->object);
  // The card is in the unlocks as soon as the button is pressed, before the reveal has been tapped
  // through.
  EXPECT_TRUE(PlayerUnlocks().unlockedSpellCards.Contains(Bonus(1)));
  Input::PressBack();  // which neither the reveal nor what lies behind it hears
  OpenReveal<CardUnlockMenuController>();
  EXPECT_TRUE(album && FindComponent<CollectionDetailMenuController>()->Answers());
  // The pack stayed open behind the reveal and has to bring itself up to date: the description
  // takes the place of the progress, and the seal and its news are gone.
  EXPECT_TRUE(pack->descUI->IsActive());
  EXPECT_FALSE(pack->progressUI->IsActive());
  EXPECT_FALSE(IsOn(pack->menuNotification));
  EXPECT_FALSE(Records().menuNotificationData.Any(
      [](const Held<MenuNotificationData>& news) { return news->menuNotificationType == News::bonusSpell; }));
  EXPECT_EQ(PlayerUnlocks().unlockedSpellCards.CountOf([](SpellName name) { return name == Bonus(1); }), 1);
  // The unlocked card fills the fifth place, and its first look makes 1/6, which rounds to 17%.
  EXPECT_EQ(pack->displayCards.Count(), 5);
  EXPECT_EQ(
      pack->scrollUI->content->GetAllBelow<CollectionCardDetailviewItem>().Last()->progressText->GetText(),
      "1/6 (17%)");
}

TEST_F(CollectionTest, TheBonusItemIsNoneOfTheFour) {
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  const auto entry = album->collectionItemOverviewItems[1];
  album->scrollUI->ShowChild(entry->object);
  Loop::Play(0.3f);
  EXPECT_TRUE(IsOn(entry->menuNotification));
  Tap(entry->showButton);
  const auto pack = FindComponent<CollectionDetailMenuItemUIController>();
  const auto items = pack->scrollUI->content->GetAllBelow<CollectionDetailviewItemController>();
  // Unlike the cards, the item pack lists only the four ordinary items as rows. The bonus has a
  // place of its own, so the pack counts 4/4 while the album counts the same pack out of five.
  EXPECT_EQ(items.Count(), 4);
  EXPECT_FALSE(items.Any([](const auto& item) { return item->where->IsActive(); }));  // he has them all
  EXPECT_EQ(pack->bonusProgressText->GetText(), "4/4 (100%)");
  EXPECT_NEAR(pack->bonusProgressBar->Size().x, 243, 0.01f);
  EXPECT_FALSE(pack->bonusItem->object->IsActive());
  Press(pack->unlockButton->object);
  OpenReveal<ItemUnlockMenuController>();
  EXPECT_TRUE(pack->bonusItem->object->IsActive());
  EXPECT_FALSE(pack->unlockButton->object->IsActive() || pack->bonusPack->object->IsActive());
  // The album behind follows too: its pack goes from four to five and the total from 58 to 59.
  EXPECT_EQ(entry->progressText->GetText(), "5/5 (100%)");
  EXPECT_EQ(album->progressText->GetText(), "59/100 (59%)");
  EXPECT_FALSE(IsOn(entry->menuNotification));
}

// ---------------------------------------------------------------- the looks of a spell

TEST_F(CollectionTest, ASpellWearsOneLookAndAllViewsFollow) {
  const SpellName spell = PlayerUnlocks().cardCollectionPacks[0]->collectionPackCardNames[0];
  const Held<UnlockedSpellCardVariantData> looks = VariantsOf(spell);
  // The looks are set before the album opens. Normal, holo and gold are owned, which leaves rows
  // that can't be pressed for the check below.
  looks->unlockedVariants = {CardVariant::normal, CardVariant::holo, CardVariant::gold};
  looks->currentActiveVariant = CardVariant::holo;
  const auto album = Open<CollectionMenuController>("CollectionMenu");
  Tap(album->collectionCardOverviewItems[0]->showButton);
  const auto pack = FindComponent<CollectionDetailMenuCardUIController>();
  Tap(pack->scrollUI->content->GetAllBelow<CollectionCardDetailviewItem>().First()->openButton);
  const auto rows = FindComponent<CollectionCardVariantMenuController>()->variantItems;
  ASSERT_EQ(rows.Count(), 5);

  // Compares the record with each place that shows it: the rows of looks, the card in the album
  // and the card in the pack. The button's word depends on the look that is worn, but whether it
  // can be pressed depends on what is owned. A card sways only in a look other than the normal
  // one.
  const auto expect = [&](CardVariant worn) {
    EXPECT_EQ(looks->currentActiveVariant, worn);
    for (const auto& row : rows) {
      const bool isOwned = looks->unlockedVariants.Contains(row->cardVariant);
      EXPECT_EQ(row->buttonText->GetText(), row->cardVariant == worn ? "Put away" : "Use");
      EXPECT_EQ(row->button->IsInteractable(), isOwned);
      EXPECT_EQ(row->buttonText->Alpha() == 1, isOwned);
      EXPECT_EQ(row->card->object->IsActive(), isOwned);
    }
    for (const Ref<Card>& card :
         {album->collectionCardOverviewItems[0]->collectionCardHolders[0]->card, pack->displayCards[0]}) {
      EXPECT_EQ(card->cardUI->currentCardVariant, worn);
      EXPECT_EQ(card->object->Get<SineWaveRotation>()->canRotate, worn != CardVariant::normal);
    }
  };
  expect(CardVariant::holo);
  // Gold replaces holo directly; the look worn before needn't be put away first.
  Press(rows[2]->button->object);
  expect(CardVariant::gold);
  Press(rows[4]->button->object);  // he doesn't own it
  expect(CardVariant::gold);
  // The row of the look that is worn now says "Put away", and pressing it leads back to the normal
  // look.
  Press(rows[2]->button->object);
  expect(CardVariant::normal);
}

TEST_F(CollectionTest, ALookIsChosenFromTheRowOfAll) {
  const Held<UnlockedSpellCardVariantData> looks = PlayerUnlocks().unlockedSpellCardVariantData.First();
  looks->unlockedVariants = {CardVariant::normal, CardVariant::foil};
  // The row stands alone under the anchor, without a menu around it, so it needs Setup before it
  // has anything to show.
  const auto row =
      Create<CollectionCardVariantItem>("CollectionCardVariantItem", MainController::Instance->menuUIAnchor);
  row->Setup(looks);
  Loop::Play(0.3f);
  // Two looks of six are a third, shown as 33%.
  EXPECT_EQ(row->progressText->GetText(), "2/6 (33%)");
  Press(row->variantSlots[3]->object);  // an empty place
  EXPECT_EQ(looks->currentActiveVariant, CardVariant::normal);
  Press(row->variantSlots[5]->button->object);
  // The choice needs time to be seen: the arrow has to reach the new slot and the old slot's text
  // has to fade, hence the loose bounds below.
  Loop::Play(0.5f);
  EXPECT_EQ(looks->currentActiveVariant, CardVariant::foil);
  EXPECT_EQ(row->variantSlots[5]->variantText->Alpha(), 1);
  EXPECT_LT(row->variantSlots[0]->variantText->Alpha(), 0.5f);
  EXPECT_NEAR(row->selectionArrow->LocalPosition().x, row->variantSlots[5]->object->LocalPosition().x, 0.1f);
}

// ---------------------------------------------------------------- the library

TEST_F(CollectionTest, TheLibraryListsWhatWasMet) {
  Unlocks& unlocks = PlayerUnlocks();
  const GameDataManager& data = *GameDataManager::Instance;
  unlocks.discoveredCardAbilities = data.cardAbilityDataBase;  // those that aren't finished, too
  unlocks.discoveredItems.Clear();
  // Three stickers are recorded as met, but the library lists only one of them, as the count
  // further down expects.
  unlocks.discoveredStickers = {data.GetStickerOfType(StickerName::WhenMovedIncreaseValue),
                                data.GetStickerOfType(StickerName::QuickDraw),
                                data.GetStickerOfType(StickerName::slime)};
  // Four entries make two rows: the two barkeepers share one and none gets none. Two of 13 are
  // 15.4%, shown as 15%.
  unlocks.discoveredCardBossTypes = {BossType::sturdydoor, BossType::barkeeper3, BossType::barkeeper1,
                                     BossType::none};
  const auto library = Open<LibraryMenuController>("LibraryMenu");
  // Reads the rows by the name of their text object, so renaming "desc" in the scene would leave
  // this list empty. It is read anew on each call because changing the category changes the rows.
  const auto texts = [&] {
    return library->scrollUI->content->GetAllBelow<Text>()
        .Where([](const Ref<Text>& text) { return text->object->name == "desc"; })
        .Select([](const Ref<Text>& text) { return text->GetText(); });
  };
  EXPECT_EQ(library->progressText->GetText(), "59/59 (100%)");
  const List<std::string> spells = texts();
  EXPECT_EQ(spells.Count(), 59);
  // The descriptions must come in alphabetical order, whatever the order in which they were
  // discovered.
  EXPECT_TRUE(std::is_sorted(spells.begin(), spells.end()));

  Tap(library->nextButton);
  EXPECT_EQ(library->progressText->GetText(), "0/58 (0%)");
  // A category without finds shows its own text instead of an empty list.
  EXPECT_TRUE(texts().IsEmpty() && library->emptyText->object->IsActive());
  Tap(library->typeIcons[int(LibraryType::sticker)]->Get<Button>());
  EXPECT_EQ(texts().Count(), 1);
  EXPECT_EQ(library->progressText->GetText().substr(0, 2), "1/");

  // Starts from the first category so that going back has to wrap round to the last, boss. The
  // next button then wraps the other way, from boss to spell.
  library->ToggleCategory(0);
  Tap(library->backButton);
  EXPECT_EQ(library->currentLibraryType, LibraryType::boss);
  EXPECT_EQ(library->progressText->GetText(), "2/13 (15%)");
  ASSERT_EQ(texts().Count(), 2);
  // The door was recorded before the barkeepers but is listed after them, so the bosses are sorted
  // as well.
  EXPECT_NE(texts()[0].find("The Barkeeper"), std::string::npos);
  EXPECT_NE(texts()[1].find("The Door"), std::string::npos);
  Tap(library->nextButton);
  EXPECT_EQ(library->currentLibraryType, LibraryType::spell);
  // The flask is discovered while the library is open. It must appear when the category is
  // entered, so the list has to be filled from the unlocks at that moment and not once on opening.
  unlocks.discoveredItems = {data.GetInventoryItemDataFromName(ItemName::Flask)};
  Tap(library->nextButton);
  EXPECT_EQ(library->headlineText->GetText(), Localization::Get("libraryheadline.item"));
  const auto flask = library->scrollUI->content->GetBelow<LibraryItemItemController>();
  EXPECT_EQ(flask->item->inventoryItemData->inventoryItemName, ItemName::Flask);
  EXPECT_TRUE(flask->descText->GetText().ends_with(TextUtility::GetItemDescWithoutName(ItemName::Flask)));
}

// ---------------------------------------------------------------- card art

TEST_F(CollectionTest, CardArtIsSwitchedSetBySet) {
  Records().tutorialData->hasShownCustomCardTutorial = true;
  auto& sets = PlayerUnlocks().customCardSets;
  // Such a set can't be switched: its button is dead, and opening the menu must leave the flag as
  // it was.
  sets[4]->isActive = true;  // with nothing of it unlocked
  const auto menu = Open<CustomCardMenuController>("CustomCardMenu");
  const auto rows = menu->scrollUI->content->GetAllBelow<CustomCardMenuItemController>();
  ASSERT_EQ(rows.Count(), 19);
  EXPECT_EQ(rows[0]->progressText->GetText(), "3/3 (100%)");  // everybody's
  EXPECT_EQ(rows[0]->setNameText->GetText().find("<br>"), std::string::npos);
  // Two of three are 66.7%, shown as 67%. The name of this set carries a line break, while that of
  // the complete first set has none.
  EXPECT_EQ(rows[2]->progressText->GetText(), "2/3 (67%)");
  EXPECT_NE(rows[2]->setNameText->GetText().find("<br>"), std::string::npos);
  EXPECT_FALSE(rows[4]->button->IsInteractable());
  EXPECT_TRUE(sets[4]->isActive);

  // The state of the second set is read and not assumed, so the test holds whether it starts on or
  // off.
  const bool wasActive = sets[1]->isActive;
  Press(rows[0]->button->object);
  Press(rows[1]->button->object);
  Loop::Play(0.3f);
  // The first set stays active after its button is pressed, while the same press on the second set
  // turns it over.
  EXPECT_TRUE(sets[0]->isActive);
  EXPECT_EQ(sets[1]->isActive, !wasActive);
  EXPECT_FLOAT_EQ(rows[0]->customCardHolders[0]->card->cardUI->cardOverlay->Alpha(), 0);
  // A set that is switched off lies under a half transparent overlay. If it was active, the press
  // turned it off and 0.5 is expected; otherwise it is on now and the overlay is clear.
  EXPECT_FLOAT_EQ(rows[1]->customCardHolders[0]->card->cardUI->cardOverlay->Alpha(), wasActive ? 0.5f : 0);
}

TEST_F(CollectionTest, AHerosOwnSwordTakesExactlyThreeWins) {
  OwnShareOfCollection(0);
  const Held<HeroData> dwarf = GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Dwarf);
  const Held<HeroProgressionData> hero = PlayerUnlocks().ProgressionOf(HeroName::Dwarf);
  const Ref<SceneObject> anchor = MainController::Instance->menuUIAnchor;
  const auto shield = Create<CustomCardProgressUIController>("CustomCardProgressUI", anchor);
  using Win = HeroProgressionCardUnlockRequirementData;
  // The three tasks are made by hand: the first two are met, and the delve has reached 4 where 5
  // is asked. Two of three give 67%, two check marks and one lock.
  hero->customCardUnlockProgressData = {New<Win>(GameMode::Mode::standard, 1, 0),
                                        New<Win>(GameMode::Mode::standardDraft, 2, 0),
                                        New<Win>(GameMode::Mode::standardDelve, 0, 4)};
  shield->Setup(dwarf, hero, CardClass::shield);
  EXPECT_EQ(shield->progressBarText->GetText(), "67%");
  EXPECT_EQ(shield->taskUIs[2]->taskText->GetText(), "Hero Delve, Depth 5");
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(shield->taskUIs[i]->taskIcon->GetSprite().Name(), i < 2 ? "checkMarkIcon" : "lockIcon");
  EXPECT_FALSE(shield->unlockButton->IsInteractable());

  // Depth 5 meets the last task. Setup is called again after the change, and only then is the
  // button pressed.
  hero->customCardUnlockProgressData.Last()->delveDepth = 5;
  shield->Setup(dwarf, hero, CardClass::shield);
  Loop::Play(0.3f);
  Press(shield->unlockButton->object);
  OpenReveal<CardUnlockMenuController>();
  EXPECT_TRUE(hero->customShieldCardUnlocked);
  // Unlocking the shield neither puts it on nor touches the sword. It takes the activate button
  // below to wear it.
  EXPECT_FALSE(hero->customShieldCardActive || hero->customSwordCardUnlocked);
  EXPECT_EQ(shield->card->cardUI->cardImage->GetSprite().Name(), "DwarfShield");
  Press(shield->activateButton->object);
  EXPECT_TRUE(hero->customShieldCardActive);
}

TEST_F(CollectionTest, AGoldenPortraitTakesFourCoins) {
  OwnShareOfCollection(0);
  const Held<HeroData> imp = GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Imp);
  const Held<HeroProgressionData> hero = PlayerUnlocks().ProgressionOf(HeroName::Imp);
  const auto panel = Create<CustomHeroCardProgressUIController>("CustomHeroCardProgressUI",
                                                                MainController::Instance->menuUIAnchor);
  // Records the mode as mastered, and adds the unlocked difficulty only if asked, so that a mode
  // with just one of the two records can be tried.
  const auto master = [&](GameMode::Mode mode, bool hasDifficulty) {
    const Held<DifficultyModeMasteredData> mastered = New<DifficultyModeMasteredData>();
    mastered->mode = mode, mastered->heroName = HeroName::Imp;
    PlayerUnlocks().difficultyModeMastered.Add(mastered);
    const Held<DifficultyModeUnlocks> open = New<DifficultyModeUnlocks>();
    open->mode = mode, open->heroName = HeroName::Imp;
    if (hasDifficulty) PlayerUnlocks().unlockedModeDifficulties.Add(open);
  };
  // Standard and expert have both records and earn their coins, 0 and 2. Advanced is mastered
  // without its difficulty and earns none, so two of four give 50%.
  master(GameMode::Mode::standard, true);
  master(GameMode::Mode::advanced, false);
  master(GameMode::Mode::expert, true);
  panel->Setup(imp, hero);
  EXPECT_EQ(panel->progressBarText->GetText(), "50%");
  for (int i = 0; i < 4; ++i) EXPECT_EQ(panel->masterCoins[i]->IsActive(), i == 0 || i == 2) << i;
  EXPECT_FALSE(panel->unlockButton->IsInteractable());

  // Now advanced gets its difficulty, and the completed ascension adds the last coin.
  master(GameMode::Mode::advanced, true);
  Player().highscores->GetAscensionHighscoreForHero(HeroName::Imp)->completed = true;
  panel->Setup(imp, hero);
  Loop::Play(0.3f);
  Press(panel->unlockButton->object);
  // A portrait is worn as soon as it is unlocked, unlike the shield above. That is why the press
  // on the activate button further down takes it off.
  EXPECT_TRUE(hero->customHeroSkinUnlocked && hero->customHeroSkinActive);
  EXPECT_EQ(panel->card->cardUI->cardImageHero->GetSprite().Name(), "ImpLegendary");
  Loop::Play(0.3f);
  Press(panel->activateButton->object);
  EXPECT_FALSE(hero->customHeroSkinActive);
}

// ---------------------------------------------------------------- the tour

// He presses whatever he sees before what he shall press.
TEST_F(CollectionTest, TheTourLeadsThroughOnePack) {
  // Lessons are switched on and the earlier chapters marked as done before the scene is loaded
  // again; the load in the fixture came before these settings.
  TutorialManager::hasLessons = true;
  TutorialData& taught = *Records().tutorialData;
  for (const Held<TutorialChapterData>& chapter : taught.tutorialChapterData)
    chapter->isCompleted = chapter->index <= 18;
  taught.merchantTutorialDone = true;
  // Looks up the current bubble on each call, since the next lesson may have brought another. The
  // 4 s let the next step appear.
  const auto tapBubble = [this] {
    Press(TutorialManager::Instance->currentTutorialBubble->closeAreaButton);
    Wait(4);
  };
  Scenes::Load("MainScene");
  Wait(3);
  Press(MainController::Instance->collectionButton->GetBelow<Button>()->object);
  Wait(4);
  const auto album = FindComponent<CollectionMenuController>();
  ASSERT_TRUE(album);
  const auto first = album->collectionCardOverviewItems.First();
  // The wrong buttons are tried twice, while the bubble still explains and after it was tapped
  // away. In neither case may a pack open, and the album has to stay for the press that follows.
  for (const bool isExplained : {false, true}) {
    if (isExplained) tapBubble();
    for (const Ref<SceneObject>& wrong : {album->closeButton->object, first->packNameText->object,
                                          album->collectionCardOverviewItems[1]->showButton->object})
      Press(wrong);
    Wait(1);
    ASSERT_FALSE(FindComponent<CollectionDetailMenuController>());
  }
  Press(first->showButton->object);
  Wait(4);
  const auto pack = FindComponent<CollectionDetailMenuController>();
  ASSERT_TRUE(pack);
  // The pack's close button is dead while the tour goes on, so the pack still answers afterwards.
  Press(pack->closeButton->object);
  EXPECT_TRUE(pack->Answers());
  // Three more bubbles end the tour, which is then recorded as done and leads on to the map.
  for (int tap = 0; tap < 3; ++tap) tapBubble();
  EXPECT_TRUE(taught.collectionTutorialDone);
  EXPECT_EQ(Scenes::Current(), "MapScene");

  // Coming back to the main scene, he must be able to open the album as usual.
  Scenes::Load("MainScene");  // between the lessons he comes back to his album
  Wait(3);
  Press(MainController::Instance->collectionButton->GetBelow<Button>()->object);
  Wait(2);
  EXPECT_TRUE(FindComponent<CollectionMenuController>());
}

}  // namespace
