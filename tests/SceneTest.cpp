/*
 * Checks the order in which a scene change tears down and builds objects, and what a pool does
 * with objects taken from it. Small components append a word to one shared string from their
 * lifecycle hooks, and the tests compare that string with the expected sequence. The fixture
 * starts a loop without a screen and registers scene and template files from memory. A load is
 * only requested by the call and carried out in the next tick, so a test has to tick before it
 * looks.
 */
#include <gtest/gtest.h>

#include "platform/device/Loop.h"
#include "platform/motion/Tween.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/Pool.h"
#include "platform/scenes/Scenes.h"
#include "platform/scenes/Template.h"

static std::string heard;
// Taking the text also empties it, so each expectation covers only what happened since the last
// call. A bare call throws away the words of the setup.
static std::string Heard() { return std::exchange(heard, ""); }

// Lives as long as its scene, and publishes itself.
class Host : public Component {
 public:
  static inline Ref<Host> Instance;
  FIELDS(Host)

 protected:
  void OnCreated() override {
    // If a new host came before the old one had cleared Instance in OnDestroyed, TWO HOSTS would
    // show up in the compared string.
    heard += Instance ? "TWO HOSTS " : "host ";
    Instance = this;
  }
  void OnStarted() override { heard += "started "; }
  void OnDisabled() override { heard += "off "; }
  void OnDestroyed() override {
    heard += "gone ";
    Instance = nullptr;
  }
};
DESCRIBE(Host)

class Keeper : public Manager<Keeper> {  // lives on
 public:
  FIELDS(Keeper)
  Co CoChange(std::string scene) {
    co_await Scenes::Load(scene);
    heard += "waited ";
  }

 protected:
  void OnInstanceCreated() override { heard += "keeper "; }
  void OnInstanceDestroyed() override { heard += "KEEPER GONE "; }
  void OnEnabled() override {
    if (Instance.Get() != this) heard += "SECOND KEEPER ";
  }
};
DESCRIBE(Keeper)

class Coin : public Component {
 public:
  FIELDS(Coin)
  FIELD(int, value) = 1;

 protected:
  void OnCreated() override { heard += "made "; }
  void OnEnabled() override { heard += "on "; }
  void OnTaken() override { heard += "taken "; }
};
DESCRIBE(Coin)

namespace {

struct SceneTest : testing::Test {
  SceneTest() {
    Loop::StartWithoutScreen();
    Content::AddFile("scenes/Day.xml",
                     "<scene><object name='host'><Host/></object>"
                     "<object name='keeper'><Keeper/></object></scene>");
    Content::AddFile("scenes/Night.xml",
                     "<scene><object name='moon'/><object name='host'><Host/></object></scene>");
    Content::AddFile("templates/Coin.xml", "<templates><object name='Coin'><Coin/></object></templates>");
    heard.clear();
  }
  ~SceneTest() override {
    Loop::End();
    Content::Forget();
  }
  static void Load(const char* scene) {
    Scenes::Load(scene);
    Loop::Tick(0.1f);
  }
};

TEST_F(SceneTest, TheOldSceneGoesBeforeTheNewOneComes) {
  Load("Day");
  EXPECT_EQ(Heard(), "host keeper started ");
  const Ref<SceneObject> old = FindByName("host");

  Start(Keeper::Instance, Keeper::Instance->CoChange("Night"));
  EXPECT_TRUE(old);  // nothing happens inside the call
  Loop::Tick(0.1f);
  EXPECT_EQ(Heard(), "off gone host started waited ");
  // The new scene has a host too, but the reference follows the object and not its name.
  EXPECT_FALSE(old);
  EXPECT_EQ(Scenes::Current(), "Night");
  EXPECT_TRUE(Host::Instance && FindByName("moon") && FindByName("keeper"));

  Load("Day");  // brings a second keeper, which goes at once
  // The duplicate keeper may run neither its instance hooks nor OnEnabled, or one of their words
  // would stand here.
  EXPECT_EQ(Heard(), "off gone host started ");
  EXPECT_EQ(FindAllByTag("").CountOf([](const Ref<SceneObject>& o) { return o->name == "keeper"; }), 1);
}

TEST_F(SceneTest, TheNoticeComesBetweenCreatedAndStarted) {
  Load("Day");
  Heard();
  Scenes::onLoaded.Join(Keeper::Instance, [](std::string scene) { heard += "notice:" + scene + " "; });
  Load("Night");
  EXPECT_EQ(Heard(), "off gone host notice:Night started ");
}

TEST_F(SceneTest, AnUnknownSceneLeavesTheOldOne) {
  Load("Day");
  Heard();
  // No file was added for Dawn. The waiting coroutine must still resume, and the host logs neither
  // off nor gone.
  Start(Keeper::Instance, Keeper::Instance->CoChange("Dawn"));
  Loop::Tick(0.1f);
  EXPECT_EQ(Heard(), "waited ");
  EXPECT_EQ(Scenes::Current(), "Day");
}

TEST_F(SceneTest, WhatIsGivenBackToAPoolIsGone) {
  Load("Night");
  Heard();
  Pool& pool = Pool::Named("Coins");
  const Ref<SceneObject> hand = SceneObject::New("hand");

  const Ref<Coin> coin = pool.Take<Coin>("Coin", hand);
  EXPECT_EQ(Heard(), "made on taken ");
  EXPECT_EQ(coin->object->Parent(), hand);
  EXPECT_FALSE(pool.Take("Crown"));
  pool.GiveBack({});
  pool.GiveBack(coin->object);
  pool.GiveBack(coin->object);  // twice
  EXPECT_FALSE(coin->object->IsActive());
  // The coin given back is not handed out again: taking another makes a new one. The old one is
  // inactive at once, but its reference turns empty only with the tick.
  EXPECT_FALSE(pool.Take<Coin>("Coin", hand) == coin);
  Loop::Tick(0.1f);
  EXPECT_FALSE(coin);

  const Ref<Coin> left = pool.Take<Coin>("Coin");
  Load("Day");  // what was taken goes with the scene, and so does the place where it lay
  EXPECT_FALSE(left);
  EXPECT_TRUE(Pool::Named("Coins").Take("Coin"));
}

}  // namespace
