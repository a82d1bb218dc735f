/*
 * Fills the achievement menu from the player's own record: for each reward type a headline, then
 * an item for each set that earns it. The items get the record's own handles, so what is claimed
 * or switched there changes the player's data.
 */
#include "mainmenu/achievements/AchievementMenuController.h"

#include "mainmenu/achievements/AchievementMenuSetItemController.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"

DESCRIBE(AchievementMenuController)
DESCRIBE(AchievementMenuCategoryItemController)

void AchievementMenuController::Display() {
  Setup();
  Open("AchievementMenu");
}

void AchievementMenuController::Setup() {
  const List<Held<AchievementSetData>>& sets = Player().unlocks->achievementSets;
  for (const auto type : ValuesOf<AchievementSetData::SetRewardType>()) {
    Create<AchievementMenuCategoryItemController>(CateforyItemPrefab, scrollUI->content)
        ->categoryText->SetText(Localization::Get("achievementcategory." + NameOf(type)));
    // The whole list is searched once for each type.
    for (const Held<AchievementSetData>& set : sets)
      if (set->setRewardType == type)
        Create<AchievementMenuSetItemController>(AchievementSetPrefab, scrollUI->content)->Setup(set);
  }
}
