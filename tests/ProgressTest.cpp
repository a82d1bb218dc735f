/*
 * Checks how gained content, won runs, achievements and scores change what is saved about a
 * player, and what the player is told about it. Most tests act through player and unlocks of the
 * fixture, then compare the saved lists with the banners and the progress that came of them.
 * Reading the banners uses them up, so a check sees only those since the last one, and the order
 * of steps and checks matters. Several tests first write the saved state directly, to start just
 * short of a threshold.
 */
#include <gtest/gtest.h>

#include "gamedata/Names.h"
#include "platform/base/Json.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/GameTrackingData.h"
#include "playerdata/Player.h"
#include "reveals/NotificationManager.h"
#include "support/PlayerFixture.h"
#include "table/board/Card.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "tutorial/TutorialManager.h"

namespace {

using enum GameMode::Mode;
using Variant = GameMode::ModeVariant;

struct ProgressTest : testing::Test, PlayerFixture {
  Held<HeroProgressionData> Hero(HeroName name) { return unlocks->ProgressionOf(name); }
  // The result is that of ReportGameWon(), which the tests below expect to be true when the win
  // opens another difficulty.
  bool Win(GameMode::Mode mode, int difficulty, int gold = 0, Variant variant = Variant::normal,
           int depth = 0, HeroName hero = HeroName::Froggo) {
    return player.ReportGameWon(gold, hero, New<GameMode>(mode, variant), variant, difficulty, depth);
  }
};

TEST(NewPlayer, OwnsAHeroWithHisThingsAndFiveSpells) {
  // Not read again, but made before Player() is asked and kept until the test ends.
  const RunFixture game;
  const PersistentDataManager& player = Player();
  EXPECT_EQ(player.unlocks->unlockedHeroes, (List{HeroName::Froggo}));
  EXPECT_EQ(player.unlocks->unlockedSpellCards.Count(), 6);
  EXPECT_EQ(player.unlocks->discoveredCardAbilities.Count(), 6);
  EXPECT_EQ(player.unlocks->discoveredItems.Count(), 1);
  EXPECT_EQ(player.unlocks->unlockedSpellCardVariantData.Count(), 6);
  // One hero, six spells and one item, as counted above, add up to 8.
  EXPECT_EQ(player.generalSaveData->overallProgress, 8);
  // What a player starts with must not be announced as if it had been won.
  EXPECT_TRUE(NotificationManager::Instance->notificationQueue.IsEmpty());
}

// ---------------------------------------------------------------- the collection

TEST_F(ProgressTest, ThePacksOfTheCollection) {
  // Each pack holds five, one of them its bonus. The twelve packs thus count 12 * 4 = 48 spells,
  // while the offers leave out two beta packs: 10 * 4 = 40.
  ASSERT_EQ(unlocks->cardCollectionPacks.Count(), 12);
  EXPECT_EQ(unlocks->itemCollectionPacks.Count(), 10);
  EXPECT_EQ(player.GetCardSetAmount(), 10);
  EXPECT_EQ(player.GetItemSetAmount(), 10);
  EXPECT_FALSE(player.GetCardCollectionPackDataFromCardName(SpellName::Bash));
  EXPECT_EQ(player.GetCardCollectionPackDataFromCardName(SpellName::Heist)->collectionPackName,
            CardCollectionPackData::CardCollectionPackName::cardPack5);
  EXPECT_EQ(player.GetItemCollectionPackDataFromCardName(ItemName::Mushroom)->collectionPackName,
            ItemCollectionPackData::ItemCollectionPackName::itemPack10);

  // Counts hold beta content, lists of offers don't; neither holds a pack's bonus.
  EXPECT_EQ(player.GetAmountOfUnlockableCollectionCards({}), 48);
  // Of the two only Siphon lowers the count, to 48 - 1 = 47, because Doom is its pack's bonus and
  // wasn't counted before.
  EXPECT_EQ(player.GetAmountOfUnlockableCollectionCards({SpellName::Siphon, SpellName::Doom}), 47);
  EXPECT_EQ(player.GetPossibleCardsToUnlockFromCollection().Count(), 40);
  EXPECT_EQ(player.GetAmountOfUnlockableCollectionItems({}), 40);
  EXPECT_EQ(player.GetPossibleItemsToUnlockFromCollection().Count(), 40);
  EXPECT_EQ(player.GetPossibleHeroesToUnlock().Count(), 8);
  OwnSpells(100);
  OwnItems(100);
  // What is left are the 2 * 4 spells of the beta packs, which are counted but never offered.
  EXPECT_EQ(player.GetAmountOfUnlockableCollectionCards({}), 8);
  EXPECT_TRUE(player.GetPossibleCardsToUnlockFromCollection().IsEmpty());
  // A share, not a number out of a hundred: 1 means everything, and the missing beta spells don't
  // lower it.
  EXPECT_EQ(player.GetCollectionUnlockedPercentage(), 1);
}

// A new one is easily forgotten: packs hold five.
TEST_F(ProgressTest, EverySpellAndItemCanBeWon) {
  // These two loops go from the names to the data, the later two from the data to the packs. So a
  // new spell is noticed whether its data or its place in a pack was forgotten.
  for (const SpellName spell : ValuesOf<SpellName>())
    EXPECT_TRUE(spell == SpellName::none || data.GetCardAbilityWithName(spell)) << NameOf(spell);
  for (const StickerName sticker : ValuesOf<StickerName>())
    EXPECT_TRUE(data.GetStickerOfType(sticker)) << NameOf(sticker);
  const List<SpellName> left{SpellName::Deadlyshot};  // no pack has ever held it
  for (const Held<CardAbility>& spell : data.cardAbilityDataBase)
    if (!data.IsHeroCard(spell) && !left.Contains(spell->cardName))
      EXPECT_TRUE(player.GetCardCollectionPackDataFromCardName(spell->cardName)) << NameOf(spell->cardName);
  for (const Held<InventoryItemData>& item : data.itemDataBase)
    if (!data.IsHeroItem(item))
      EXPECT_TRUE(player.GetItemCollectionPackDataFromCardName(item->inventoryItemName))
          << NameOf(item->inventoryItemName);
}

TEST_F(ProgressTest, AnOlderSaveKeepsItsCatalogues) {
  const auto packs = unlocks->cardCollectionPacks;
  // Drops the last two packs, which MakeCatalogues() has to add again. Both lists share the same
  // pack objects, so the changes made through packs below reach the save as well.
  unlocks->cardCollectionPacks = packs.Slice(0, 10);
  packs[2]->isBeta = true;
  // A full list of five is kept, even with Bash, which belongs to no pack by itself. The single
  // name in the next pack isn't enough, so that one is filled again and has Heist at its end.
  packs[3]->collectionPackCardNames = {SpellName::Bash, SpellName::Aim, SpellName::Horn, SpellName::Leech,
                                       SpellName::Doom};
  packs[4]->collectionPackCardNames = {SpellName::Bash};  // damaged
  const auto sets = unlocks->customCardSets;
  // A wrong type for this place: index 1 in set 5 is the second tier of the sixth set, tier2_6,
  // and must become that again.
  sets[5]->customCardData[1]->cardType = CardType::tier1_1;
  sets[5]->customCardData[1]->isUnlocked = true;
  // Three of the 19 sets, in the wrong order. They must be sorted and completed, yet remain the
  // same objects, or what was won in them would be lost.
  unlocks->customCardSets = {sets[5], sets[1], sets[0]};
  unlocks->achievementSets = {unlocks->achievementSets[3]};
  unlocks->achievementSets[0]->isUnlocked = true;
  // This number must give way to the catalogue's own, or classic, checked at the end, would stay
  // closed.
  unlocks->modeUnlockRequirementData[0]->cardsNeeded = 99;
  MakeCatalogues();

  EXPECT_EQ(unlocks->cardCollectionPacks.Count(), 12);
  EXPECT_TRUE(unlocks->cardCollectionPacks[10]->isBeta);
  EXPECT_FALSE(packs[2]->isBeta);
  EXPECT_EQ(packs[3]->collectionPackCardNames[0], SpellName::Bash);
  EXPECT_EQ(packs[4]->collectionPackCardNames[4], SpellName::Heist);
  EXPECT_EQ(unlocks->customCardSets.Count(), 19);
  EXPECT_EQ(unlocks->customCardSets.First(), sets[0]);
  EXPECT_EQ(sets[5]->customCardData[1]->cardType, CardType::tier2_6);
  EXPECT_TRUE(unlocks->skinsUnlocked);
  EXPECT_EQ(unlocks->achievementSets.Count(), 12);
  EXPECT_TRUE(unlocks->achievementSets[0]->isUnlocked);
  EXPECT_TRUE(player.IsGameModeUnlocked(classic));
}

// ---------------------------------------------------------------- gaining something

TEST_F(ProgressTest, WhatFollowsFromANewSpellOrItem) {
  unlocks->UnlockSpellCard(SpellName::Siphon, true);
  unlocks->UnlockSpellCard(SpellName::Siphon, true);  // already there: nothing happens
  EXPECT_EQ(Banners(), (List{Banner::cardAddedToCollection}));
  EXPECT_EQ(Progress(), 1);
  EXPECT_EQ(unlocks->discoveredCardAbilities.Count(), 1);
  EXPECT_EQ(player.GetUnlockedVariantsForCard(SpellName::Siphon).Count(), 1);

  // The fourth of a pack earns its bonus. Taking that isn't news of another one.
  unlocks->unlockedSpellCards = {SpellName::Siphon, SpellName::Vision, SpellName::Leech};
  unlocks->UnlockSpellCard(SpellName::Vigor, false);
  unlocks->UnlockSpellCard(SpellName::Doom, false);
  // Neither unlock asked for a banner of its own, as their second argument is false, so only the
  // pack's news remains. The banner of Siphon was used up by the check above.
  EXPECT_EQ(Banners(), (List{Banner::cardReadyToUnlock}));
  ASSERT_EQ(player.generalSaveData->menuNotificationData.Count(), 1);
  EXPECT_EQ(player.generalSaveData->menuNotificationData[0]->menuNotificationType,
            MenuNotificationData::MenuNotificationType::bonusSpell);

  // Ten of each open the daily quests, once; heroes' own spells don't count. Modes are announced one by one,
  // and half of all spells is an achievement.
  BeginAnew();
  OwnItems(15);
  OwnSpells(9);
  // The tenth spell in the list, but a hero's own: only nine count, and the daily quests stay
  // closed although there are items enough.
  unlocks->UnlockSpellCard(SpellName::Bash, false);
  EXPECT_FALSE(unlocks->dailyQuestsUnlocked);
  EXPECT_EQ(Banners(), (List{Banner::newGameModeUnlocked}));  // standardConstructed
  const auto spells = data.GetAllNonClassCardAbilities(true);
  // The first nine are owned already, so index 9 gives the tenth that counts.
  unlocks->UnlockSpellCard(spells[9]->cardName, true);
  EXPECT_EQ(Banners()[0], Banner::dailyQuestUnlocked);
  // Rounded up, because half must really be reached: of 51 spells it takes 26. The loop stops at
  // 25 owned, and the single unlock after it makes the difference.
  const int half = (spells.Count() + 1) / 2;
  for (int i = 10; i < half - 1; ++i) unlocks->UnlockSpellCard(spells[i]->cardName, false);
  EXPECT_EQ(Banners().CountOf([](Banner banner) { return banner == Banner::newGameModeUnlocked; }), 3);
  EXPECT_FALSE(Has(AchievementName::achievement30));
  unlocks->UnlockSpellCard(spells[half - 1]->cardName, false);
  EXPECT_TRUE(Has(AchievementName::achievement30));
  EXPECT_FALSE(Has(AchievementName::achievement33));
  const auto items = data.GetAllNonClassItems();
  // Runs until half of the items are owned: with 50 of them the last index is 24, which makes 25.
  for (int i = 15; 2 * i < items.Count(); ++i) unlocks->UnlockItem(items[i]->inventoryItemName, false);
  EXPECT_TRUE(Has(AchievementName::achievement33));
}

TEST_F(ProgressTest, VevozosGold) {
  // Scores bring 250 in all: the first 200 fit, 50 of the next 200 do, and then nothing.
  EXPECT_EQ(unlocks->ConvertScoreToGoldInVevozoWithMaxLimit(200), 200);
  EXPECT_EQ(unlocks->ConvertScoreToGoldInVevozoWithMaxLimit(200), 50);
  EXPECT_EQ(unlocks->ConvertScoreToGoldInVevozoWithMaxLimit(200), 0);
  unlocks->AddGoldToVevozo(100);  // there is room for chests
  unlocks->RemoveGoldFromVevozo(30);
  // 250 + 100 - 30 = 320. The limit on scores doesn't hold for AddGoldToVevozo(), and spending
  // doesn't lower what was earned today, 350.
  EXPECT_EQ(unlocks->pouchState->currentFill, 320);
  EXPECT_EQ(player.generalSaveData->goldEarnedToday, 350);
  EXPECT_EQ(player.generalSaveData->goldSpentToday, 30);
}

TEST_F(ProgressTest, VariantsAndCardArtUntilNothingIsLeft) {
  unlocks->UnlockSpellCard(SpellName::Bash, false);  // a hero's own has no variants
  EXPECT_FALSE(unlocks->CanUnlockVariant());
  // With nothing left to win the answer is none, and the call does no harm.
  EXPECT_EQ(player.UnlockSpellCardVariant().first, SpellName::none);
  unlocks->UnlockSpellCard(SpellName::Leech, false);
  // Leech has six variants and brings the first one along, which leaves five to win, each with a
  // banner.
  for (int i = 0; i < 5; ++i) {
    const auto [spell, variant] = player.UnlockSpellCardVariant();
    EXPECT_EQ(spell, SpellName::Leech);
    EXPECT_TRUE(unlocks->CheckIfSpellVariantIsUnlocked(spell, variant));
  }
  EXPECT_EQ(player.GetUnlockedVariantsForCard(SpellName::Leech).Count(), 6);
  EXPECT_FALSE(unlocks->CanUnlockVariant());
  EXPECT_EQ(Banners().Count(), 5);

  // Set 0 is never won, and doesn't count as something to win.
  int won = 0;
  for (; unlocks->CanUnlockSkin(); ++won) EXPECT_NE(player.GetSkinCard()->cardType, CardType::tier1_1);
  // Of the 19 sets all but set 0 can be won, with three cards each: 18 * 3 = 54.
  EXPECT_EQ(won, 18 * 3);
  EXPECT_EQ(unlocks->customCardSets.CountOf([](const auto& set) { return set->isCompleted; }), 18);
  EXPECT_EQ(Banners().CountOf([](Banner banner) { return banner == Banner::cardArtSetCompleted; }), 18);
  EXPECT_EQ(unlocks->GetCustomCardSetDataFromCardType(CardType::tier3_19), unlocks->customCardSets.Last());
}

// ---------------------------------------------------------------- won runs

TEST_F(ProgressTest, AHeroEarnsSlotsWithGold) {
  const Held<HeroProgressionData> froggo = Hero(HeroName::Froggo);
  EXPECT_EQ(froggo->GetUnlockProgress(), 1);
  // Gold adds up over a hero's wins: 60 open the second slot, 60 + 450 = 510 the other three. The
  // first slot is there from the start, hence four banners for five slots.
  Win(classic, 0, 60);
  EXPECT_EQ(froggo->unlockedSlotIndexes, (List{0, 1}));
  Win(classic, 0, 450);
  EXPECT_EQ(froggo->unlockedSlotIndexes, (List{0, 1, 2, 3, 4}));
  EXPECT_EQ(Banners(), (List<Banner>::Repeated(4, Banner::heroSlotUnlocked)));
  Win(classic, 0, 60, Variant::normal, 0, HeroName::Knight);
  // Counts the wins of all heroes together, two of Froggo and one of Knight.
  EXPECT_EQ(player.generalSaveData->totalGamesWon, 3);
}

TEST_F(ProgressTest, OnlyExactlyTheRightWinsEarnAShieldAndASword) {
  const Held<HeroProgressionData> froggo = Hero(HeroName::Froggo);
  // One win and what must be true after it.
  struct Step {
    GameMode::Mode mode;
    int difficulty, depth;
    int progress;
    bool hasShield, hasSword;
  };
  // Each row builds on those before it, from a progress of 1. A wrong difficulty (standard at 2),
  // a repeated win and a wrong depth (6 instead of 5) add nothing. The shield comes when progress
  // reaches 4, the sword when it reaches 7.
  const Step steps[] = {
      {standard, 2, 0, 1, false, false},      {standard, 1, 0, 2, false, false},
      {standard, 1, 0, 2, false, false},      {standardDelve, 0, 6, 2, false, false},
      {standardDelve, 0, 5, 3, false, false}, {standardDraft, 2, 0, 4, true, false},
      {standard, 3, 0, 5, true, false},       {advanced, 2, 0, 6, true, false},
      {expert, 3, 0, 7, true, true},
  };
  for (const Step& step : steps) {
    SCOPED_TRACE(NameOf(step.mode) + " " + std::to_string(step.difficulty));
    // Daily games count here as well. No gold is given, so that no slots open and mix their
    // banners into the list checked below.
    Win(step.mode, step.difficulty, 0, Variant::daily, step.depth);
    EXPECT_EQ(froggo->GetUnlockProgress(), step.progress);
    EXPECT_EQ(froggo->customShieldCardUnlocked, step.hasShield);
    EXPECT_EQ(froggo->customSwordCardUnlocked, step.hasSword);
  }
  EXPECT_EQ(Banners(), (List{Banner::heroCustomShieldUnlocked, Banner::heroCustomSwordUnlocked}));
  EXPECT_TRUE(player.CheckIfCustomCardCanBeUnlocked(HeroName::Froggo, CardClass::sword));
  EXPECT_FALSE(player.CheckIfCustomCardCanBeUnlocked(HeroName::Imp, CardClass::sword));
  EXPECT_FALSE(Has(AchievementName::achievement27));
  // Shield and sword alone don't earn achievement27; it also takes this win, whose gold opens
  // slots.
  Win(classic, 0, 500);
  EXPECT_TRUE(Has(AchievementName::achievement27));
  EXPECT_EQ(Progress(), 0);  // it asks for no cloud save, so it is no progress either
}

TEST_F(ProgressTest, DifficultiesOpenOneByOneUntilTheModeIsMastered) {
  // Opens difficulty 4. Of the next three wins none opens another: the same difficulty has been
  // won already, the daily win at 5 leaves 6 closed, and classic gives nothing for its 3.
  EXPECT_TRUE(Win(standard, 3, 0, Variant::challengeBossRush));
  EXPECT_FALSE(Win(standard, 3));
  EXPECT_FALSE(Win(standard, 5, 0, Variant::daily));
  EXPECT_FALSE(Win(classic, 3));
  const Held<GameMode> mode = New<GameMode>(standard, Variant::normal);
  EXPECT_TRUE(player.CheckIfDifficultyIsUnlockedForMode(mode, HeroName::Froggo, 4));
  EXPECT_FALSE(player.CheckIfDifficultyIsUnlockedForMode(mode, HeroName::Imp, 4));
  EXPECT_FALSE(player.CheckIfDifficultyIsUnlockedForMode(mode, HeroName::Froggo, 6));
  EXPECT_EQ(Banners(), (List{Banner::newDifficutlyUnlocked}));

  // A win at 9 opens 10, the last one; a win at 10 opens nothing more, so it returns false. Expert
  // comes twice because its mastery must be announced only once, and its second win at 9 needn't
  // open anything.
  for (const GameMode::Mode mastered : {standardDraft, standard, advanced, expert, expert}) {
    EXPECT_TRUE(Win(mastered, 9) || mastered == expert);
    EXPECT_FALSE(Win(mastered, 10));
  }
  // Depends on the order of the enum: the banners for mastery must stand from standardMastered on,
  // and those for new difficulties before it.
  EXPECT_EQ(Banners().Where([](Banner banner) { return banner >= Banner::standardMastered; }),
            (List{Banner::standardMastered, Banner::advancedMastered, Banner::expertMastered}));
  // Mastered modes aren't enough for the hero's own card; his ascension must be completed too.
  EXPECT_FALSE(player.CheckIfCustomHeroCardCanBeUnlocked(HeroName::Froggo));
  player.highscores->GetAscensionHighscoreForHero(HeroName::Froggo)->completed = true;
  EXPECT_TRUE(player.CheckIfCustomHeroCardCanBeUnlocked(HeroName::Froggo));

  // Without a stored choice the answer is 1. The two updates that follow must share one entry, the
  // later value replacing the earlier.
  EXPECT_EQ(player.GetModeDifficulty(expert, HeroName::Froggo), 1);
  player.UpdateModeDifficulty(expert, HeroName::Froggo, 7);
  player.UpdateModeDifficulty(expert, HeroName::Froggo, 8);
  EXPECT_EQ(player.GetModeDifficulty(expert, HeroName::Froggo), 8);
  EXPECT_EQ(player.generalSaveData->modeDifficultyData.Count(), 1);
}

TEST_F(ProgressTest, ModesOpenWithTheCollection) {
  const auto open = [&] {
    return ValuesOf<GameMode::Mode>().Where(
        [&](GameMode::Mode mode) { return player.IsGameModeUnlocked(mode); });
  };
  EXPECT_EQ(open(), (List{classic}));
  // One hero and ten items are enough for the two standard modes, without a single spell that
  // counts.
  unlocks->unlockedHeroes = {HeroName::Froggo};
  OwnItems(10);
  unlocks->unlockedSpellCards = {SpellName::Gaze, SpellName::Bash};  // beta and a hero's own: neither counts
  EXPECT_EQ(open(), (List{classic, standard, standardConstructed}));
  unlocks->unlockedItems.Clear();
  OwnItems(30);
  OwnSpells(30);
  EXPECT_EQ(open().Count(), 10);

  // A copy, because its spells are changed below and the catalogue's hero must stay as he is. The
  // game holds this same copy, so the spell added later is seen there too.
  const Held<HeroData> hero = Clone(data.GetHeroDataFromHeroName(HeroName::Froggo));
  const Held<GameState> game = New<GameState>();
  game->heroData = hero;
  hero->currentSpellCards = {SpellName::Leech};
  EXPECT_FALSE(player.GameStateContainsBetaContent(game));
  hero->currentSpellCards.Add(SpellName::Gaze);
  EXPECT_TRUE(player.GameStateContainsBetaContent(game));

  const Held<GameMode> normal = New<GameMode>(standard, Variant::normal);
  // Mode and variant together make an entry: the two normal games share the first, the daily one
  // gets the second.
  for (const auto& mode : {normal, normal, New<GameMode>(standard, Variant::daily)})
    player.ReportGameStarted(mode, hero);
  ASSERT_EQ(player.generalSaveData->heroGameTrackingData.Count(), 2);
  EXPECT_EQ(player.generalSaveData->gameModeTrackingData[0]->gamesPlayedAmount, 2);
  EXPECT_EQ(player.generalSaveData->heroGameTrackingData[1]->gamesPlayedAmount, 1);
}

// ---------------------------------------------------------------- achievements

TEST_F(ProgressTest, AchievementsMakeSets) {
  TutorialManager::Instance->isTutorial = true;
  unlocks->CompleteAchievement(AchievementName::achievement19, true);
  EXPECT_FALSE(Has(AchievementName::achievement19));
  // The manager is shared, so the flag has to be taken back, or the achievements below would be
  // refused as well.
  TutorialManager::Instance->isTutorial = false;
  // The repeated achievement20 must count once: three banners and a progress of 3. These three
  // fill the set at index 6, which holds the numbers from 6 * 3 + 1 = 19 to 21.
  for (const auto name : {AchievementName::achievement19, AchievementName::achievement20,
                          AchievementName::achievement20, AchievementName::achievement21})
    unlocks->CompleteAchievement(name, true);
  EXPECT_EQ(Progress(), 3);
  EXPECT_EQ(Banners(), List<Banner>::Repeated(3, Banner::achievementCompleted));
  const Held<AchievementSetData> set = unlocks->achievementSets[6];
  EXPECT_TRUE(set->isCompleted);
  EXPECT_EQ(player.generalSaveData->menuNotificationData.Count(), 1);
  // A set passes through three states: completed, unlocked and active. Only the last one changes
  // the tavern's background.
  EXPECT_EQ(player.GetTavernBGIndex(), 0);
  unlocks->UnlockAchievementSet(set);
  EXPECT_EQ(player.GetTavernBGIndex(), 0);
  unlocks->ToggleActivationForAchievementSet(set, true);
  EXPECT_EQ(player.GetTavernBGIndex(), 1);
  EXPECT_EQ(Banners().Last(), Banner::achievementSetCompleted);
  EXPECT_EQ(unlocks->GetAchievementIconForAchievementWithName(AchievementName::achievement2), "achievement2");
  EXPECT_EQ(unlocks->GetAchievementIconForAchievementWithName(AchievementName::achievement17),
            "achievement1");
}

TEST_F(ProgressTest, EarnedDealersDeal) {
  for (const int set : {1, 5}) {
    unlocks->achievementSets[set]->isUnlocked = true;
    // Both sets are unlocked, but only the active one may choose the dealer. This is set before
    // Begin(), so that the run starts with it.
    unlocks->achievementSets[set]->isActive = set == 5;
  }
  Begin();
  EXPECT_EQ(Hud().dealerAnimationName, "GoblinQueen");
}

TEST_F(ProgressTest, TheLibraryKeepsWhatARunHasShown) {
  Begin();
  EXPECT_EQ(unlocks->discoveredCardBossTypes, (List{BossType::hoerni}));
  EmptyBoard();
  // Forgets the stickers that the start of the run may have shown, so that the count below is only
  // that of HealBlock.
  unlocks->discoveredStickers.Clear();
  AddSticker(Put(0, CardClass::monster, 3), StickerName::HealBlock);
  EXPECT_EQ(unlocks->discoveredStickers.Count(), 1);
}

TEST_F(ProgressTest, EachDayKeepsItsRun) {
  // Leaves a daily run of the given day and returns how many saves there are then. A new day adds
  // one, while the same day replaces its own: 1, 2 and again 2.
  const auto leave = [&](const char* day) {
    const Held<GameState> run = New<GameState>();
    run->gameMode = New<GameMode>(standard, Variant::daily);
    run->heroData = Clone(data.GetHeroDataFromHeroName(HeroName::Imp));
    run->dateTimeString = day;
    player.CreateSaveWithActiveGame(run);
    return player.generalSaveData->activeSaveGames.Count();
  };
  EXPECT_EQ(leave("2026-12-22"), 1);
  EXPECT_EQ(leave("2026-12-23"), 2);
  EXPECT_EQ(leave("2026-12-23"), 2);
}

// ---------------------------------------------------------------- scores

TEST_F(ProgressTest, TheTenBestOfEachModeAndDifficulty) {
  const auto add = [&](int64_t score, GameMode::Mode mode, int difficulty, HeroName hero = HeroName::Froggo,
                       Variant variant = Variant::normal) {
    return player.AddScore(score, hero, New<GameMode>(mode, variant), difficulty);
  };
  // A negative difficulty stands for all of them. The order of the saved list is kept, so the
  // checks below also test how it is sorted.
  const auto scores = [&](GameMode::Mode mode, int difficulty = -1) {
    return player.highscores->highscoreList
        .Where([&](const Held<HighscoreData>& score) {
          return score->gameMode->mode == mode && (difficulty < 0 || score->difficulty == difficulty);
        })
        .Select([](const Held<HighscoreData>& score) { return score->score; });
  };
  EXPECT_FALSE(player.CheckForNewHighscore(10, expert, 2));  // there is none to beat
  for (int64_t score = 1; score <= 10; ++score) add(score, classic, 2);
  add(7, classic, 1, HeroName::Froggo, Variant::daily);
  const Held<HighscoreData> low = add(1, classic, 2);
  // Too low for the ten, yet AddScore() still returns an entry with the score, so a caller can
  // show it.
  const Held<HighscoreData> dropped = add(0, classic, 2);
  EXPECT_EQ(dropped->score, 0);
  EXPECT_FALSE(player.highscores->highscoreList.Contains(low));  // the older one of the same score stays
  EXPECT_EQ(scores(classic, 2), (List<int64_t>{10, 9, 8, 7, 6, 5, 4, 3, 2, 1}));
  EXPECT_EQ(scores(classic).Last(), 7);  // difficulties in the order in which they came
  EXPECT_TRUE(player.CheckForNewHighscore(11, classic, 2));
  // Equalling the best score, 10, isn't a new one.
  EXPECT_FALSE(player.CheckForNewHighscore(10, classic, 2));
  const Held<HighscoreData> ofMonk = add(0, classic, 2, HeroName::Monk);  // his best is kept all the same
  add(0, classic, 2, HeroName::Monk);
  add(0, classic, 2, HeroName::Imp, Variant::daily);
  // Ten scores and Monk's best make 11. His second 0 adds nothing, nor does the 0 of Imp, whose
  // daily game earns no such place.
  EXPECT_EQ(scores(classic, 2).Count(), 11);
  EXPECT_TRUE(player.highscores->highscoreList.Contains(ofMonk));
  add(500, standardDelve, 0);
  // This mode leaves no scores in the list; its depths are kept in records of their own.
  EXPECT_TRUE(scores(standardDelve).IsEmpty());

  add(3, ascension, 0, HeroName::Imp);
  add(5, ascension, 1);
  add(4, ascension, 0);
  // Difficulties don't separate these: Froggo's 5 at difficulty 1 shuts out his 4 at difficulty 0,
  // and Imp keeps his 3.
  EXPECT_EQ(scores(ascension), (List<int64_t>{5, 3}));  // one for each hero

  add(1, expert, 1);
  add(1, expert, 2);
  EXPECT_FALSE(Has(AchievementName::achievement17));
  add(1, expert, 3);
  EXPECT_TRUE(Has(AchievementName::achievement17));

  for (const GameMode::Mode mode :
       {classicDraft, classicConstructed, standard, standardDraft, standardConstructed})
    add(1, mode, 0);
  // CreateDelveHighscoreForMode() is given only the mode and takes the hero from the game state,
  // so he must be set before each call.
  player.gameState->heroData = Clone(data.GetHeroDataFromHeroName(HeroName::Knight));
  player.highscores->CreateDelveHighscoreForMode(classicDelve);
  player.gameState->heroData = Clone(data.GetHeroDataFromHeroName(HeroName::Imp));
  player.highscores->CreateDelveHighscoreForMode(standardDelve);
  player.CheckForAllGameModesCompleted();
  // With the two delves recorded, advanced is the one mode still lacking. Its score below
  // completes them, and AddScore() then checks by itself.
  EXPECT_FALSE(Has(AchievementName::achievement35));
  add(1, advanced, 0);
  EXPECT_TRUE(Has(AchievementName::achievement35));
}

TEST_F(ProgressTest, DepthsAndAscension) {
  player.gameState->gameMode = New<GameMode>(standardDelve, GameMode::ModeVariant::normal);
  player.gameState->heroData = Clone(data.GetHeroDataFromHeroName(HeroName::Imp));
  Highscores& records = *player.highscores;
  const auto depth = [&] {
    const Held<DeleveHighscore> record = records.GetDelveHighscoreForMode(standardDelve, HeroName::Imp);
    // The depth reached now, then the best one.
    return List{record->current, record->best};
  };
  records.IncreaseDelveLevelForMode(standardDelve);
  EXPECT_EQ(depth(), (List{1, 0}));
  records.DecreaseDelveLevelForMode(standardDelve);
  records.DecreaseDelveLevelForMode(standardDelve);
  // The second step down stops at 0 instead of going below it.
  EXPECT_EQ(depth(), (List{0, 0}));
  records.IncreaseDelveLevelForMode(standardDelve);
  records.IncreaseDelveLevelForMode(standardDelve);
  // The best depth is one behind the current one: a level counts only once it has been left for
  // the next.
  EXPECT_EQ(depth(), (List{2, 1}));

  const Held<AscensionHighscore> imp = records.GetAscensionHighscoreForHero(HeroName::Imp);
  EXPECT_EQ(imp->current, 1);
  // Ascension starts at 1, so nine wins lead to 10 and the tenth completes it. The eleventh must
  // not push the level beyond 10.
  for (int wins = 0; wins < 11; ++wins) records.IncreaseAscensionHighscoreForHero(HeroName::Imp);
  EXPECT_EQ(imp->current, 10);
  EXPECT_TRUE(imp->completed);
  // Index 8 is the ninth win, the last that raises the level, and index 9 the tenth, which brings
  // the other banner.
  EXPECT_EQ(Banners().Slice(8, 2), (List{Banner::ascensionLevelCompleted, Banner::ascensionCompleted}));
}

}  // namespace
