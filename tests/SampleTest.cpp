/*
 * Shows each Sample alone. Show is tried again frame after frame until it succeeds, at most 10000
 * times; then the menu runs for a while and must log no error.
 */
#include <gtest/gtest.h>

#include "debug/Sample.h"
#include "platform/device/Loop.h"
#include "support/RunFixture.h"
#include "table/run/GameController.h"
#include "table/screens/RunMenu.h"

namespace {

struct SampleTest : testing::Test, RunFixture {};

TEST_F(SampleTest, EveryMenuCanBeShownAlone) {
  RunMenu::isTestThePlayer = true;
  for (const std::string& name : Sample::Names()) {
    const Sample& sample = *Sample::Find(name);
    int frames = 0;
    while (!sample.Show() && ++frames < 10000) Loop::Skip();
    EXPECT_LT(frames, 10000) << name << " was never shown";
    Wait(4);
    EXPECT_EQ(Errors(), "") << name;
  }
}

}  // namespace
