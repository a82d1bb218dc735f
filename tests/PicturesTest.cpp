#include <gtest/gtest.h>

#include <filesystem>

#include "gamedata/CardData.h"
#include "platform/drawing/PicturePack.h"
#include "playerdata/AchievementData.h"

// Code asks for these by a name of an enumeration. One that is added without a picture shows up here.
TEST(Pictures, ThereIsOneForEveryName) {
  PicturePack pack;
  pack.Open(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "baked/pictures.pack");
  const struct {
    const char* path;
    const EnumNames& names;
  } kinds[] = {
      {"Card/", NamesOf<CardData::CardType>()},
      {"Card/", NamesOf<CardData::CardBossType>()},
      {"Card/", NamesOf<CardAbility::CardName>()},
      {"Card/", NamesOf<HeroData::HeroName>()},
      {"Items/", NamesOf<InventoryItemData::InventoryItemName>()},
      {"Game/", NamesOf<StickerData::StickerName>()},
      {"Achievements/", NamesOf<AchievementData::AchievementName>()},
  };
  for (const auto& [path, names] : kinds)
    for (const int value : names.Values())
      if (const std::string& name = names.Name(value); name != "none")
        EXPECT_TRUE(pack.Find(path + name)) << path << name;
}
