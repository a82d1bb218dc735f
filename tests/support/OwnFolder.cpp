#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>

#include "platform/Files.h"

// Every run of the tests keeps its files in a folder of its own, never in the player's.
namespace {

class OwnFolder : public testing::Environment {
  std::string folder;

  void SetUp() override {
    folder = (std::filesystem::temp_directory_path() / "brindlemoor-tests-XXXXXX").string();
    ASSERT_TRUE(mkdtemp(folder.data()));
    Files::SetFolder(folder);
  }
  void TearDown() override {
    Files::SetFolder("");
    std::filesystem::remove_all(folder);
  }
};

[[maybe_unused]] const auto* const ownFolder = testing::AddGlobalTestEnvironment(new OwnFolder);

}  // namespace
