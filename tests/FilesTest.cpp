#include <gtest/gtest.h>
#include <signal.h>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "platform/base/Files.h"
#include "platform/base/Log.h"
#include "support/Wanted.h"

namespace {

std::string Read(const std::string& name) {
  std::string bytes;
  return Files::Read(name, bytes) ? bytes : "(none)";
}

// As if the app had been started anew: nothing is known but what the disk holds.
void StartAnew() { Files::SetFolder(Files::Folder()); }

void Spoil(const std::string& name, const std::string& bytes) {
  std::ofstream(Files::Folder() + name, std::ios::binary) << bytes;
}

TEST(Files, GiveWhatWasWrittenLast) {
  std::string path;
  EXPECT_EQ(Read("run"), "(none)");
  for (int i = 0; i < 50; ++i) {
    ASSERT_TRUE(Files::Write("run", "version " + std::to_string(i), &path));
    ASSERT_EQ(Read("run"), "version " + std::to_string(i));
  }
  StartAnew();
  EXPECT_EQ(Read("run"), "version 49");
  std::ifstream file(path);
  EXPECT_EQ(std::string(std::istreambuf_iterator<char>(file), {}), "version 49");  // and nothing beside it

  EXPECT_TRUE(Files::Delete("run"));
  EXPECT_FALSE(Files::Exists("run"));
  EXPECT_FALSE(Files::Delete("run"));
  StartAnew();
  EXPECT_EQ(Read("run"), "(none)");
  EXPECT_TRUE(Files::WriteSoon("run", ""));
  Files::Write("a folder/of/it", std::string("\0x", 2));
  StartAnew();
  EXPECT_TRUE(Files::Exists("run"));
  EXPECT_EQ(Read("run"), "");
  EXPECT_EQ(Read("a folder/of/it").size(), 2);
  for (const char* name : {"", "../run", "/tmp/run", "a/../run", ".run"})
    EXPECT_FALSE(Files::Write(name, "x"));
  EXPECT_FALSE(Files::Exists(std::string(300, 'x')));
}

TEST(Files, FallBackOnTheLastGoodOne) {
  Files::Write("save", "first");
  Files::WaitForDisk();
  Files::Write("save", "second");
  Files::WaitForDisk();
  const std::string damages[] = {"", "secon", "secoND", std::string(6, '\0')};
  for (const std::string& damage : damages) {
    Spoil("save", damage);
    EXPECT_EQ(Read("save"), "first");
  }
  std::string kept;
  EXPECT_TRUE(ReadWholeFile(Files::Folder() + "save.damaged2", kept));
  EXPECT_EQ(kept, "secon");
  Files::Write("save", "third");  // the one fallen back on stays known
  Files::WaitForDisk();
  Spoil("save", "thirt");
  EXPECT_EQ(Read("save"), "first");
  std::filesystem::remove(Files::Folder() + "save");
  EXPECT_EQ(Read("save"), "first");

  const std::string zeros(34, '\0'), unknown(34, '7');
  for (const auto& [emptied, marks] :
       {std::pair(std::string(), std::string()), {zeros, zeros}, {"", unknown}}) {
    Files::Write("save", "fourth");
    Files::WaitForDisk();
    Spoil("save", emptied);
    Spoil("save.marks", marks);
    EXPECT_EQ(Read("save"), "first");
  }

  Spoil("brought along", "from an older phone");  // nothing is known of it
  EXPECT_EQ(Read("brought along"), "from an older phone");
}

TEST(Files, TellWhenTheDiskRefuses) {
  const int errors = LogOutput::ErrorCount();
  std::string kept;
  std::filesystem::create_directories(Files::Folder() + "full.new");  // no file can be written there
  Files::Write("full", "lost?");
  Files::WaitForDisk();
  EXPECT_GT(LogOutput::ErrorCount(), errors);
  EXPECT_EQ(Read("full"), "lost?");
  EXPECT_FALSE(Files::Write("full", "kept"));
  Files::WaitForDisk();  // refused, too
  EXPECT_TRUE(Files::IsDiskFull());
  std::filesystem::remove(Files::Folder() + "full.new");
  for (int i = 0; i < 1000 && Files::IsDiskFull(); ++i) usleep(10'000);  // nobody writes or waits any more
  EXPECT_TRUE(ReadWholeFile(Files::Folder() + "full", kept));
  EXPECT_EQ(kept, "kept");
}

// A player's phone ends the app whenever it likes: again and again a child writes one version after the
// other, tells which have reached the disk, and is killed. FROM and SEEDS (Wanted.h): which kills.
TEST(Files, AreWholeWheneverTheAppIsKilled) {
  const auto version = [](int number) {
    return std::to_string(number) + std::string(size_t(20000 + number), char('a' + number % 26));
  };
  const int first = Wanted("FROM", 1), kills = Wanted("SEEDS", 200);
  int last = 0;
  for (int kill = first; kill < first + kills; ++kill) {
    StartAnew();  // no thread of ours is running when the child is split off
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    const pid_t child = fork();
    if (child == 0) {
      for (int number = last + 1;; ++number) {
        Files::Write("killed", version(number));
        if (number % 3 == 0) continue;  // some are replaced before they are written
        Files::WaitForDisk();
        if (write(pipes[1], &number, sizeof number) < 0) _exit(1);
      }
    }
    close(pipes[1]);
    int onDisk = last;
    if (kill % 2 == 0) ASSERT_GT(read(pipes[0], &onDisk, sizeof onDisk), 0);
    usleep(unsigned(kill) * 137 % 9000);
    ::kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    while (read(pipes[0], &onDisk, sizeof onDisk) > 0) {
    }
    close(pipes[0]);

    const std::string text = Read("killed");
    if (text == "(none)" && onDisk == 0) continue;
    const int number = std::atoi(text.c_str());
    ASSERT_TRUE(text == version(number)) << text.substr(0, 40);
    ASSERT_GE(number, onDisk);
    last = number;
  }
  EXPECT_GE(last, kills / 2);  // however slow the machine is
}

}  // namespace
