#include <gtest/gtest.h>

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/TextInput.h"
#include "standins/ServerStandIn.h"
#include "support/RunFixture.h"
#include "table/run/DebugWrapper.h"
#include "table/run/GameController.h"
#include "table/screens/DebugMenuController.h"

namespace {

struct ReportTest : testing::Test, ServerStandIn, RunFixture {
  Ref<DebugMenuController> Open() {
    // Play is off before the menu opens, so finding canPlay true afterwards proves that it was
    // turned back on.
    GameController::Instance->canPlay = false;
    const Ref<DebugMenuController> menu = Create<DebugMenuController>("DebugMenu");
    menu->Display();
    Wait(2);
    return menu;
  }
};

TEST_F(ReportTest, GoesToTheServerOrStaysInTheForm) {
  Begin();
  Open()->sendButton->Click();  // nothing to say
  Wait(3);
  EXPECT_EQ(CountAsked("BugReporter"), 0);
  EXPECT_TRUE(GameController::Instance->canPlay);

  const Ref<DebugMenuController> menu = Open();
  menu->input->SetValue("The frog ate my sword");
  SetTrouble(Trouble::ErrorStatus, "BugReporter");
  menu->sendButton->Click();
  Wait(3);
  ASSERT_TRUE(menu);
  EXPECT_EQ(menu->input->Value(), "The frog ate my sword");
  EXPECT_EQ(menu->descText->GetText(), Localization::Get("debugmenu.notsent"));
  SetTrouble(Trouble::None, "BugReporter");
  menu->sendButton->Click();
  // The second click comes while the first report may still be under way; exactly one may arrive.
  menu->sendButton->Click();
  Wait(3);
  EXPECT_FALSE(menu);
  ASSERT_EQ(reports.Count(), 1);
  EXPECT_TRUE(reports[0].starts_with("Version: 145 Beta: False"));
  for (const char* part :
       {"The frog ate my sword", "No email provided...", "Interaction Mode: drag", "laneData"})
    EXPECT_NE(reports[0].find(part), std::string::npos) << part;
}

TEST(DebugWrapperTest, KeepsTheLastLines) {
  for (int i = 0; i <= 300; ++i) DebugWrapper::Log("line " + std::to_string(i));
  EXPECT_EQ(DebugWrapper::GetLastLogs().Count(), 300);
  EXPECT_EQ(DebugWrapper::GetLastLogs().First(), "line 1");
}

}  // namespace
