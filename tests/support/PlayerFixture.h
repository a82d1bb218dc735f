#pragma once
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "reveals/NotificationManager.h"
#include "support/RunFixture.h"

using Banner = NotificationManager::NotificationType;
using AchievementName = AchievementData::AchievementName;

// A player who owns nothing yet, not even what everybody begins with, with all catalogues made.
class PlayerFixture : public RunFixture {
 public:
  PlayerFixture() { BeginAnew(); }
  void BeginAnew();
  void MakeCatalogues();  // as at each start

  PersistentDataManager& player = Player();
  GameDataManager& data = *GameDataManager::Instance;
  Unlocks* unlocks = nullptr;

  void OwnSpells(int count);  // without the heroes' own, in the order of the tables
  void OwnItems(int count);
  bool Has(AchievementName name) const;
  int Progress() const { return player.generalSaveData->overallProgress; }
  List<Banner> Banners();  // since the last question
};
