#pragma once
#include "board/CardData.h"

struct ChallengeTypeData {
  ENUM(ChallengeType, Weekly, BossRush, GreedGauntlet, BareBones, DeathsDeal, Shapeshifter)
};

struct ChallengeProgressData : Record {
  bool isCompleted = false;
  bool isFailed = false;
  FIELDS(ChallengeProgressData)
};

// One challenge of the player: up to five games with a rule of their own.
struct ChallengeData : Record {
  int dayOfYear = 0;
  ChallengeTypeData::ChallengeType challengeType = ChallengeTypeData::ChallengeType::Weekly;
  bool challengeRewardClaimed = false;
  bool startFeePayed = false;
  HeroData::HeroName HeroName = HeroData::HeroName::Froggo;
  List<CardAbility::CardName> heroCardNames;
  List<InventoryItemData::InventoryItemName> heroItemNames;
  List<Held<ChallengeProgressData>> challengeProgressData;
  List<CardData::CardBossType> bossTypes;
  List<int> goldRequired;
  int playerGold = 0;
  List<CardAbility::CardName> removedCardNames;
  List<InventoryItemData::InventoryItemName> removedItemNames;
  FIELDS(ChallengeData)
};
