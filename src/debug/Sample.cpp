/*
 * Keeps the register of samples and brings each into its scene. Constructors add to the register,
 * Find and Names read it. Show is to be called again and again: it first waits for the game data,
 * then sets up the player and the run and loads the scene, and only in a later call, when the
 * scene is ready, does it run the sample's function and return true. SampleFolder gives the game's
 * files a temporary place.
 */
#include "debug/Sample.h"

#include <filesystem>

#include "platform/base/Chance.h"
#include "platform/base/Clock.h"
#include "platform/base/Files.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

namespace {

// Samples are globals in several files, and the order in which those are constructed isn't fixed.
// A static inside the function exists as soon as the first of them asks for it.
List<const Sample*>& All() {
  static List<const Sample*> all;
  return all;
}

// He owns two of three spells and items, half of his heroes' item slots, and some gold.
void FillPlayer() {
  PersistentDataManager& player = Player();
  Unlocks& owned = *player.unlocks;
  // Adds no duplicates, so filling the same player again for the next sample does no harm.
  const auto give = [](auto& list, auto name) {
    if (!list.Contains(name)) list.Add(name);
  };
  // The count runs on from the spells into the items: after 10 spells the first item is number 11
  // and is given, the second is number 12 and left out.
  int count = 0;
  for (const Held<CardAbility>& spell : GameDataManager::Instance->GetAllNonClassCardAbilities(true))
    if (++count % 3) give(owned.unlockedSpellCards, spell->cardName);
  for (const Held<InventoryItemData>& item : GameDataManager::Instance->GetAllNonClassItems())
    if (++count % 3) give(owned.unlockedItems, item->inventoryItemName);
  for (const Held<HeroData>& hero : GameDataManager::Instance->GetAllHeroes()) {
    give(owned.unlockedHeroes, hero->heroName);
    if (const Held<HeroProgressionData> progress = owned.ProgressionOf(hero->heroName))
      progress->unlockedSlotIndexes = {0, 1, 2};
  }
  for (const Held<AchievementSetData>& set : owned.achievementSets)  // no banner lies before the menu
    for (const Held<AchievementData>& achievement : set->achievements)
      achievement->isCompleted |=
          achievement->achievementName == AchievementData::AchievementName::achievement30 ||
          achievement->achievementName == AchievementData::AchievementName::achievement33;
  owned.pouchState->currentFill = 140;
  player.generalSaveData->hasGivenPrivacyConsent = player.generalSaveData->hasShownTutorialIntroduction =
      true;
  player.Save();
}

}  // namespace

Sample::Sample(std::string name, const RunStart& run, std::function<void()> show)
    : name(std::move(name)), scene("GameScene"), run(run), show(std::move(show)) {
  All().Add(this);
}

Sample::Sample(std::string name, const std::string& scene, std::function<void()> show)
    : name(std::move(name)), scene(scene), show(std::move(show)) {
  All().Add(this);
}

// Null if there is no such name; of two samples with one name, the one registered first.
const Sample* Sample::Find(const std::string& name) {
  const int index = All().FindIndex([&](const Sample* sample) { return sample->name == name; });
  return index < 0 ? nullptr : All()[index];
}

List<std::string> Sample::Names() {
  List<std::string> names = All().Select([](const Sample* sample) { return sample->name; });
  // Sorted, as the order of registration may differ from build to build.
  std::sort(names.begin(), names.end());
  return names;
}

void Sample::SetUp() const {
  Chance::SetSeed(1);
  FillPlayer();
  // Seed, tavern and dealer are taken from what was wanted before, even if the sample names its
  // own; the rest comes from the sample. A seed of 0 becomes 1, so that the same cards come each
  // time.
  const RunStart asked = std::exchange(RunStart::wanted, run);
  RunStart::wanted.seed = asked.seed != 0 ? asked.seed : 1;
  RunStart::wanted.tavern = asked.tavern;
  RunStart::wanted.dealer = asked.dealer;
  RunStart::wanted.SetUp();
  Scenes::Load(scene);
}

bool Sample::Show() const {
  if (!GameDataManager::Instance->isInit) return false;
  // The mark is set together with the test, so that later calls go on to wait and don't load the
  // scene again.
  if (!std::exchange(isSetUp, true)) {
    SetUp();
    return false;
  }
  const bool isReady =
      scene == "GameScene" ? GameController::Instance && Game().canPlay : Clock::Seconds() > 2;
  if (!isReady || Scenes::Current() != scene) return false;
  show();
  // The next call begins from the start, with a fresh set-up.
  isSetUp = false;
  return true;
}

// ---------------------------------------------------------------- files

SampleFolder::SampleFolder() {
  path = std::filesystem::temp_directory_path() / "brindlemoor-sample-XXXXXX";
  // mkdtemp writes the real name over the six X's in path itself. If it fails, the files stay
  // where they were.
  if (mkdtemp(path.data())) Files::SetFolder(path);
}

SampleFolder::~SampleFolder() {
  // Writes still under way have to end first, or they could fall into a folder that is being
  // removed.
  Files::WaitForDisk();
  Files::SetFolder("");
  // With an error code remove_all reports a failure there and doesn't throw it out of the
  // destructor.
  std::error_code ignored;
  std::filesystem::remove_all(path, ignored);
}
