#pragma once
#include <string>
#include <utility>

#include "app/Reveal.h"
#include "platform/base/Event.h"
#include "playerdata/ChestManager.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Card;
class Particles;
struct PendingChestUnlockData;

// Opens one chest: three taps, then the player gets what is in it and sees it as a card. Now and then he may
// pay for something better before (ChestBoost.cpp). `PendingChests` shows it and waits until it is done.
//
// A chest that a run has won lets its loot fly to the hero's card; any other one, and that of a lost run,
// lets it shrink away.
class ChestUnlockMenuController : public Reveal {
 public:
  FIELDS(ChestUnlockMenuController, Reveal)
  using RewardType = ChestManager::RewardType;
  static inline Event<Ref<ChestUnlockMenuController>> OnOddsWanted;  // of this chest, or those of a run's
  static inline Event<> OnFirstCardArt;                              // was in it: there is a menu for such

  Held<PendingChestUnlockData> waitingChest;  // it waits as long as it isn't known what is in it

  // ---- what the chest promises
  bool shouldForceVariant = false, chestIsBoosted = false, shouldRewardAtLeast250Gold = false;

  FIELD(Ref<Card>, chestCard);
  Ref<Card> lootCard;
  FIELD(Ref<SceneObject>, AnchorCenter);  // where the loot appears
  FIELD(Ref<Button>, dropChancesButton);
  FIELD(Ref<Text>, variantText);
  Template UiParticleGemPrefab{"ChestGems"}, UiParticleCoinPrefab{"ChestCoins"};
  std::string pool = "Game";
  int openTaps = 3;  // until it opens
  bool isShopAnimation = false, isChestFromRegularGame = false;
  ChestManager::ChestSource chestSource = ChestManager::ChestSource::RunRandom;
  RewardType rewardType = RewardType::Gold;

  // ---- the offer of something better
  FIELD(Ref<Image>, headlineBg);
  FIELD(Ref<Text>, boostHeadline, boostConfirmButtonText);
  FIELD(Ref<Button>, boostCancleButton, boostConfirmButton);
  FIELD(Ref<SceneObject>, boostBlocker);
  FIELD(Ref<Particles>, boostParticle);

  void Display(Held<CardData> chestCardData, ChestManager::ChestSource chestSource, bool isShopAnimation);
  void Open() override;
  void Boost();
  void CancleBoost();
  void DisplayOdds();
  ChestManager::ChestTooltipOdds Odds() const;  // of what this very chest gives
  Co CoOfferBoost();

 protected:
  void OnCreated() override;

 private:
  struct Loot {
    Held<CardData> card;
    UnlockedSpellCardVariantData::CardVariant variant{};
    std::string text{};
  };
  List<RewardType> Promised() const;  // it gives one of these; none: what is drawn
  Loot TakeOut();  // the player owns it then, in one save with the chest
  Loot Grant(const ChestManager::ChestOpenResult& drawn);
  void ShowLoot(const Loot& loot);
  void CreateParticle(Vector3 position);
  Co CoOpen();
  Co CoEnd();
  void FlyToHero(float seconds);

  void ShowOdds(bool isShown);  // the button that tells them

  void OfferBoostNowAndThen();
  List<Ref<SceneObject>> BoostParts() const;
  void LetBoostAnswer(bool answers);
  Co CoHideBoostUI();
  Co CoBoost();
};
