#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "platform/base/Files.h"

// The README's table "Where things are" lists the folders of src/ from the ground up.
namespace {

std::string Root() { return Assets::Folder() + "/../"; }

// "platform/base/", "platform/objects/" and so on. The folders that a row names are rooms of their own, in
// that order, unless it says that they know each other.
std::vector<std::string> Rooms() {
  std::vector<std::string> rooms;
  std::ifstream readme(Root() + "README.md");
  for (std::string row; std::getline(readme, row);) {
    if (!row.starts_with("| `src/")) continue;
    std::istringstream parts(row);
    std::string text, room, within;
    std::getline(std::getline(parts, text, '`'), room, '`');
    room.erase(0, std::string("src/").size());
    const size_t before = rooms.size();
    if (row.find("know each other") == row.npos)
      while (std::getline(std::getline(parts, text, '`'), within, '`')) rooms.push_back(room + within + "/");
    if (rooms.size() == before) rooms.push_back(room);
  }
  return rooms;
}

class HouseTest : public testing::Test {
 protected:
  const std::vector<std::string> rooms = Rooms();

  int FloorOf(const std::string& path) const {  // -1: it lies in no room
    for (size_t floor = 0; floor < rooms.size(); ++floor)
      if (path.starts_with(rooms[floor])) return int(floor);
    return -1;
  }

  template <class Visit>
  void ForEachFile(const Visit& visit) const {  // with its path in src/
    const std::string source = Root() + "src/";
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source))
      if (entry.is_regular_file()) visit(std::filesystem::relative(entry.path(), source).string());
  }
};

TEST_F(HouseTest, EachFolderStandsInTheReadme) {
  std::set<std::string> folders;
  ForEachFile([&](const std::string& file) { folders.insert(file.substr(0, file.rfind('/') + 1)); });
  for (const std::string& folder : folders) {
    // What lies beside rooms, such as main.cpp, belongs to none.
    const bool hasRooms =
        std::ranges::any_of(rooms, [&](const std::string& r) { return r.starts_with(folder); });
    EXPECT_TRUE(FloorOf(folder) >= 0 || hasRooms) << "src/" << folder << " isn't in the table";
  }
}

TEST_F(HouseTest, EachFolderUsesOnlyThoseAboveItInTheReadme) {
  const std::string include = "#include \"";
  ForEachFile([&](const std::string& file) {
    const int floor = FloorOf(file);
    if (floor < 0) return;
    std::ifstream lines(Root() + "src/" + file);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
      ++number;
      if (line.starts_with(include) && FloorOf(line.substr(include.size())) > floor)
        ADD_FAILURE() << "src/" << file << ":" << number << ": " << line;
    }
  });
}

}  // namespace
