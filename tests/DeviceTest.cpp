/*
 * Feeds a table of addresses to Device::OpenAddress and judges by the logged error count which are
 * accepted: a refusal must add an error, an accepted address none.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/device/Device.h"

TEST(Device, OpensOnlyTheWebAndTheStores) {
  const std::pair<const char*, bool> cases[] = {
      {"https://brindlemoor.example/news?a=1", true},
      {"market://details?id=game", true},
      {"itms-apps://itunes.apple.com/app/id1", true},
      {"http://brindlemoor.example", false},
      {"file:///etc/passwd", false},
      {"intent://scan#Intent;end", false},
      {"javascript:alert(1)", false},
      {"https://a b", false},
      {"xhttps://a", false},
      {"", false},
  };
  LogOutput::SetEnabled(false);
  for (const auto& [address, isOpened] : cases) {
    // Errors add up over the loop, so each address is judged by its own change.
    const int errors = LogOutput::ErrorCount();
    Device::OpenAddress(address);  // nobody sees a window here: it only says what it refuses
    EXPECT_EQ(LogOutput::ErrorCount() == errors, isOpened) << address;
  }
  LogOutput::SetEnabled(true);
}
