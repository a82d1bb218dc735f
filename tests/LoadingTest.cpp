#include <gtest/gtest.h>

#include "app/AtlasManager.h"
#include "app/FallbackFontManager.h"
#include "app/LoadManager.h"
#include "app/WaitOverlay.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/Scenes.h"
#include "platform/text/Text.h"
#include "support/RunFixture.h"

namespace {

struct LoadingTest : testing::Test, RunFixture {
  LoadManager& loader = *LoadManager::Instance;
  bool IsCovered() const { return loader.loadOverlay->object->IsActive(); }
  float Darkness() const { return IsCovered() ? loader.loadOverlay->GetColor().a : 0; }
  void Load(const char* scene) { loader.LoadScene(scene, 350); }
  void Hide() { Start(&loader, loader.CoHideLoadOverlay(350, true)); }
};

TEST_F(LoadingTest, TheOverlayCoversEveryScreen) {
  const WaitOverlay overlay;
  for (const Vector2 pixels : {Vector2{1080, 1920}, Vector2{1080, 2340}, Vector2{1536, 2048}}) {
    Screen::Resize(pixels);
    Loop::Play(0.1f);
    const Vector2 corner = Screen::FromWorld(loader.loadOverlay->object->Corners()[2]),
                  half = Screen::Size() / 2;
    EXPECT_GT(corner.x, half.x - 1) << pixels.x << "x" << pixels.y;
    EXPECT_GT(corner.y, half.y - 1);
    EXPECT_LT(corner.x + corner.y, 2 * (half.x + half.y));
  }
}

TEST_F(LoadingTest, ASceneChangesBehindTheOverlay) {
  Load("MapScene");
  Load("GameScene");  // in the same moment: dropped
  EXPECT_FALSE(loader.canLoad);
  Loop::Play(0.28f);
  EXPECT_GT(Darkness(), 0.9f);
  EXPECT_NE(Scenes::Current(), "MapScene");
  Loop::Play(0.1f);
  EXPECT_TRUE(loader.canLoad);
  EXPECT_EQ(loader.GetCurrentScene(), "MapScene");
  EXPECT_EQ(AtlasManager::Instance->currentLoadedAtlases, List<Atlas>{Atlas("MapAtlas")});
  Loop::Play(0.4f);
  EXPECT_FALSE(IsCovered());

  Load("MainScene");
  Loop::Play(1);
  EXPECT_TRUE(AtlasManager::Instance->currentLoadedAtlases.IsEmpty());
}

// Whatever fades out when a scene change begins, and whoever hides the overlay meanwhile, it stays until the
// scene is there.
TEST_F(LoadingTest, NothingUncoversASceneThatIsLeftOrNotReady) {
  Load("MainScene");
  Loop::Play(0.45f);
  EXPECT_GT(Darkness(), 0);  // fading out
  Load("GameScene");
  Loop::Play(0.28f);
  EXPECT_GT(Darkness(), 0.9f);
  Hide();  // by what waited in the old scene
  Loop::Tick(0.01f);
  EXPECT_GT(Darkness(), 0.9f);

  Scenes::Load("GameScene");
  Loop::Play(0.1f);
  { const WaitOverlay overlay; }
  Loop::Tick(0.01f);
  EXPECT_EQ(Darkness(), 1);  // until the run has laid its cards
}

TEST_F(LoadingTest, WaitingIsHalfDarkAsLongAsSomebodyWaits) {
  Scenes::Load("MainScene");
  Loop::Play(1);
  {
    const WaitOverlay first;
    {
      const WaitOverlay second;
      Loop::Play(0.4f);
    }
    Loop::Play(0.4f);
    EXPECT_FLOAT_EQ(Darkness(), 0.5f);
  }
  Loop::Play(0.1f);
  {
    const WaitOverlay again;  // while the last one fades out
    Loop::Play(0.5f);
    EXPECT_FLOAT_EQ(Darkness(), 0.5f);
  }
  EXPECT_LE(loader.loadIcon->Alpha(), 0.5f);  // the coin doesn't flash up as it goes
  Loop::Play(0.4f);
  EXPECT_FALSE(IsCovered());
}

// A text whose letters come from two fonts is set in the one that has them all.
TEST_F(LoadingTest, ATextKeepsOneFace) {
  FallbackFontManager& fonts = *FallbackFontManager::Instance;
  fonts.SetEnabled(false);
  fonts.fallbackOverrides = {"title", "asian"};
  fonts.SetEnabled(true);
  const auto familyOf = [](const char* shown) {
    const Ref<Text> text = SceneObject::New("text")->Add<Text>();
    text->SetFontFamily("heavy");
    text->SetText(shown);
    Loop::Tick(0.1f);
    return text->FontFamily();
  };
  EXPECT_EQ(familyOf("Play"), "heavy");
  EXPECT_EQ(familyOf("遊ぶ"), "asian");
}

}  // namespace
