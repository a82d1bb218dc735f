/*
 * Registers samples, each with a name, the place where it starts and a function that brings up one
 * menu or message of the app. They are constants of the file, so they are made at program start,
 * while their functions run later. Plain menus go through Open; those that need prepared records
 * or further calls do these steps themselves.
 */
#include "app/Alert.h"
#include "app/UIUtility.h"
#include "debug/Sample.h"
#include "mainmenu/settings/LanguageMenuController.h"
#include "mainmenu/settings/PrivacyConsentMenuController.h"
#include "mainmenu/settings/SettingsMenuController.h"
#include "platform/scenes/Template.h"
#include "platform/text/Localization.h"
#include "playerdata/Player.h"
#include "reveals/NotificationManager.h"
#include "table/daily/UsernameMenuController.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/VersionMenuController.h"

namespace {

// The arguments are template values, fixed when compiling: with `setup` given, this calls
// Display(setup), and with none, Display().
template <class M, auto... arguments>
void Open(const char* menu) {
  Create<M>(menu)->Display(arguments...);
}

const Sample settings("SettingsMenu", "MainScene", [] { Open<SettingsMenuController>("SettingsMenu"); });
const Sample language("LanguageMenu", "MainScene", [] { Open<LanguageMenuController>("LanguageMenu"); });
const Sample name("UsernameMenu", "MainScene", [] {
  Open<UsernameMenuController, UsernameMenuController::UserNameMenuType::setup>("UsernameMenu");
});
const Sample nameGiven("UsernameMenu.given", "MainScene", [] {  // he has typed none
  // Set before the menu is made, so that the name is in the records when Display and Confirm run.
  Records().userID = "1003";
  const auto menu = Create<UsernameMenuController>("UsernameMenu");
  menu->Display(UsernameMenuController::UserNameMenuType::change);
  menu->Confirm();
});
const Sample version("VersionMenu", "MainScene", [] { Open<VersionMenuController>("VersionMenu"); });
const Sample privacy("PrivacyConsentMenu", "MainScene",
                     [] { Open<PrivacyConsentMenuController>("PrivacyConsentMenu"); });
const Sample payment("CurrencySelectionMenu", "MainScene", [] {
  using enum CurrencySelectionData::CurrencySelectionType;
  // Both ways to pay are offered together, so that one sample shows the two kinds side by side.
  Create<CurrencySelectionMenuController>("CurrencySelectionMenu")->Display({{ads, 1}, {currency, 50}});
});
// What is answered is ignored here; the sample is over once the question stands on the screen.
const Sample alert("Alert", "MainScene", [] {
  Alert::Show(Localization::Get("button.cloudsave"), Localization::Get("cloud.load.android"),
              {Localization::Get("button.yes"), Localization::Get("button.no")});
});
const Sample alertToRead("Alert.toRead", "MainScene", [] {
  UIUtility::DisplayNativeMessage(Localization::Get("ads.error.headline"),
                                  Localization::Get("ads.error.notloaded"));
});

using enum NotificationManager::NotificationType;
const Sample banner("NotificationMenu", "MainScene",
                    [] { NotificationManager::Instance->DisplayNotification(advancedMastered); });
// Starts in a run instead of the main menu, unlike the banner above.
const Sample achievement("AchievementNotificationMenu", RunStart{}, [] {
  NotificationManager::Instance->DisplayAchievementNotification(
      AchievementData::AchievementName::achievement10, achievementCompleted);
});

}  // namespace
