#pragma once
#include "gamedata/CardData.h"
#include "platform/base/DateTime.h"

// A challenge that is offered on one day of the year. The year's schedule isn't saved.
struct ChallengeTypeData {
  ENUM(ChallengeType, Weekly, BossRush, GreedGauntlet, BareBones, DeathsDeal, Shapeshifter)
  int dayOfYear = 0;
  ChallengeType challengeType = ChallengeType::Weekly;
};

// One game of a challenge.
struct ChallengeProgressData : Record {
  FIELDS(ChallengeProgressData)
  FIELD(bool, isCompleted) = false;
  FIELD(bool, isFailed) = false;
};

// One challenge of the player: up to five games with a rule of their own.
struct ChallengeData : Record {
  static constexpr int games = 5;

  FIELDS(ChallengeData)
  FIELD(int, dayOfYear) = 0;
  FIELD(ChallengeTypeData::ChallengeType, challengeType) = ChallengeTypeData::ChallengeType::Weekly;
  FIELD(bool, challengeRewardClaimed) = false;
  FIELD(bool, startFeePayed) = false;
  FIELD(HeroData::HeroName, HeroName) = HeroData::HeroName::Froggo;
  FIELD(List<CardAbility::CardName>, heroCardNames);
  FIELD(List<InventoryItemData::InventoryItemName>, heroItemNames);
  FIELD(List<Held<ChallengeProgressData>>, challengeProgressData);
  FIELD(List<CardData::CardBossType>, bossTypes);
  FIELD(List<int>, goldRequired);
  FIELD(int, playerGold) = 0;
  FIELD(List<CardAbility::CardName>, removedCardNames);
  FIELD(List<InventoryItemData::InventoryItemName>, removedItemNames);
  FIELD(bool, isNewTryPaid) = false;  // until its game is over
  FIELD(int, year) = 0;               // that of its day; older saves don't know it

  bool IsOf(const DateTime& day) const {
    return dayOfYear == day.DayOfYear() && (year == 0 || year == day.Year());
  }
  void EndGame(bool isWon) {
    (isWon ? challengeProgressData.Last()->isCompleted : challengeProgressData.Last()->isFailed) = true;
    isNewTryPaid = false;
  }
  bool IsGameLost() const {  // and by no new try won
    return challengeProgressData.Last()->isFailed && !challengeProgressData.Last()->isCompleted;
  }
  int Games() const { return challengeProgressData.Count(); }  // reached, with the one to be played
  int Won() const {
    return challengeProgressData.CountOf([](const auto& game) { return game->isCompleted; });
  }
  int Lost() const {
    return challengeProgressData.CountOf([](const auto& game) { return game->isFailed; });
  }
  bool IsWon() const { return Won() == games; }
  bool IsLost() const { return Lost() > 2; }
};
