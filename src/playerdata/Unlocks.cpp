#include "playerdata/Unlocks.h"

#include <algorithm>

#include "platform/base/Log.h"

DESCRIBE_RECORD(Unlocks)

void Unlocks::CompleteAchievement(AchievementData::AchievementName achievementName, bool) {
  Held<AchievementData> achievement = achievements.Find(
      [&](const Held<AchievementData>& one) { return one->achievementName == achievementName; });
  if (!achievement) {
    achievement = New<AchievementData>();
    achievement->achievementName = achievementName;
    achievements.Add(achievement);
  }
  if (achievement->isCompleted) return;
  achievement->isCompleted = true;
  Log("completed: " + std::string(NameOf(achievementName)));
}

// ---------------------------------------------------------------- what was seen

namespace {
template <class T, class Name>
void Discover(List<Held<T>>& seen, const Held<T>& one, Name T::* name) {
  if (one->isBeta) return;
  if (!seen.Any([&](const Held<T>& other) { return (*other).*name == (*one).*name; })) seen.Add(one);
}
}  // namespace

void Unlocks::DiscoverCardAbility(const Held<CardAbility>& cardAbility) {
  Discover(discoveredCardAbilities, cardAbility, &CardAbility::cardName);
}
void Unlocks::DiscoverItem(const Held<InventoryItemData>& item) {
  Discover(discoveredItems, item, &InventoryItemData::inventoryItemName);
}
void Unlocks::DiscoverSticker(const Held<StickerData>& sticker) {
  if (sticker->stickerType != StickerData::StickerType::boss)
    Discover(discoveredStickers, sticker, &StickerData::stickerName);
}
void Unlocks::DiscoverBossType(CardData::CardBossType bossType) {
  if (!discoveredCardBossTypes.Contains(bossType)) discoveredCardBossTypes.Add(bossType);
}

// ---------------------------------------------------------------- the pouch, art sets, heroes

int Unlocks::ConvertScoreToGoldInVevozoWithMaxLimit(int gold) {
  const int room = EconomyData::GetPouchMax(pouchState) - pouchState->currentFill;
  if (room <= 0) return 0;
  const int moved = std::min(std::max(gold, 0), room);
  pouchState->currentFill += moved;
  return moved;
}

Held<CustomCardSetData> Unlocks::GetCustomCardSetDataFromCardType(CardData::CardType cardType) const {
  Held<CustomCardSetData> found;
  for (const Held<CustomCardSetData>& set : customCardSets)
    if (set->customCardData.Any([&](const Held<CustomCardData>& card) { return card->cardType == cardType; }))
      found = set;
  return found;
}

Held<HeroProgressionData> Unlocks::ProgressionOf(HeroData::HeroName heroName) const {
  return heroProgressionData.Find(
      [&](const Held<HeroProgressionData>& progression) { return progression->heroName == heroName; });
}
