/*
 * Drives the settings, language, name, currency and version menus as a player would. Each test
 * opens a menu by its name, presses buttons or calls slider handlers, and lets simulated time pass
 * through Loop. It then compares the preferences, the player's records and the menu's own state
 * with what is expected. Preferences and records outlive a menu, so several tests open a second
 * one to see what was kept.
 */
#include <gtest/gtest.h>

#include "app/AndroidBackButtonController.h"
#include "app/PlayerSettings.h"
#include "mainmenu/settings/LanguageMenuController.h"
#include "mainmenu/settings/SettingsMenuController.h"
#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/App.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/sound/Sound.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/Slider.h"
#include "platform/touch/TextInput.h"
#include "playerdata/Player.h"
#include "standins/ServerStandIn.h"
#include "support/RunFixture.h"
#include "table/daily/UsernameMenuController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/VersionMenuController.h"

namespace {

using CurrencyType = CurrencySelectionData::CurrencySelectionType;
using NameMenuType = UsernameMenuController::UserNameMenuType;

struct SettingsMenusTest : testing::Test, RunFixture {
  Preferences& preferences = Preferences::Game();
  SettingsMenusTest() {
    // Preferences are shared by the whole process. They are emptied before Apply, or the settings
    // of an earlier test would be put into force here.
    preferences.DeleteAll();
    PlayerSettings::Apply();
    Scenes::Load("MainScene");
    Loop::Play(1.5f);
  }
  // The body runs before the RunFixture part is destroyed, so Errors() can still be asked. Only
  // EXPECT fits here: ASSERT returns from the function, which a destructor doesn't allow.
  ~SettingsMenusTest() override { EXPECT_EQ(Errors(), ""); }
  // M is named by the caller, while A is deduced and handed on to Display. The 1.3 seconds let the
  // menu come in: a press that is too early may be ignored, as TheFirstAnswerIsWhatIsPaid shows.
  template <class M, class... A>
  static Ref<M> Open(const char* name, A... arguments) {
    const Ref<M> menu = Create<M>(name);
    menu->Display(arguments...);
    Loop::Play(1.3f);
    return menu;
  }
  // One frame follows each press, so two calls in a row are two presses a frame apart, not one.
  static void PressBack() {
    Input::PressBack();
    Loop::Tick(1 / 60.0f);
  }
};

TEST_F(SettingsMenusTest, VolumesAreHeardAtOnceAndKeptInHundredths) {
  const Ref<SettingsMenuController> menu = Open<SettingsMenuController>("SettingsMenu");
  // 0.456 rules out cutting off, which would give 0.45. 0.125 lies exactly halfway and rules out
  // rounding halves up, which would give 0.13.
  for (const auto& [moved, kept] : {std::pair(0.456f, 0.46f), std::pair(0.125f, 0.12f),
                                    std::pair(0.145f, 0.14f), std::pair(0.0f, 0.0f)}) {
    menu->OnSoundSliderScrolled(moved);
    // Music gets the opposite value, so a mix-up of the two sliders shows.
    menu->OnMusicSliderScrolled(1 - moved);
    EXPECT_FLOAT_EQ(preferences.GetFloat("soundVolume"), kept);
    EXPECT_FLOAT_EQ(Sound::BusVolume("bus:/Master/Sound"), kept);
    EXPECT_FLOAT_EQ(Sound::BusVolume("bus:/Master/Music"), preferences.GetFloat("musicVolume"));
  }
  menu->Close();
  Loop::Play(1);
  // The last pass moved music to 1 - 0 = 1, and a newly made menu has to show that.
  EXPECT_FLOAT_EQ(Open<SettingsMenuController>("SettingsMenu")->musicSlider->Value(), 1);
}

TEST_F(SettingsMenusTest, SwitchesActAtOnce) {
  const Ref<SettingsMenuController> menu = Open<SettingsMenuController>("SettingsMenu");
  Press(menu->energySaveButton->object);
  EXPECT_EQ(Screen::FrameRate(), 30);
  EXPECT_EQ(menu->energySaveButtonText->GetText(), Localization::Get("button.energysaveon"));
  Press(menu->energySaveButton->object);
  EXPECT_EQ(Screen::FrameRate(), 60);
  Press(menu->hapticsButton->object);
  EXPECT_FALSE(Device::AreHapticsEnabled());
  // The default handed in is true, so this passes only if false was really written.
  EXPECT_FALSE(preferences.GetBool("hapticsEnabled", true));
  Press(menu->tutorialButton->object);
  Loop::Play(1);
  EXPECT_EQ(Scenes::Current(), "MapScene");
}

TEST_F(SettingsMenusTest, TheBackKeyClosesOneMenuAtATime) {
  const Ref<SettingsMenuController> settings = Open<SettingsMenuController>("SettingsMenu");
  Press(settings->languageButton->object);
  Loop::Play(0.2f);  // it is still coming in
  const Ref<LanguageMenuController> language = FindByName("LanguageMenu")->Get<LanguageMenuController>();
  PressBack();
  // The second press comes while the language menu is already leaving. It must not reach the
  // settings menu beneath.
  PressBack();
  EXPECT_FALSE(language->Answers());
  EXPECT_TRUE(settings->Answers());
  float lowest = 0;
  // y holds the height of the frame before, so lowest becomes the deepest drop within one frame.
  // The loop ends when the menu is destroyed and its Ref turns false, which is tested after each
  // tick and before the object is touched again.
  for (float y = language->object->LocalPosition().y; language; Loop::Tick(1 / 60.0f)) {
    lowest = std::min(lowest, language->object->LocalPosition().y - y);
    y = language->object->LocalPosition().y;
  }
  EXPECT_GT(lowest, -200);  // it dips, but never jumps back
  PressBack();
  EXPECT_FALSE(settings->Answers());
  PressBack();  // it is still to be seen
  EXPECT_FALSE(App::IsQuitting());
}

TEST_F(SettingsMenusTest, AChosenLanguageBuildsTheMainSceneAnew) {
  const Ref<LanguageMenuController> menu = Open<LanguageMenuController>("LanguageMenu");
  menu->OnLanguageSliderScrolled(4);
  Press(menu->confirmButton->object);
  EXPECT_EQ(preferences.GetString("language"), "Russian");
  Loop::Play(1);
  // The old menu went with the scene, so what follows can only come from what was saved.
  EXPECT_FALSE(menu);
  EXPECT_EQ(Localization::Language(), "Russian");
  const Ref<LanguageMenuController> next = Open<LanguageMenuController>("LanguageMenu");
  EXPECT_EQ(next->selectedLanguage, "Russian");
  EXPECT_EQ(next->languageSlider->Value(), 4);
}

TEST_F(SettingsMenusTest, ANameHasPlainLettersAndDigits) {
  GeneralSaveData& player = Records();
  player.userID = "77";
  // The space and the exclamation mark are dropped. Where nothing is left, the name is made from
  // the user ID, here 77. Only "7up" comes through unchanged and is accepted at the first press.
  for (const auto& [typed, kept] : {std::pair("Ann Lee!", "AnnLee"), std::pair("Öäü", "Player_77"),
                                    std::pair("", "Player_77"), std::pair("7up", "7up")}) {
    const Ref<UsernameMenuController> menu =
        Open<UsernameMenuController>("UsernameMenu", NameMenuType::change);
    // The field starts with the current name, from the second pass on the one kept by the pass
    // before.
    EXPECT_EQ(menu->textInput->Value(), player.userName);
    menu->textInput->SetValue(typed);
    Press(menu->okButton->object);
    EXPECT_EQ(player.userName, kept);
    if (player.userName != typed) {  // he is told, and can still choose
      EXPECT_FALSE(menu->isDone);
      EXPECT_NE(menu->descText->GetText().find(kept), std::string::npos);
      Press(menu->okButton->object);
      EXPECT_FALSE(menu->isDone);  // he hasn't read it yet
      Loop::Play(1);
      Press(menu->okButton->object);
      EXPECT_EQ(player.userName, kept);
    }
    EXPECT_TRUE(menu->isDone);
    Loop::Play(1);
  }
}

// Old saves have longer names than the field has room for.
TEST_F(SettingsMenusTest, ANameThatIsNotTouchedStays) {
  GeneralSaveData& player = Records();
  player.userID = "77";
  player.userName = "Ann of the Green Hills";
  // OK is pressed without typing. The name's 22 characters include spaces, which a typed name
  // would lose.
  Press(Open<UsernameMenuController>("UsernameMenu", NameMenuType::change)->okButton->object);
  EXPECT_EQ(player.userName, "Ann of the Green Hills");
}

// Whoever closes the menu while the server is asked has neither id nor name, and is asked again.
TEST_F(SettingsMenusTest, AnIdComesWithItsName) {
  ServerStandIn server;
  GeneralSaveData& player = Records();
  server.SetTrouble(ServerStandIn::Trouble::Late, "getID");
  for (const auto& [closesAfter, id, name] :
       {std::tuple(0.2f, "", ""), std::tuple(4.6f, "", ""), std::tuple(6.0f, "1003", "Ann")}) {
    const Ref<UsernameMenuController> menu =
        Open<UsernameMenuController>("UsernameMenu", NameMenuType::setup);
    menu->textInput->SetValue("Ann");
    Press(menu->okButton->object);
    Loop::Play(closesAfter);
    if (menu) menu->Close();
    // Long enough for the late answer to arrive after the menu was closed. It must not leave an ID
    // or a name behind then.
    Loop::Play(6);
    EXPECT_FALSE(menu);
    EXPECT_EQ(player.userID, id) << closesAfter;
    EXPECT_EQ(player.userName, name);
  }
}

// He is told, and can try again.
TEST_F(SettingsMenusTest, AFirstNameMayFindNoServer) {
  ServerStandIn server;
  const GeneralSaveData& player = Records();
  const Ref<UsernameMenuController> menu = Open<UsernameMenuController>("UsernameMenu", NameMenuType::setup);
  menu->textInput->SetValue("Ann");
  // The name is typed once, before the loop, so the second round also shows that a failure doesn't
  // lose it.
  for (const auto trouble : {ServerStandIn::Trouble::ErrorStatus, ServerStandIn::Trouble::None}) {
    server.SetTrouble(trouble, "getID");
    EXPECT_FALSE(menu->isDone);
    Press(menu->okButton->object);
    Loop::Play(0.5f);
    // This holds in the second round too: the message still stands when the name has been
    // accepted.
    EXPECT_EQ(menu->descText->GetText(), Localization::Get("daily.unknown"));
  }
  EXPECT_TRUE(menu->isDone);
  EXPECT_EQ(player.userName, "Ann");
}

TEST_F(SettingsMenusTest, TheFirstAnswerIsWhatIsPaid) {
  const List<CurrencySelectionData> options{{CurrencyType::ads, 1}, {CurrencyType::currency, 50}};
  Ref<CurrencySelectionMenuController> menu =
      Create<CurrencySelectionMenuController>("CurrencySelectionMenu");
  // Open isn't used here, since its 1.3 seconds would skip the time in which presses don't count
  // yet. The press after 0.7 seconds is ignored, the one after 1.1 counts.
  menu->Display(options);
  EXPECT_TRUE(menu->selectionButtonTexts[1]->GetText().ends_with(">50</color>"));
  Loop::Play(0.7f);
  Press(menu->selectionButtons[0]->object);  // it only passes under an impatient finger
  Loop::Play(0.4f);
  EXPECT_FALSE(menu->isDone);
  Press(menu->selectionButtons[1]->object);
  EXPECT_TRUE(menu->isDone);
  Press(menu->selectionButtons[0]->object);
  // On an unanswered menu this key means canceled, as the second half shows. Here the answer has
  // been given and must stay.
  PressBack();
  EXPECT_EQ(menu->selectedType, CurrencyType::currency);
  Loop::Play(1.2f);
  EXPECT_FALSE(menu);

  menu = Open<CurrencySelectionMenuController>("CurrencySelectionMenu", options);
  PressBack();
  EXPECT_TRUE(menu->isDone);
  EXPECT_EQ(menu->selectedType, CurrencyType::canceled);
}

TEST_F(SettingsMenusTest, ARunGoesOnAfterTheNewsOfAVersion) {
  Begin();
  // Set by hand, so that the true at the end can only come from closing the menu.
  Game().canPlay = false;
  const Ref<VersionMenuController> menu = Open<VersionMenuController>("VersionMenu");
  EXPECT_FALSE(Game().canPlay);
  PressBack();
  EXPECT_TRUE(Game().canPlay);
}

}  // namespace
