/*
 * Runs the program's start without a screen and checks where it leads and which settings it
 * leaves. The fixture starts the loop and empties the preferences before each test, so that each
 * begins like a first start. One test goes from the splash scene to the scene after it; the others
 * call PlayerSettings directly and compare the stored preferences with what the device, the screen
 * and the localization report.
 */
#include <gtest/gtest.h>

#include "app/PlayerSettings.h"
#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Localization.h"
#include "table/run/RunStart.h"

namespace {

struct StartTest : testing::Test {
  Preferences& preferences = Preferences::Game();
  StartTest() {
    Loop::StartWithoutScreen();
    preferences.DeleteAll();
  }
  ~StartTest() override { Loop::End(); }
  static void StartGame() {
    Scenes::Load("SplashScene");
    Loop::Play(1);
  }
};

TEST_F(StartTest, LeadsToTheMainMenuOrToTheRunThatWasAskedFor) {
  const int errors = LogOutput::ErrorCount();
  StartGame();
  EXPECT_EQ(Scenes::Current(), "MainScene");
  EXPECT_FALSE(LogOutput::IsEnabled());

  Loop::StartWithoutScreen();
  RunStart::wanted.isAsked = true;
  StartGame();
  EXPECT_EQ(Scenes::Current(), "GameScene");
  // Compared with the count from before, as it need not be zero when the test begins.
  EXPECT_EQ(LogOutput::ErrorCount(), errors);
}

TEST_F(StartTest, AFirstStartWritesWhatLaterOnesKeep) {
  PlayerSettings::Apply();
  EXPECT_TRUE(Device::AreHapticsEnabled());
  EXPECT_EQ(Screen::FrameRate(), 60);
  preferences.SetBool("hapticsEnabled", false);
  preferences.SetBool("energySave", true);
  preferences.SetBool("autoLoginIsDisabled", true);
  PlayerSettings::Apply();
  EXPECT_FALSE(Device::AreHapticsEnabled());
  EXPECT_EQ(Screen::FrameRate(), 30);
  EXPECT_TRUE(preferences.GetBool("autoLoginIsDisabled"));

  preferences.Delete("setupAutoLogin");  // the first start was that of an older version
  PlayerSettings::Apply();
  // With its marker gone this flag is set back, while the haptics keep what the player chose.
  EXPECT_FALSE(preferences.GetBool("autoLoginIsDisabled"));
  EXPECT_FALSE(preferences.GetBool("hapticsEnabled"));
}

TEST_F(StartTest, AnUnknownLanguageMeansEnglish) {
  for (const auto& [stored, spoken] :
       {std::pair("Portuguese", "Portuguese"), std::pair("French", "English"), std::pair("", "English"),
        std::pair("ChineseSimplified", "ChineseSimplified"), std::pair("../German", "English")}) {
    // A name that isn't accepted is also overwritten in the preferences, so "French" reads back as
    // "English".
    preferences.SetString("language", stored);
    PlayerSettings::ApplyLanguage();
    EXPECT_EQ(preferences.GetString("language"), spoken) << stored;
    EXPECT_EQ(Localization::Language(), spoken) << stored;
  }
}

}  // namespace
