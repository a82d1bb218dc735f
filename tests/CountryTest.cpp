/*
 * Checks that the app starts, measures its texts and writes its save alike under several locales.
 * StartIn runs StartAndSave in a forked child, which leaves its result in a file for the parent.
 * The first run makes a save without a Country, and the later ones must load it and give back the
 * very same text.
 */
#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <optional>

#include "platform/base/Files.h"
#include "platform/objects/SceneObject.h"
#include "platform/text/Text.h"
#include "playerdata/Player.h"
#include "support/Country.h"
#include "support/FullPlayer.h"
#include "support/RunFixture.h"

namespace {

// What the main menu's texts take up on the screen, and the save as it was read and written again.
std::string StartAndSave(const std::string& save) {
  RunFixture app;
  if (save.empty()) {
    OwnEverything();
    Records().totalTimeSpendInGame = 12345.75f;
    Records().chestManagerState->treasureMeterValue = 0.1f;
    Player().Save();
  } else {
    EXPECT_TRUE(Player().LoadSaveFileData(save));
  }
  const std::string saved = Player().GetSaveFileJson();
  app.KillAndStartAgain("SplashScene");
  app.Wait(5);
  std::string seen;
  for (const Ref<SceneObject>& root : RootObjects())
    for (const Ref<Text>& text : root->GetAllBelow<Text>())
      seen += text->object->name + " " + std::to_string(int(text->PreferredSize(0).x)) + "\n";
  EXPECT_EQ(app.Errors(), "");
  return seen + saved;
}

// The app's whole start, in a process of its own: much is read only once.
std::string StartIn(const std::string& country, const std::string& save) {
  const std::string path = Files::Folder() + "/" + (country.empty() ? "nowhere" : country);
  // The child inherits the state of this process but changes only its own copy, so a run can't
  // influence the next.
  const pid_t child = fork();
  if (child == 0) {
    std::optional<Country> rules;
    if (!country.empty()) rules.emplace(country);
    const std::string seen = StartAndSave(save);
    rules.reset();
    FILE* const file = fopen(path.c_str(), "w");
    fwrite(seen.data(), 1, seen.size(), file);
    fclose(file);
    // _exit leaves at once, without going on to the other tests in the child. A failed expectation
    // makes the status 1, which the parent sees.
    _exit(testing::Test::HasFailure());
  }
  int status = -1;
  waitpid(child, &status, 0);
  EXPECT_EQ(status, 0) << country;
  std::string seen;
  ReadWholeFile(path, seen);
  return seen;
}

TEST(CountryTest, TheAppStartsAndSavesEverywhereAlike) {
  const std::string here = StartIn("", "");
  // The names and widths come before the JSON, so the save begins at the first brace.
  const std::string save = here.substr(here.find('{'));
  EXPECT_NE(save.find("12345.75"), save.npos);
  for (const char* country : {"de_DE", "tr_TR", "ps_AF"}) EXPECT_EQ(StartIn(country, save), here) << country;
}

}  // namespace
