/*
 * Writes a small spell table to disk, starts a GameDataManager on it and compares the logged
 * errors with the row that is wrong. SetUp sends errors into a string, which StartWith clears,
 * lets the start fill and returns, so a call reports on its own rows. TearDown takes the listener
 * away because it points to the test.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "gamedata/Names.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/objects/App.h"
#include "playerdata/GameDataManager.h"

namespace {

class GameDataTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    LogOutput::SetEnabled(false);
    LogOutput::SetListener([this](const std::string& line, bool isError) {
      if (isError) errors += line + "\n";
    });
  }
  void TearDown() override {
    LogOutput::SetListener(nullptr);
    LogOutput::SetEnabled(true);
    Loop::End();
  }

  // Starts with these spells; what was wrong comes back.
  std::string StartWith(const std::string& rows) {
    errors.clear();
    const std::filesystem::path file = Files::Folder() + "spells.json";
    std::ofstream(file) << R"({"CardDataBaseDataRaw": [)" << rows << "]}";
    GameDataManager* const data = new GameDataManager;
    data->heroDataJson = "data/heroes.json";
    data->abilityDataJson = std::filesystem::relative(file, Assets::Folder());
    data->stickerDataJson = "data/stickers.json";
    SceneObject::New("data")->AddComponent(data);
    for (int i = 0; i < 10; ++i) Loop::Tick(0.1f);
    // Nothing may fail silently: the manager is ready exactly when no error was logged.
    EXPECT_EQ(data->isInit, errors.empty());
    Destroy(data->object);
    Loop::Tick(0.1f);
    std::filesystem::remove(file);
    return errors;
  }
  std::string errors;
};

TEST_F(GameDataTest, AWrongRowStopsTheStartAndIsNamed) {
  // Blanks and a plus sign are accepted in an amount, unlike the "2x" below.
  const std::string good = R"({"cardAbilityName": "Bash", "cardAbilityAmount": " +2 "})";
  EXPECT_EQ(StartWith(good), "");
  for (const auto& [row, complaint] :
       {std::pair(R"({"cardAbilityName": "Bish", "cardAbilityAmount": "2"})",
                  "row 2: cardAbilityName 'Bish' is unknown"),
        {R"({"cardAbilityName": "Bash", "cardAbilityAmount": "2x"})",
         "row 2: cardAbilityAmount '2x' is no whole number"},
        {R"({"cardAbilityName": "Bash"})", "row 2: cardAbilityAmount '' is missing"}}) {
    // The good row comes first, so the wrong one is row 2, counted from 1.
    const std::string said = StartWith(good + "," + row);
    EXPECT_NE(said.find(complaint), std::string::npos) << said;
    EXPECT_EQ(std::count(said.begin(), said.end(), '\n'), 1) << said;
  }
}

}  // namespace
