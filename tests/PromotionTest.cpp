#include <gtest/gtest.h>

#include "live/CrossPromoGameListItemController.h"
#include "live/CrossPromoManager.h"
#include "live/CrossPromoUIController.h"
#include "platform/base/Files.h"
#include "platform/base/Preferences.h"
#include "platform/device/Device.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/objects/App.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "platform/touch/ScrollView.h"
#include "standins/BakedPicture.h"
#include "standins/ServerStandIn.h"
#include "support/PlayerFixture.h"
#include "tutorial/TutorialManager.h"

// Other games of ours: the picture that is shown once, and the list behind the heart.
namespace {

using Trouble = ServerStandIn::Trouble;

struct Shelf {  // there before the managers
  ServerStandIn server;
};

// Bases are built from left to right, so the server in Shelf stands before PlayerFixture begins,
// and the manager is looked up after both. Keep this order.
struct PromotionTest : testing::Test, Shelf, PlayerFixture {
  const Ref<CrossPromoManager> promotion = FindComponent<CrossPromoManager>();
  const std::string picture = "https://pictures.test/a.jpg";

  PromotionTest() {
    // The start and end times in the cases below are measured against this noon.
    DateTime::SetTestTime(DateTime::Of(2026, 6, 1, 12));
    Preferences::Plain().DeleteAll();
    server.files[picture] = BakedPicture("Taverns/Outside");
    Loop::Play(3);  // its first look
  }

  // What is passed must be empty or begin with a comma. It goes behind the usual keys, so a second
  // "version" or "enabled" stands later in the text, and the cases count on the later one winning.
  // The usual target is left out when the caller brings targets of its own.
  void Configure(const std::string& more) {
    const std::string usual = R"(,"targets":{"android":{"imageUrl":")" + picture + "\"}}";
    server.promotion = R"({"enabled":true,"version":3)" + more +
                       (more.find("targets") == std::string::npos ? usual : "") + "}";
  }
  Ref<SceneObject> Look() {
    Start(promotion, promotion->FetchAndMaybeShow());
    Loop::Play(1);
    return FindByName("PromoImage");
  }
};

TEST_F(PromotionTest, APictureIsShownOnceAVersion) {
  Configure("");
  // With the tag unchanged, the second Look gets "not modified"; with tag b the configuration
  // comes again, but version 3 has been shown already.
  server.promotionTag = "\"a\"";
  const Ref<SceneObject> shown = Look();
  ASSERT_TRUE(shown);
  EXPECT_TRUE(Files::Exists("crosspromo_cache/crosspromo_v3.jpg"));
  EXPECT_EQ(Preferences::Plain().GetInt("crosspromo_last_shown_version"), 0) << "not before it is closed";
  // A tap 20 off the middle of the screen, in both directions, must leave the picture open.
  const Vector2 besideIt = Screen::Size() / 2 - Vector2(20, 20);
  Input::Press(besideIt);
  Input::Release(besideIt);
  Loop::Play(0.1f);
  EXPECT_TRUE(shown);
  Press(shown->FindChild("InvisibleClose"));
  Loop::Play(0.1f);
  EXPECT_FALSE(shown);
  EXPECT_EQ(Preferences::Plain().GetInt("crosspromo_last_shown_version"), 3);
  EXPECT_FALSE(Look()) << "not modified";
  server.promotionTag = "\"b\"";
  EXPECT_FALSE(Look()) << "the same version";
  // Three looks, but the picture itself was fetched by the first alone.
  EXPECT_EQ(server.CountAsked("a.jpg"), 1);
}

TEST_F(PromotionTest, TheBackKeyClosesThePictureAndNotTheGame) {
  Scenes::Load("MainScene");
  Loop::Play(1.5f);
  Configure("");
  // The second pass has a tutorial bubble open under the picture: back must take away the picture
  // and leave the bubble.
  for (const bool isOverHint : {false, true}) {
    // Forgets that version 3 was shown, or the second pass would have no picture to close.
    Preferences::Plain().DeleteAll();
    if (isOverHint) TutorialManager::Instance->DisplayGoldMissingTutorial(5);
    const Ref<SceneObject> shown = Look();
    ASSERT_TRUE(shown);
    Input::PressBack();
    Loop::Play(0.1f);
    EXPECT_FALSE(shown) << isOverHint;
    EXPECT_EQ(bool(TutorialManager::Instance->currentTutorialBubble), isOverHint);
    EXPECT_FALSE(App::IsQuitting());
  }
}

TEST_F(PromotionTest, WhatIsNotMeantForThisPlayerIsNotShown) {
  // It is noon on June 1st. 13:00+02:00 is 11:00 UTC, so that promotion has begun, while 12:30 is
  // still ahead. An end that can't be read doesn't hide the picture. An android target with a
  // click address but no picture doesn't fall back to the default target; an empty one does.
  const struct {
    const char* more;
    bool isShown;
  } cases[] = {
      {R"(,"version":0)", false},
      {R"(,"enabled":false)", false},
      {R"(,"startUtc":"2026-06-01T13:00:00+02:00","endUtc":"2026-06-02")", true},
      {R"(,"startUtc":"2026-06-01T12:30:00")", false},
      {R"(,"endUtc":"2026-06-01T11:00:00Z")", false},
      {R"(,"endUtc":"some day")", true},
      {R"(,"minAppVersion":"1.0")", true},
      {R"(,"minAppVersion":"99.0.1")", false},
      {R"(,"targets":{"ios":{"imageUrl":"https://pictures.test/a.jpg"}})", false},
      {R"(,"targets":{"android":{"imageUrl":"https://pictures.test/gone.png"}})", false},
      {R"(,"targets":{"android":{"clickUrl":"https://a.test"},"defaultTarget":{"imageUrl":
                  "https://pictures.test/a.jpg"}})",
       false},
      {R"(,"targets":{"android":{},"defaultTarget":{"imageUrl":"https://pictures.test/a.jpg"}})", true}};
  for (const auto& [more, isShown] : cases) {
    Configure(more);
    const Ref<SceneObject> shown = Look();
    EXPECT_EQ(bool(shown), isShown) << more;
    // Pressed away, or the next case's Look would find this picture by its name.
    if (shown) Press(shown);
    Loop::Play(0.1f);
    Preferences::Plain().DeleteAll();
  }
  // Nor is the last one shown again when the server has troubles.
  for (const Trouble trouble :
       {Trouble::Empty, Trouble::Rubbish, Trouble::ErrorPage, Trouble::NoConnection}) {
    // The last case was one that is shown, and the preferences are empty again, so only the
    // trouble keeps the picture away.
    server.SetTrouble(trouble);
    EXPECT_FALSE(Look());
  }
  // Parts are compared as numbers: 9 is less than 10, though as text "1.9.5" would come after
  // "1.10". The "-beta" doesn't get in the way.
  EXPECT_TRUE(CrossPromoManager::IsAppVersionAtLeast("2.0-beta", "1.10"));
  EXPECT_FALSE(CrossPromoManager::IsAppVersionAtLeast("1.9.5", "1.10"));
}

TEST_F(PromotionTest, AnAddressCantNameAnyFile) {
  // The query doesn't count towards the ending, and an ending that is absent, has slashes in it or
  // is as odd as "abcdef" becomes png. The rest of the name comes from the version, here 3.
  for (const auto& [address, ending] :
       {std::pair("https://a.test/x.jpg?y=.exe", "jpg"), std::pair("https://a.test/x", "png"),
        std::pair("https://a.test/x./../../save", "png"), std::pair("https://a.test/x.abcdef", "png")})
    EXPECT_EQ(CrossPromoManager::GetCachedImagePath(3, address),
              std::string("crosspromo_cache/crosspromo_v3.") + ending);
}

TEST_F(PromotionTest, TheListShowsWhatTheServerHas) {
  Scenes::Load("MainScene");
  Loop::Play(1.5f);
  const Ref<Button> play = FindByName("play")->Get<Button>();
  server.FillShelf();
  // Icons come late, so the rows can be seen first without them: alpha 0 after 1.1 seconds, 1
  // after five more.
  server.SetTrouble(Trouble::Late, "pictures.test");
  const auto open = [&] {
    const Ref<CrossPromoUIController> panel = Create<CrossPromoUIController>("CrossPromoUI");
    panel->Display();
    Loop::Play(1.1f);
    return panel;
  };
  Ref<CrossPromoUIController> panel = open();
  EXPECT_FALSE(play->IsInteractable());
  const auto rows = panel->object->GetAllBelow<CrossPromoGameListItemController>();
  ASSERT_EQ(rows.Count(), 3);
  EXPECT_EQ(rows[0]->gameNameText->GetText(), "Barrel Roll");
  EXPECT_EQ(rows[0]->gameIcon->GetColor().a, 0);
  Loop::Play(5);
  EXPECT_EQ(rows[0]->gameIcon->GetColor().a, 1);
  Press(panel->closeButton->object);
  Loop::Play(0.6f);
  EXPECT_FALSE(panel);
  EXPECT_TRUE(play->IsInteractable());

  // Closing twice must do no harm, and the six seconds let the late icons arrive when their rows
  // are gone. Errors at the end would tell.
  panel = open();  // and gone before the icons are there
  panel->Close();
  panel->Close();
  Loop::Play(6);
  for (const Trouble trouble :
       {Trouble::Empty, Trouble::Rubbish, Trouble::ErrorPage, Trouble::NoConnection}) {
    server.SetTrouble(trouble);
    panel = open();
    EXPECT_EQ(panel->scrollUI->content->ChildCount(), 0);
    panel->Close();
    Loop::Play(1);
  }
  EXPECT_EQ(Errors(), "");
}

TEST_F(PromotionTest, ALongListTakesFewConnections) {
  Scenes::Load("MainScene");
  Loop::Play(1.5f);
  server.SetTrouble(Trouble::Late, "pictures.test");
  for (int i = 0; i < 2000; ++i)
    server.games +=
        (i ? "," : "") + (R"({"gameIconURL":"https://pictures.test/)" + std::to_string(i) + "\"}");
  server.games = R"({"crossPromoGameData":[)" + server.games + "]}";
  for (int opened = 1; opened <= 2; ++opened) {
    const Ref<CrossPromoUIController> panel = Create<CrossPromoUIController>("CrossPromoUI");
    panel->Display();
    Loop::Play(1.1f);
    // Of 2000 games the list makes 100 rows.
    EXPECT_EQ(panel->scrollUI->content->ChildCount(), 100);
    // The count runs on over both openings. Four icons are asked for at first and four more within
    // the next five seconds: 4, then 8, and at the second opening 12, then 16. If closing didn't
    // stop the rest, the second opening would start from more than 8.
    EXPECT_EQ(server.CountAsked("pictures.test"), 8 * opened - 4);
    Loop::Play(5);
    EXPECT_EQ(server.CountAsked("pictures.test"), 8 * opened);
    panel->Close();
    Loop::Play(1);
  }
}

}  // namespace
