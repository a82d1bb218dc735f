/*
 * Tests how XML templates turn into living objects and components. The cases hand a piece of XML
 * to Add, then either create a template from it and look at the result, or ask FindMistakes for
 * the complaints. Board, Stall and Offer exist just for these tests: Stall offers fields to be
 * filled, Board is something drawable to refer to, and Offer is a nested record. Stall also writes
 * its callbacks into the shared string told, which the fixture clears before each test.
 */
#include <gtest/gtest.h>

#include "platform/base/Fields.h"
#include "platform/device/Loop.h"
#include "platform/drawing/Graphic.h"
#include "platform/drawing/Material.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Content.h"
#include "platform/scenes/Template.h"
#include "platform/text/FontName.h"

// What components were told, in order.
static std::string told;

// Content writes such a record as an element inside a component and not as an attribute. Stall
// holds one by itself and others in a list.
struct Offer : Record {
  FIELDS(Offer)
  FIELD(int, price) = 0;
  FIELD(std::string, item);
};
DESCRIBE(Offer)

class Board : public Graphic {
 public:
  FIELDS(Board, Graphic)
  FIELD(int, width) = 0;

 protected:
  void Draw(Renderer&) override {}
};
DESCRIBE(Board)

class Stall : public Component {  // has a field of every kind that content can set
 public:
  FIELDS(Stall)
  ENUM(Mood, Calm, Busy, Closed)
  FIELD(bool, isOpen) = false;
  FIELD(int, places) = 0;
  FIELD(int64_t, gold) = 0;
  FIELD(float, width) = 0;
  FIELD(double, rate) = 0;
  FIELD(std::string, title);
  FIELD(Mood, mood) = Mood::Calm;
  FIELD(Color, color);
  FIELD(Vector2, corner);
  FIELD(Vector3, place);
  FIELD(Template, row);
  FIELD(Sprite, picture);
  FIELD(Atlas, pictures);
  FIELD(FontName, font);
  FIELD(Held<Material>, material);
  FIELD(Ref<SceneObject>, door);
  FIELD(Ref<Stall>, neighbour);
  FIELD(Ref<Graphic>, sign);
  FIELD(List<int>, prices);
  FIELD(List<Ref<SceneObject>>, lamps);
  FIELD(Held<Offer>, best);
  FIELD(List<Held<Offer>>, offers);

 protected:
  // The added words show what a component can rely on here: its reference is set, and the title of
  // the component it points to has been read, even if that one is created later.
  void OnCreated() override {
    told += "created " + object->name + (neighbour && neighbour->title == "next" ? " knows next; " : "; ");
  }
  void OnEnabled() override { told += "enabled " + object->name + "; "; }
  void OnStarted() override { told += "started " + object->name + "; "; }
};
DESCRIBE(Stall)

namespace {

struct ContentTest : testing::Test {
  ContentTest() {
    Loop::StartWithoutScreen();
    told.clear();
  }
  ~ContentTest() override {
    Loop::End();
    Content::Forget();
  }
  static void Add(const std::string& inside) {
    Content::AddFile("templates/Test.xml", "<templates>\n" + inside + "\n</templates>");
  }
};

TEST_F(ContentTest, SetsEveryKindOfField) {
  // The references of Stall point to objects that come further down, so they can't be resolved
  // while its attributes are read. '#far/shed' leaves out the yard between the two names: a path
  // need not name every level.
  Add(R"(<object name="Market">
    <Stall isOpen="true" places="-4" gold="9000000000" width="2.5" rate="0.125" title="Tea &amp; cake"
           mood="Busy" color="#FF000080" corner="1 2" place="1 2 3" row="Market" door="#gate"
           neighbour="#far/shed" sign="#gate" prices="3 1 2" lamps="#gate #far"
           picture="UI/button" pictures="Items" font="title" material="goldMat">
      <offers price="1"/>
      <best price="5" item="bun"/>
      <offers price="2" item="tart"/>
    </Stall>
    <object name="door" id="gate"><Board width="3" color="#FF0000"/></object>
    <object name="far"><object name="yard"><object name="shed"><Stall/></object></object></object>
  </object>)");
  const Ref<Stall> stall = Create<Stall>(Template("Market"));
  EXPECT_TRUE(stall->isOpen);
  EXPECT_EQ(stall->places, -4);
  // The value is greater than 32 bits can hold, so it would be spoilt if it passed through an int
  // on its way.
  EXPECT_EQ(stall->gold, 9000000000);
  // 2.5 and 0.125 are exact in binary, which is why these can be compared without a tolerance.
  EXPECT_EQ(stall->width, 2.5f);
  EXPECT_EQ(stall->rate, 0.125);
  EXPECT_EQ(stall->title, "Tea & cake");
  EXPECT_EQ(stall->mood, Stall::Mood::Busy);
  EXPECT_EQ(stall->color.r, 1);
  EXPECT_EQ(stall->corner, (Vector2{1, 2}));
  EXPECT_EQ(stall->place, Vector3(1, 2, 3));
  EXPECT_EQ(stall->row.Name(), "Market");
  EXPECT_EQ(stall->picture.Path(), "UI/button");
  EXPECT_EQ(stall->pictures.Name(), "Items");
  EXPECT_EQ(stall->font, "title");
  EXPECT_EQ(stall->material->look, Material::Look::Gold);
  EXPECT_EQ(stall->door->name, "door");
  EXPECT_EQ(stall->neighbour->object->name, "shed");
  // The attribute names an object but the field wants a Graphic: the Board on the object is taken,
  // as it derives from Graphic.
  EXPECT_EQ(stall->sign->object, stall->door);
  // The Board's colour is written with six digits, and the missing alpha counts as 1.
  EXPECT_EQ(stall->sign->GetColor(), (Color{1, 0, 0, 1}));
  EXPECT_EQ(stall->prices, (List<int>{3, 1, 2}));
  EXPECT_EQ(stall->lamps.Last()->name, "far");
  EXPECT_EQ(stall->best->item, "bun");
  // The two offers stand before and after the element for best. They still end up side by side in
  // the list, in the order of the file.
  ASSERT_EQ(stall->offers.Count(), 2);
  EXPECT_EQ(stall->offers[1]->item, "tart");
  EXPECT_NE(Create<Stall>(Template("Market"))->best, stall->best);  // each has records of its own
}

TEST_F(ContentTest, TellsCreatedOnlyWhenAllIsThere) {
  Add(R"(<object name="a">
    <Stall neighbour="#c"/>
    <object name="b" active="false"><Stall neighbour="#c"/></object>
    <object name="c"><Stall title="next"/></object>
  </object>)");
  Create("a");
  // The log is emptied while it is compared, so that the next check sees just what the tick adds.
  // The inactive b is created like the others but neither enabled nor started, and all are created
  // before the first is enabled.
  EXPECT_EQ(std::exchange(told, ""),
            "created a knows next; created b knows next; created c; enabled a; enabled c; ");
  Loop::Tick(0.1f);
  EXPECT_EQ(told, "started a; started c; ");
}

TEST_F(ContentTest, PlacesObjects) {
  Add(R"(<object name="Room" size="400 300">
    <object name="whole" anchors="0 0 1 1"/>
    <object name="bar" size="0 40" anchors="0 1 1 1" pivot="0.5 1" anchored="0 -10"/>
    <object name="lamp" position="30 40 5" anchors="0 0 0 0" angles="90" scale="2"/>
  </object>)");
  const Ref<SceneObject> room = Create("Room");
  EXPECT_EQ(room->FindChild("whole")->Size(), room->Size());
  // The anchors span the whole width, so the size 0 is added to the room's 400, while the height
  // stays 40. With the pivot in the middle of the upper edge the rectangle starts at -200 and -40.
  EXPECT_EQ(room->FindChild("bar")->LocalRect(), (Rect{-200, -40, 400, 40}));
  // The upper edge of the room is 150 above its middle, and the anchored offset takes 10 off: 140.
  EXPECT_EQ(room->FindChild("bar")->LocalPosition(), Vector3(0, 140, 0));
  // A position is taken as it is written: the anchors in the room's corner don't shift it.
  EXPECT_EQ(room->FindChild("lamp")->LocalPosition(), Vector3(30, 40, 5));
  // A single number for the angles turns about the z axis, whereas a single number for the scale
  // holds for all three axes.
  EXPECT_EQ(room->FindChild("lamp")->LocalAngles(), Vector3(0, 0, 90));
  EXPECT_EQ(room->FindChild("lamp")->LocalScale(), Vector3(2, 2, 2));
}

TEST_F(ContentTest, UsesOneTemplateInAnother) {
  Add(R"(<object name="Sign" size="10 20">
      <Stall title="plain" sign="#board"/>
      <object name="post"><object name="board"><Board isHitByPointer="false"/></object></object>
    </object>
    <object name="Lamp"><object name="flame"/></object>
    <object name="Street">
      <use template="Lamp" name="lamp"/>
      <use template="Sign" name="left"/>
      <use template="Sign" name="right" size="30 40">
        <set component="Stall" title="changed" neighbour="#left" door="#flame" lamps="#lamp #left/board"/>
        <set object="post/board" component="Board" isHitByPointer="true"/>
        <set object="board" active="false"><object name="nail"/></set>
      </use>
    </object>)");
  const Ref<SceneObject> street = Create("Street");
  // Children count from 0 in the order of the file: lamp, left, right.
  const Ref<Stall> left = street->Child(1)->Get<Stall>(), right = street->FindChild("right")->Get<Stall>();
  EXPECT_EQ(left->object->Size(), (Vector2{10, 20}));
  EXPECT_EQ(left->title, "plain");
  EXPECT_EQ(right->object->Size(), (Vector2{30, 40}));
  EXPECT_EQ(right->title, "changed");
  EXPECT_EQ(right->neighbour, left);
  // '#flame' is written in Street but lies inside the used Lamp, so a reference can reach into a
  // template that is used beside it.
  EXPECT_EQ(right->door, street->FindChild("lamp/flame"));
  // '#left/board' skips the post in between, and the name left tells this board from the one in
  // right.
  EXPECT_EQ(right->lamps.Last(), left->object->FindChild("post/board"));
  // The sign was set inside Sign with '#board'. Each copy must find its own board, though the
  // street holds two of them.
  EXPECT_EQ(right->sign->object, right->object->FindChild("post/board"));
  EXPECT_TRUE(right->sign->isHitByPointer);
  EXPECT_FALSE(left->sign->isHitByPointer);
  // Two <set> elements, one with the full path and one with the mere name, change the same board.
  // The second also hangs a new child below it.
  EXPECT_FALSE(right->object->FindChild("post/board")->IsActive());
  EXPECT_TRUE(right->object->FindChild("post/board/nail"));
}

TEST_F(ContentTest, NamesFileLineAndWordOfEachMistake) {
  const struct {
    const char *inside, *mistake;
  } cases[] = {
      {"<object name='A'>\n<Stal/></object>", ":3: there is no component 'Stal'"},
      {"<object name='A'><Offer/></object>", ":2: there is no component 'Offer'"},
      {"<object name='A'><Stall\n title='x'\n titel='y'/></object>",
       ":4: Stall has no field 'titel' (it has isOpen"},
      {"<object name='A'><Board colour='#000000'/></object>",
       ":2: Board has no field 'colour' (it has isHitByPointer, color"},
      {"<object name='A'><Stall places='2.5'/></object>", ":2: places: '2.5' is no whole number"},
      {"<object name='A'><Stall mood='Sad'/></object>", ":2: mood: 'Sad' is none of its names"},
      {"<object name='A'><Stall isOpen='yes'/></object>", ":2: isOpen: 'yes' is neither"},
      {"<object name='A'><Stall color='red'/></object>", ":2: color: 'red' is no colour"},
      {"<object name='A'><Stall corner='1'/></object>", ":2: corner: '1' is not two numbers"},
      {"<object name='A'><Stall row='B'/></object>", ":2: row: there is no template 'B'"},
      {"<object name='A'><Text font='titel'/></object>", ":2: font: there is no font 'titel'"},
      {"<object name='A'><Puppet pictures='Dealer'/><Puppet pictures='Deal'/></object>",
       ":2: pictures: there is no atlas 'Deal'"},
      {"<object name='A'><Stall door='#B'/></object>", ":2: door: there is no object '#B'"},
      {"<object name='A'><Stall sign='#A'/></object>", ":2: sign: '#A' has no component that fits"},
      {"<object name='A'><Stall door='#b'/><object name='b'/><object name='b'/></object>",
       ":2: door: '#b' can mean 2 objects"},
      {"<object name='B'><object name='c'/></object>"
       "<object name='A'><Stall door='#c'/><use template='B'/><use template='B'/></object>",
       ":2: door: '#c' can mean 2 objects"},
      {"<object name='A'><Stall><offers prise='1'/></Stall></object>", ":2: Offer has no field 'prise'"},
      {"<object name='A'><Stall><title/></Stall></object>", ":2: 'title' is written as an attribute"},
      {"<object name='A' width='3'/>", ":2: an object has no attribute 'width'"},
      {"<object name='A' size='3'/>", ":2: '3' is no size"},
      {"<object name='A' angles='10 20'/>", ":2: '10 20' is no angles"},
      {"<object name='A'><objekt/></object>", ":2: expected <object> or <use>, found 'objekt'"},
      {"<object name='A'>hello</object>", ":2: expected <object> or <use>, found 'hello'"},
      {"<object name='A' active='no'/>", ":2: 'no' is neither true nor false"},
      {"<object name='A'><use template='B'/></object>", ":2: there is no template 'B'"},
      {"<object name='A'><use template='A'/></object>", ":2: the template 'A' holds itself"},
      {"<object name='B'/><object name='A'><use template='B'><set object='c'/></use></object>",
       ":2: there is no object 'c' below 'B'"},
      {"<object name='A'/>\n<object name='A'/>", ":3: the template 'A' is in templates/Test.xml too"},
      {"<object name='A'>", ": is no XML: "},
  };
  for (const auto& [inside, mistake] : cases) {
    // Without this the template A of the case before would still be known, and the new one might
    // be called a duplicate.
    Content::Forget();
    Add(inside);
    const List<std::string> mistakes = Content::FindMistakes();
    // An ASSERT, because First is asked for right after it and needs a list that isn't empty.
    ASSERT_FALSE(mistakes.IsEmpty()) << inside;
    EXPECT_TRUE(mistakes.First().starts_with("content/templates/Test.xml:")) << mistakes.First();
    // The expected text is just a part of the message, so that long ones, such as the list of a
    // component's fields, needn't be spelled out.
    EXPECT_NE(mistakes.First().find(mistake), std::string::npos) << mistakes.First();
    // What is right beside it is still made.
    if (Template::Exists("A")) {
      // A mistake inside a template doesn't take the template away: its root must still be made
      // under its name. With broken XML there may be no template at all, hence the question
      // before.
      EXPECT_EQ(Create("A")->name, "A");
    }
  }
}

TEST_F(ContentTest, EverythingInContentIsSound) {
  // Nothing is added here, so this looks at the content the game itself brings along.
  const List<std::string> mistakes = Content::FindMistakes();
  // The message after << is only built when the check fails, so First isn't called on an empty
  // list.
  EXPECT_TRUE(mistakes.IsEmpty()) << mistakes.First();
  for (const char* scene : {"SplashScene", "MainScene", "MapScene", "GameScene"})
    EXPECT_TRUE(Content::FindScene(scene)) << scene;
}

}  // namespace
