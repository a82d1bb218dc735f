#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>

#include "platform/base/DateTime.h"
#include "platform/base/Files.h"
#include "platform/device/Services.h"
#include "platform/device/Web.h"
#include "platform/drawing/Screen.h"
#include "platform/text/Localization.h"
#include "playerdata/Teaching.h"
#include "table/run/RunStart.h"
#include "table/screens/RunMenu.h"

// Every test keeps its files in a folder of its own, never in the player's, and finds nothing of the test
// before; in memory where that can be, since a disk takes its time. And whatever addresses the settings hold,
// no test asks a real server. The clock, the language, the screen and the phone's services are as ever again
// when a test has ended, however it ended: none puts them back itself.
namespace {

class FreshStart : public testing::EmptyTestEventListener {
  std::string folder;

  void OnTestStart(const testing::TestInfo&) override {
    const std::filesystem::path memory = "/dev/shm";
    const bool hasMemory = access(memory.c_str(), W_OK) == 0;
    folder = (hasMemory ? memory : std::filesystem::temp_directory_path()) / "brindlemoor-tests-XXXXXX";
    ASSERT_TRUE(mkdtemp(folder.data()));
    Files::SetFolder(folder);
    WebRequest::SetTestServer([](const WebRequest::Question&) { return WebRequest::Answer{.status = 0}; },
                              false);
  }
  void OnTestEnd(const testing::TestInfo&) override {
    Files::SetFolder("");
    std::filesystem::remove_all(folder);
    DateTime::EndTestTime();
    Localization::SetLanguage("English");
    Screen::Resize({1080, 1920});
    Services::ads = New<AdsService>();
    Services::store = New<StoreService>();
    Services::analytics = New<AnalyticsService>();
    Services::cloud = New<CloudStore>();
    Services::games = New<GameServices>();
    RunStart::wanted = {};
    RunMenu::isTestThePlayer = false;
    Teaching::hasLessons = true;
  }
};

[[maybe_unused]] const bool isThere = [] {
  testing::UnitTest::GetInstance()->listeners().Append(new FreshStart);
  return true;
}();

}  // namespace
