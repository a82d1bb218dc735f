/*
 * Decides by chance whether a chest appears and which kind of reward it holds, with a separate
 * counter for each that cuts bad luck short. Opening draws by weight or, once its counter is full,
 * among the rare kinds, and GiveReward replaces what can't be given. The kind is only returned:
 * granting it is up to the caller.
 */
#include "playerdata/ChestSpawnData.h"

#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "playerdata/Player.h"

using Reward = ChestSpawnData::ChestSpawnRewardType;
using enum Reward;

namespace {

// What must still be there to win before a reward can be given.
bool NeedsVariant(Reward type) { return List{variant, currencyandvariant, skinandvariant}.Contains(type); }
bool NeedsSkin(Reward type) { return List{skin, currencyandskin, skinandvariant}.Contains(type); }
bool HasVariant() { return Player().unlocks->CanUnlockVariant(); }
bool HasSkin() { return Player().unlocks->CanUnlockSkin(); }

}  // namespace

bool ChestSpawnData::CheckForChestSpawn() {
  const int chance = chestSpawnBaseChance + chestSpawnBaseChanceIncreasePerAttempt * chestSpawnAttempts;
  // With the defaults, four misses in a row bring the counter to 4, so the fifth check succeeds
  // whatever is drawn.
  const bool hasChest =
      Chance::Range(0.0f, 100.0f) <= float(chance) || chestPityCounter >= chestSpawnPityThreshold;
  if (hasChest) chestSpawnAttempts = 0;
  chestPityCounter = hasChest ? 0 : chestPityCounter + 1;
  return hasChest;
}

bool ChestSpawnData::IsRewardTypeAvailable(Reward type) const {
  return (!NeedsVariant(type) || HasVariant()) && (!NeedsSkin(type) || HasSkin());
}

Reward ChestSpawnData::OpenChest() {
  // GiveReward clears this count for treasure too, so it measures golds in a row.
  if (++pityCounter >= pityThreshold) {  // after too many dull ones
    pityCounter = 0;
    const bool hasSkin = IsRewardTypeAvailable(skin), hasVariant = IsRewardTypeAvailable(variant);
    if (hasSkin && hasVariant && Chance::Range(0, 3) == 0) return GiveReward(skinandvariant);
    List<Reward> rare;
    if (hasSkin) rare.Add(skin);
    if (hasVariant) rare.Add(variant);
    return GiveReward(rare.IsEmpty() ? gold : ListExtensions::GetRandom(rare));
  }
  // The weights shrink with the list: without skins and variants only gold 50 and treasure 20
  // remain, and a draw of 50 to 69 is treasure.
  const List<Reward> available =
      ValuesOf<Reward>().Where([this](Reward type) { return IsRewardTypeAvailable(type); });
  const auto weight = [this](Reward type) { return rewardTypeDropChance[int(type)]; };
  const int drawn = Chance::Range(0, available.Sum(weight));
  int total = 0;
  for (const Reward type : available)
    if (drawn < (total += weight(type))) return GiveReward(type);
  return GiveReward(gold);
}

Reward ChestSpawnData::GiveReward(Reward rewardType) {
  // A pair with one half gone becomes the other half; with both gone it ends as gold below.
  if (rewardType == skinandvariant && HasVariant() != HasSkin()) return HasVariant() ? variant : skin;
  if (!IsRewardTypeAvailable(rewardType)) return gold;
  if (rewardType != gold) pityCounter = 0;
  return rewardType;
}
