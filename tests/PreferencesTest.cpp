/*
 * Checks that settings survive being read from disk again, and that a broken file doesn't keep new
 * ones from being stored. Both tests share the stores Game() and Plain(), and StartAnew() takes
 * the place of a restart between writing and reading. Each test therefore leaves its values behind
 * in the stores.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "platform/base/Files.h"
#include "platform/base/Preferences.h"

namespace {

void StartAnew() {  // a look into another folder, so that they must be read again
  const std::string folder = Files::Folder();
  Files::SetFolder(folder + "other");
  for (Preferences* store : {&Preferences::Game(), &Preferences::Plain()})
    EXPECT_FALSE(store->Has("lastIndex"));
  Files::SetFolder(folder);
}

TEST(Preferences, OutliveTheApp) {
  Preferences& game = Preferences::Game();
  game.SetBool("energySave", true);
  game.SetInt("lastIndex", -7);
  game.SetFloat("soundVolume", 0.35f);
  game.SetFloat("whole", 1);
  game.SetString("language \"x\"", "Grüße\n\"");
  game.SetString("gone", "x");
  game.Delete("gone");
  Preferences::Plain().SetInt("lastIndex", 3);
  // The first pass sees the values as just set, the second one as read again.
  for (int start = 0; start < 2; ++start) {
    EXPECT_TRUE(game.GetBool("energySave"));
    EXPECT_EQ(game.GetInt("lastIndex"), -7);
    EXPECT_EQ(game.GetFloat("soundVolume"), 0.35f);
    EXPECT_EQ(game.GetFloat("whole"), 1);
    EXPECT_EQ(game.GetInt("whole"), 1);
    EXPECT_EQ(game.GetString("language \"x\""), "Grüße\n\"");
    EXPECT_FALSE(game.Has("gone"));
    EXPECT_EQ(Preferences::Plain().GetInt("lastIndex"), 3);
    StartAnew();
  }
  EXPECT_EQ(game.GetString("lastIndex", "none"), "none");  // another kind
  EXPECT_EQ(game.GetInt("energySave", 5), 5);
  EXPECT_EQ(game.GetFloat("absent", 0.5f), 0.5f);

  game.DeleteAll();
  StartAnew();
  EXPECT_FALSE(game.Has("energySave"));
  EXPECT_TRUE(Preferences::Plain().Has("lastIndex"));
}

TEST(Preferences, StartAfreshFromADamagedFile) {
  Preferences& game = Preferences::Game();
  for (const char* text : {"", "{", "[1]", R"({"a":null,"b":[1],"c":{},"volume":1e99,"good":2})"}) {
    // StartAnew() asks the stores for the last time in the other folder, so the text planted below
    // is what the next Get reads.
    game.DeleteAll();
    StartAnew();
    for (const char* rest : {"", ".marks", ".old"})
      std::remove((Files::Folder() + "preferences.json" + rest).c_str());
    std::ofstream(Files::Folder() + "preferences.json") << text;
    EXPECT_EQ(game.GetFloat("volume", 0.5f), 0.5f);
    game.SetInt("new", 1);
    StartAnew();
    EXPECT_EQ(game.GetInt("new"), 1) << text;
    // Only the last text is a whole object: "{" ends after its first character, so it yields 0 as
    // "" and "[1]" do.
    EXPECT_EQ(game.GetInt("good"), text[0] == '{' && text[1] ? 2 : 0);
  }
}

}  // namespace
