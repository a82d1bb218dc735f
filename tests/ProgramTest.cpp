/*
 * Runs the built programs as child processes and judges them by their exit status, their output
 * and the pictures they leave behind. Start() puts the shell command together and gathers the
 * answer; PathOf() and ReadPicture() then look into the same folder that the child worked in. The
 * last test also searches the programs' own bytes for the names of classes that players shouldn't
 * get.
 */
#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/file.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>

#include "platform/base/Files.h"

// The game's program, started as ./play starts it.
namespace {

struct Answer {
  // Stays -1 if the shell didn't exit normally, so it can't be taken for a status of the program.
  int status = -1;
  std::string said;
};

std::string PathOfProgram(const std::string& name) {
  // The programs are expected beside the running test, whatever the working directory is.
  return std::filesystem::read_symlink("/proc/self/exe").replace_filename(name);
}

Answer Start(const std::string& options, const std::string& program = "brindlemoor",
             const std::string& display = "-u DISPLAY") {
  const std::string folder = Files::Folder(), game = PathOfProgram(program);
  // The child works in the test's folder and keeps its data there too, so relative picture names
  // land where PathOf() looks. 2>&1 is needed because popen reads only standard output. The time
  // limit ends a program that would otherwise wait for a player.
  FILE* const output =
      popen(("cd '" + folder + "' && env -u WAYLAND_DISPLAY " + display + " XDG_DATA_HOME='" + folder +
             "' timeout -s KILL 120 '" + game + "' " + options + " 2>&1")
                .c_str(),
            "r");
  Answer answer;
  char part[4096];
  while (const size_t length = fread(part, 1, sizeof part, output)) answer.said.append(part, length);
  // Must follow the reading: closing earlier could cut off a child that is still writing.
  const int status = pclose(output);
  if (WIFEXITED(status)) answer.status = WEXITSTATUS(status);
  return answer;
}

std::string PathOf(const std::string& name) { return std::filesystem::path(Files::Folder()) / name; }

std::string ReadPicture(const std::string& name) {
  std::string bytes;
  ReadWholeFile(PathOf(name), bytes);
  return bytes;
}

TEST(ProgramTest, RefusesWrongOptionsInOneLine) {
  // Status 2 stands for options that make no sense, 1 for sensible ones that fail later, as with a
  // picture in a folder that doesn't exist.
  for (const auto& [options, status, word] :
       {std::tuple("--nonsense", 2, "--nonsense"), std::tuple("--show", 2, "NAME"),
        std::tuple("--show Nobody", 2, "Nobody"), std::tuple("--scene Nowhere", 2, "Nowhere"),
        std::tuple("--language Klingon", 2, "Klingon"), std::tuple("--size 5", 2, "'5'"),
        std::tuple("--size infx9", 2, "'infx9'"), std::tuple("--after soon", 2, "soon"),
        std::tuple("--seed 1e9", 2, "'1e9'"), std::tuple("--hero Knight", 2, "Knight"),
        std::tuple("--show Button --lesson LanesState", 2, "--lesson"),
        std::tuple("--show Button --picture nowhere/button.png", 1, "nowhere/button.png")}) {
    const Answer answer = Start(options);
    EXPECT_EQ(answer.status, status) << options << "\n" << answer.said;
    EXPECT_NE(answer.said.find(word), std::string::npos) << options << "\n" << answer.said;
    EXPECT_EQ(std::ranges::count(answer.said, '\n'), 1) << options << "\n" << answer.said;
  }
}

TEST(ProgramTest, DrawsWithoutADisplay) {
  const Answer first = Start("--size 270x480");
  EXPECT_EQ(first.status, 0) << first.said;
  EXPECT_NE(first.said.find(PathOf("out/first-screen.png")), std::string::npos) << first.said;
  // A PNG file begins with one byte that isn't text, followed by these three letters.
  EXPECT_EQ(ReadPicture("out/first-screen.png").substr(1, 3), "PNG");

  const Answer button = Start("--show Button --size 270x480 --picture button.png");
  EXPECT_EQ(button.status, 0) << button.said;
  EXPECT_EQ(ReadPicture("button.png").substr(1, 3), "PNG");
  EXPECT_NE(ReadPicture("button.png"), ReadPicture("out/first-screen.png"));
}

// There the lesson's game is won.
TEST(ProgramTest, PlaysAGameToItsEnd) {
  const Answer answer = Start("--lesson VevozoState --step 3 --size 270x480 --picture won.png");
  EXPECT_EQ(answer.status, 0);
  EXPECT_EQ(answer.said, "");
  EXPECT_FALSE(ReadPicture("won.png").empty());
}

// A double click too much: each window would write its whole save over what is won in the other.
TEST(ProgramTest, OpensOnlyOnce) {
  const auto startOnDisplay = [] {
    return Start("", "players-brindlemoor", "DISPLAY=:none SDL_VIDEODRIVER=x11").said;
  };
  EXPECT_NE(startOnDisplay().find("no window"), std::string::npos);
  // Relies on the start above having left the lock file, since open() creates none here. The test
  // then holds the lock as a first window would.
  const int game = open(PathOf("Brindlemoor/lock").c_str(), O_RDWR);
  ASSERT_EQ(flock(game, LOCK_EX | LOCK_NB), 0);
  EXPECT_NE(startOnDisplay().find("already open"), std::string::npos);
  close(game);
}

// Cheats, stand-ins, samples and simulations: the classes of these two folders.
int CountDevelopersTools(const std::string& program) {
  std::string bytes;
  EXPECT_TRUE(ReadWholeFile(PathOfProgram(program), bytes));
  int count = 0;
  for (const char* folder : {"/../src/debug", "/../src/standins"})
    for (const auto& entry : std::filesystem::directory_iterator(Assets::Folder() + folder)) {
      const std::string name = entry.path().stem(),
                        function = "_ZN" + std::to_string(name.size()) + name;  // as it begins in the symbols
      count += entry.path().extension() == ".h" &&
               memmem(bytes.data(), bytes.size(), function.data(), function.size());
    }
  return count;
}

TEST(ProgramTest, PlayersGetNoDevelopersTools) {
  // Shows that the search does find such classes; without it, the 0 below would prove nothing.
  EXPECT_GE(CountDevelopersTools("brindlemoor"), 8);
  EXPECT_EQ(CountDevelopersTools("players-brindlemoor"), 0);
  EXPECT_EQ(Start("--show Button --picture button.png", "players-brindlemoor").status, 1);
  EXPECT_FALSE(std::filesystem::exists(PathOf("button.png")));
}

}  // namespace
