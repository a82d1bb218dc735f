/*
 * Turns short gesture scripts into pointer input, lets the loop run and checks where cards end up,
 * what is marked and which tooltips are open. A test lays cards through the run fixture, Play
 * presses, moves and releases fingers step by step, and PlaceOfCard translates the outcome back
 * into the place names of the scripts. Board, game and records are shared, so table-driven cases
 * begin with EmptyBoard and, where they choose an interaction mode, set it afterwards.
 */
#include <gtest/gtest.h>

#include <map>
#include <sstream>

#include "platform/device/Loop.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/Screen.h"
#include "platform/scenes/MovieClip.h"
#include "platform/touch/Input.h"
#include "playerdata/Player.h"
#include "support/RunFixture.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/ShopController.h"
#include "table/cards/CardUI.h"
#include "table/cards/ToolTipButton.h"
#include "table/cards/TooltipController.h"
#include "table/run/DragInteractionController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/TutorialManager.h"

namespace {

using Mode = DragInteractionController::InteractionMode;

// Plays with fingers on a small board. Places are "lane0" to "lane3", "left", "hero", "right", "backpack",
// "box", "edge" (of the last lane, just inside) and "nowhere".
class DragTest : public testing::Test, public RunFixture {
 protected:
  void SetUp() override {
    Begin();
    EmptyBoard();
  }

  static void SetMode(Mode mode) { Records().currentInteractionMode = mode; }
  // The last character is the index, so "lane2" gives lanes[2]; it has to name an existing lane.
  // Other names give an empty reference, which lets At go on to the next kind of place.
  static Ref<LaneController> Lane(const std::string& place) {
    return place.starts_with("lane") ? Board().lanes[place.back() - '0'] : Ref<LaneController>();
  }
  // An unknown name gives an empty reference, not an error. At relies on this, and
  // AHeldCardShowsWhereItMayGo uses it to tell a start in a lane from one in a slot.
  static Ref<PlayerCardSlot> Slot(const std::string& place) {
    const std::map<std::string, SlotType> slots{{"left", SlotType::leftHand},
                                                {"hero", SlotType::hero},
                                                {"right", SlotType::rightHand},
                                                {"backpack", SlotType::backpack}};
    const auto found = slots.find(place);
    return found == slots.end() ? Ref<PlayerCardSlot>() : Board().GetPlayerCardSlot(found->second);
  }
  // Searches the lanes and slots themselves instead of asking the card, so one that was sold or
  // cast reads as "gone".
  static std::string PlaceOfCard(const Ref<Card>& card) {
    if (!card) return "gone";
    for (const char* place : {"lane0", "lane1", "lane2", "lane3"})
      if (Lane(place)->currentLaneCards.Contains(card)) return place;
    for (const char* place : {"left", "hero", "right", "backpack"})
      if (Slot(place)->currentCard == card) return place;
    return "gone";
  }
  static Vector2 At(const Ref<SceneObject>& object) { return Screen::FromWorld(object->Position()); }
  // Whatever is neither lane, slot, "edge" nor "box" becomes the point (0, 700). That covers
  // "nowhere", but also a misspelt place, which raises no complaint here.
  static Vector2 At(const std::string& place) {
    if (const auto lane = Lane(place)) return At(lane->laneDragArea);
    if (const auto slot = Slot(place)) return At(slot->dragArea);
    // Half the width reaches the right border and 5 units come off: "press edge | by 9 0" starts 5
    // inside and ends 4 outside.
    if (place == "edge") return At("lane3") + Vector2(Lane("lane3")->laneDragArea->Size().x / 2 - 5, 0);
    return place == "box" ? At(Game().shopAnchor) : Vector2{0, 700};
  }

  // "press lane0" (its top card), "to left", "by 5 0", "lift", "cut", "|" for a frame, "wait" for a second; a
  // second finger says "2 press left".
  void Play(const std::string& gesture) {
    // Steps reach Input one after another without a frame between them unless the script asks for
    // one: "press lane0 to lane2 lift" presses, moves and releases before the loop runs at all.
    std::istringstream words(gesture);
    int finger = 0;
    for (std::string word, name; words >> word;) {
      Vector2& at = fingers[finger];
      if (word == "press" && words >> name) {
        // While a card is held or selected, the lane is a target and its area is pressed;
        // otherwise the finger goes for the card on top.
        const Ref<Card> top =
            Lane(name) && !Game().currentlyDraggedCard ? Lane(name)->TopCard() : Ref<Card>();
        Input::Press(at = top ? At(top->object) : At(name), finger);
      } else if (word == "to" && words >> name) {
        Input::Move(at = At(name), finger);
      } else if (word == "by") {
        Vector2 by;
        words >> by.x >> by.y;
        Input::Move(at = at + by, finger);
      } else if (word == "lift") {
        Input::Release(at, finger);
      } else if (word == "cut") {
        Input::CutOff(finger);
      } else if (word == "|") {
        Loop::Tick(1 / 60.0f);
      } else if (word == "wait") {
        Loop::Play(1);
      } else if (word == "2") {
        // Holds for just the next step, since "continue" skips the reset below. In "2 press lane1
        // | 2 lift | lift" the last lift is the first finger's.
        finger = 1;
        continue;
      } else {
        // FAIL returns from the function, so Play has to return void.
        FAIL() << "no such step: " << word;
      }
      finger = 0;
    }
    // A closing frame lets the last step take effect before the caller checks; Play("") is simply
    // one frame.
    Loop::Tick(1 / 60.0f);
  }

  Ref<Card> Equip(const Ref<Card>& card) {
    Move(card, SlotType::leftHand);
    return card;
  }

  // However a gesture ends: the player goes on, and no card hangs in the air.
  static void ExpectNothingStuck() {
    EXPECT_TRUE(Game().canPlay);
    EXPECT_TRUE(Game().canUseTap);
    EXPECT_FALSE(Game().currentlyDraggedCard);
    EXPECT_TRUE(Game().dragAnchor->GetAllBelow<Card>().IsEmpty());
    for (const auto& lane : Board().lanes)
      for (const auto& card : lane->currentLaneCards) {
        // A card that stayed unhittable couldn't be picked up again, and one a unit or more from
        // its parent's origin hasn't slid all the way back. Cards in slots aren't looked at.
        EXPECT_TRUE(card->Get<CanvasGroup>()->isHitByPointer);
        EXPECT_LT(card->object->LocalPosition().Length(), 1);
      }
  }

  // The last point of each finger, kept between calls of Play so that a gesture can be split. "by"
  // adds to it and "lift" releases there, so a test that calls Input::Press itself must store the
  // point here.
  std::map<int, Vector2> fingers;
};

// Ten units belong to a tap: "by 6 7" is 9.2 long and stays within them; "by 9 9" is 12.7 and
// passes them, but the finger comes back to 5 units from its start. In tap mode wobbles of 12.7,
// 14.2 and 14 units still count as taps, while a drag to the left hand moves nothing.
TEST_F(DragTest, ACardGoesWhereItMay) {
  const struct {
    const char *what, *gesture, *place;  // where the sword lies in the end
    Mode mode = Mode::drag;
  } cases[] = {
      {"into a hand", "press lane0 | by 0 -20 | to left | lift", "left"},
      {"into another lane", "press lane0 | to lane2 | lift", "lane2"},
      {"all within one frame", "press lane0 to lane2 lift", "lane2"},
      {"sold", "press lane0 | to box | lift", "gone"},
      {"refused by a monster", "press lane0 | to lane1 | lift", "lane0"},
      {"dropped nowhere", "press lane0 | to nowhere | wait lift", "lane0"},
      {"a tap", "press lane0 | by 6 7 | lift", "lane0"},
      {"a wobbly tap", "press lane0 | by 9 9 | by -12 -5 | lift", "lane0"},
      {"cut off by the system", "press lane0 | to left | cut", "lane0"},
      {"another finger wants another card",
       "press lane0 | to left | 2 press lane1 | 2 to hero | 2 lift | lift", "left"},
      {"one finger rests, another drags", "press lane1 | 2 press lane0 | 2 to lane2 | 2 lift | lift",
       "lane2"},

      {"tapped, then a slot", "press lane0 | lift | press left | lift", "left", Mode::tap},
      {"tapped, then a lane", "press lane0 | lift | press lane3 | lift", "lane3", Mode::tap},
      {"tapped, then rolled off a lane", "press lane0 | lift | press edge | by 9 0 | lift", "lane3",
       Mode::tap},
      {"tapped, then the box", "press lane0 | lift | press box | lift", "gone", Mode::tap},
      {"wobbly taps", "press lane0 | by 9 9 | by 2 0 | lift | press left | by 14 0 | lift", "left",
       Mode::tap},
      {"refused after a tap", "press lane0 | lift | press lane1 | lift", "lane0", Mode::tap},
      {"tapped twice", "press lane0 | lift | press lane0 | lift", "lane0", Mode::tap},
      {"a drag in tap mode", "press lane0 | to left | lift", "lane0", Mode::tap},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EmptyBoard();
    SetMode(one.mode);
    const Ref<Card> sword = Put(0, CardClass::sword, 3), monster = Put(1, CardClass::monster, 2);
    Play(one.gesture);
    Loop::Play(6);
    EXPECT_EQ(PlaceOfCard(sword), one.place);
    EXPECT_EQ(PlaceOfCard(monster), "lane1");
    ExpectNothingStuck();
  }
  EXPECT_EQ(Errors(), "");
}

TEST_F(DragTest, TheFingerTakesOnlyWhatMayMove) {
  const struct {
    const char* what;
    // A function rather than a ready card, because each row is laid afresh on the emptied board
    // for both modes.
    std::function<Ref<Card>()> lay;
    bool isTaken = false;
  } cases[] = {
      {"on top", [&] { return Put(0, CardClass::sword, 3); }, true},
      {"covered",
       [&] {
         const Ref<Card> sword = Put(0, CardClass::sword, 3);
         Put(0, CardClass::coin, 2);
         return sword;
       }},
      {"beside a sturdy door",
       [&] {
         AddSticker(Put(1, CardClass::monster, 4), StickerName::sturdydoor);
         return Put(0, CardClass::sword, 3);
       }},
      {"drunk", [&] { return Equip(Put(0, CardClass::potion, 3)); }},
      {"a sword in a hand", [&] { return Equip(Put(0, CardClass::sword, 3)); }, true},
      {"a raised shield", [&] { return Equip(Put(0, CardClass::shield, 3)); }},
      {"a raised shield with Spikes",
       [&] {
         GiveItem(ItemName::Spikes);
         return Equip(Put(0, CardClass::shield, 3));
       },
       true},
      {"while others move",
       [&] {
         Game().canPlay = false;
         return Put(0, CardClass::sword, 3);
       }},
  };
  for (const auto& one : cases)
    for (const Mode mode : {Mode::drag, Mode::tap}) {
      SCOPED_TRACE(one.what);
      EmptyBoard();
      SetMode(mode);
      Put(2, CardClass::coin, 9);
      const Ref<Card> card = one.lay();
      Input::Press(fingers[0] = At(card->object) + Vector2{0, 120});  // where nothing covers it
      // Continues from the point stored above. The drag goes 40 units, past the ten of a tap, and
      // isn't lifted, so the card is still held when it is checked.
      Play(mode == Mode::drag ? "| by 0 40 |" : "| lift |");
      EXPECT_EQ(Game().currentlyDraggedCard == card, one.isTaken);
      Game().canPlay = true;
      // A second tap lays the selected card down again, or the selection would reach into the next
      // case.
      if (mode == Mode::tap && one.isTaken) Press(card->object);
      Play(mode == Mode::drag ? "cut wait" : "wait");
    }
}

TEST_F(DragTest, AHeldCardFollowsInTheSameFrameAndLeans) {
  const Ref<SceneObject> card = Put(0, CardClass::sword, 3)->object;
  const Vector2 before = At(card);
  Play("press lane0 | by 300 0");  // snatched away at once
  // A single frame has run since the jump of 300 units. In it the card must already have covered
  // more than 20 of them and lean by more than a degree.
  EXPECT_GT(At(card).x, before.x + 20);
  EXPECT_LT(card->LocalAngles().z, -1);
  Play("wait");
  EXPECT_NEAR(At(card).x, before.x + 290, 1);  // the first ten units belong to the tap
  EXPECT_NEAR(card->LocalAngles().z, 0, 0.1f);
  Play("cut wait");
}

// It neither falls nor flees, and leans while the finger holds it.
TEST_F(DragTest, AGuardedBossLiesFlatAgainAfterItsBlow) {
  const Ref<Card> boss = Put(0, CardClass::monster, 3);
  boss->cardData->cardBossType = BossType::rage;
  AddSticker(Put(1, CardClass::monster, 4), StickerName::ogorguard);
  Play("press lane0 | to hero | lift");
  Loop::Play(6);
  EXPECT_EQ(PlaceOfCard(boss), "lane0");
  EXPECT_EQ(Hero()->health, 10);
  EXPECT_NEAR(boss->object->LocalAngles().x, 0, 0.1f);
  EXPECT_NEAR(boss->object->LocalAngles().y, 0, 0.1f);
  ExpectNothingStuck();
}

TEST_F(DragTest, ASpellIsCastOnTheHero) {
  for (const Mode mode : {Mode::drag, Mode::tap}) {
    EmptyBoard();
    SetMode(mode);
    Put(0, CardClass::monster, 3);
    const Ref<Card> spell = PutSpell(SpellName::Blades);
    Play(mode == Mode::drag ? "press left | to hero | lift" : "press left | lift | press hero | lift");
    Loop::Play(8);
    EXPECT_EQ(PlaceOfCard(spell), "gone");
    // ASSERT, because the next line reads the card. The sword lies in the hand that held the
    // spell.
    ASSERT_TRUE(In(SlotType::leftHand));
    EXPECT_EQ(In(SlotType::leftHand)->cardClass, CardClass::sword);
    ExpectNothingStuck();
  }
  EXPECT_EQ(Errors(), "");
}

TEST_F(DragTest, ACardComesBackWhateverHappensMeanwhile) {
  const struct {
    const char* what;
    Mode mode;
    std::function<void()> meanwhile;
  } cases[] = {
      {"an error before the move", Mode::drag, [] { Game().deathWarningController = nullptr; }},
      {"the table is hidden and shown again", Mode::drag,
       [] {
         Game().CanvasUI->object->SetActive(false);
         Loop::Play(1);
         Game().CanvasUI->object->SetActive(true);
       }},
      {"taps are chosen while it is dragged", Mode::drag, [] { SetMode(Mode::tap); }},
      {"drags are chosen while it is selected", Mode::tap, [] { SetMode(Mode::drag); }},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EmptyBoard();
    SetMode(one.mode);
    // Kept because a row sets the game's own reference to null; it goes back before the checks and
    // the next row.
    const Ref<DeathWarningController> warning = Game().deathWarningController;
    const Ref<Card> sword = Put(0, CardClass::sword, 3);
    Play(one.mode == Mode::tap ? "press lane0 | lift" : "press lane0 | to nowhere | wait");
    EXPECT_EQ(Game().currentlyDraggedCard, sword);
    one.meanwhile();
    Play("lift");
    Loop::Play(3);
    Game().deathWarningController = warning;
    EXPECT_EQ(PlaceOfCard(sword), "lane0");
    ExpectNothingStuck();
  }
}

TEST_F(DragTest, TheBoxIsOpenOnlyWhileACardIsHeld) {
  const ShopController& box = *Game().shopController;
  Put(0, CardClass::coin, 3);
  Play("press lane0 by 40 0 | wait wait");
  EXPECT_TRUE(box.boxIsOpen);
  Play("to left | lift |");
  EXPECT_FALSE(box.boxIsOpen);
}

TEST_F(DragTest, TheBoxShutsWhenItHasEaten) {
  const Ref<MovieClip> box = Game().shopController->shopBoxClip;
  const auto does = [&](const char* what) { return box->CurrentFrame() == box->FrameOf(what); };
  for (int lane = 0; lane < 3; ++lane) Put(lane, CardClass::coin, 3);
  Play("press lane0 by 40 0 | wait wait to box | lift");
  for (int frames = 0; frames < 10; ++frames, Loop::Tick(1 / 60.0f)) EXPECT_FALSE(does("idle"));
  WaitForPlay();
  Play("press lane1 to box | lift");  // a second bite
  // Counted from the second drop: still eating after 1.9 seconds, idle by 2.4. The end of the
  // first bite must not cut the second short.
  Loop::Play(1.9f);
  EXPECT_TRUE(does("eat"));
  Loop::Play(0.5f);
  EXPECT_TRUE(does("idle"));
}

// With nothing under the finger it counts how much of a target the card covers.
TEST_F(DragTest, LanesComeBeforeSlotsAndSlotsBeforeTheBox) {
  // How much of each target the card covers, from 0 to 1. A field that a row leaves out is 0: that
  // target just touches the card.
  struct Covered {
    float lane1 = 0, lane2 = 0, right = 0, box = 0;
  };
  // The bar lies between 0.37 and 0.39: a lane at 0.37 loses to a slot at 0.5, while the box takes
  // the card with 0.39. Above the bar, kind goes before size, so a lane at 0.5 beats a slot at
  // 0.9. Between lanes the larger share wins, and a tie goes to the first. In a lesson even 0.9 of
  // a lane doesn't count.
  const struct {
    const char* what;
    Covered covered;
    const char* place;
    bool isLesson = false;
  } cases[] = {
      {"two lanes alike", {.lane1 = 0.5f, .lane2 = 0.5f}, "lane1"},
      {"the better of two lanes", {.lane1 = 0.5f, .lane2 = 0.6f}, "lane2"},
      {"a lane and a slot", {.lane1 = 0.5f, .right = 0.9f, .box = 0.9f}, "lane1"},
      {"too little of a lane", {.lane1 = 0.37f, .right = 0.5f, .box = 0.9f}, "right"},
      {"the box", {.lane1 = 0.3f, .right = 0.2f, .box = 0.39f}, "gone"},
      {"nothing enough", {.lane1 = 0.37f, .right = 0.37f, .box = 0.37f}, "lane0"},
      {"a lesson wants the finger", {.lane1 = 0.9f}, "lane0", true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EmptyBoard();
    const Ref<Card> sword = Put(0, CardClass::sword, 3);
    Put(3, CardClass::monster, 2);
    Play("press lane0 | to nowhere | wait");
    TutorialManager::Instance->isTutorial = one.isLesson;
    // Measured after the wait, when the card has come to rest, for the targets are now moved to
    // the card. A rectangle taken on the way would make the shares wrong.
    const Rect held = DragInteractionController::GetRectFromCorners(sword->object->Corners());
    const auto cover = [&](const Ref<SceneObject>& target,
                           float part) {  // from the card's right edge inwards
      target->SetSize({100, 100});
      const float width = 100 / SceneObject::canvasUnitsPerWorldUnit;
      // Puts the target's left border part times its width inside the card's right border. At 0.5
      // its centre lies on that border, at 0 the two only touch. It is level with the card's
      // centre, so the share holds as long as the card is at least 100 units high.
      target->SetPosition({held.Right() + width * (0.5f - part), held.Center().y});
    };
    cover(Lane("lane1")->laneDragArea, one.covered.lane1);
    cover(Lane("lane2")->laneDragArea, one.covered.lane2);
    cover(Slot("right")->dragArea, one.covered.right);
    cover(Game().shopAnchor, one.covered.box);
    Play("lift");
    // The flag is shared; it was set once the card was held and is needed for the drop alone.
    TutorialManager::Instance->isTutorial = false;
    Loop::Play(6);
    EXPECT_EQ(PlaceOfCard(sword), one.place);
    ExpectNothingStuck();
  }
}

// Lane 1 holds a monster, lane 2 four shields, lane 3 a sword; the left hand a shield; the other places are
// empty.
TEST_F(DragTest, AHeldCardShowsWhereItMayGo) {
  // Neighbouring rows differ in little, which shows what each rule does. Three closed places add
  // lane 3 to the dimmed ones. Ring opens the monster's lane to a coin but not to a potion, for
  // which Gloves do it. With Spikes a shield leaves the monster undimmed but dims lanes 2 and 3.
  const struct {
    CardClass held;
    const char* from;
    List<ItemName> items;
    // Place names, each with a blank behind it, in the order the loops below collect them: lanes,
    // left, right, hero, backpack. They are compared as text, so order and the last blank count.
    const char *dimmed, *lit;
    SpellName spell = SpellName::none;
    int closed = 0;  // places in lane 3
  } cases[] = {
      {CardClass::potion, "lane0", {}, "lane1 lane2 left hero ", "right backpack "},
      {CardClass::potion, "lane0", {}, "lane1 lane2 lane3 left hero ", "right backpack ", SpellName::none, 3},
      {CardClass::coin, "lane0", {ItemName::Ring}, "lane2 left hero ", "right backpack "},
      {CardClass::potion, "lane0", {ItemName::Ring}, "lane1 lane2 left hero ", "right backpack "},
      {CardClass::potion, "lane0", {ItemName::Gloves}, "lane2 left hero ", "right backpack "},
      {CardClass::monster, "lane0", {}, "lane1 lane2 ", ""},
      {CardClass::monster, "lane0", {ItemName::Bait}, "lane1 lane2 ", "backpack "},
      {CardClass::chest, "lane0", {}, "lane1 lane2 left hero ", "backpack "},
      {CardClass::obstacle, "lane0", {}, "lane1 lane2 left ", ""},
      {CardClass::potion, "backpack", {}, "lane1 lane2 lane3 left hero ", "right "},
      {CardClass::chest, "backpack", {}, "lane1 lane2 lane3 left hero ", ""},
      {CardClass::sword, "right", {}, "lane2 lane3 left hero ", ""},
      {CardClass::sword, "right", {ItemName::Bottomlessbag}, "lane2 lane3 left hero ", "backpack "},
      {CardClass::shield, "right", {}, "left hero ", ""},
      {CardClass::shield, "right", {ItemName::Spikes}, "lane2 lane3 left hero ", ""},
      {CardClass::spell, "right", {}, "lane1 lane2 lane3 left ", "", SpellName::Blades},
      {CardClass::spell, "right", {}, "lane1 lane2 lane3 left ", "", SpellName::Refresh},
      {CardClass::spell, "right", {}, "lane2 lane3 left hero ", "", SpellName::Pickpocket},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(NameOf(one.held) + " from " + one.from);
    EmptyBoard();
    for (const ItemName item : one.items) GiveItem(item);
    Put(1, CardClass::monster, 4);
    for (int i = 0; i < 4; ++i) Put(2, CardClass::shield, 2);
    Put(3, CardClass::sword, 2);
    Lane("lane3")->blockedSlotsOffset = one.closed;
    Put(SlotType::leftHand, CardClass::shield, 5);
    const Ref<PlayerCardSlot> from = Slot(one.from);
    // A row with a spell has to start in a slot, because that branch uses from without testing it.
    // For "lane0" from is empty, which sends the card to lane 0.
    const Ref<Card> held = one.spell != SpellName::none ? PutSpell(one.spell, from->playerCardSlotType)
                           : from                       ? Put(from->playerCardSlotType, one.held, 3)
                                                        : Put(0, one.held, 3);
    // Forced, since some rows hold what a finger couldn't take, such as a shield in a hand without
    // Spikes.
    held->isDraggable = true;
    Play(std::string("press ") + one.from + " | by 0 15 | wait");
    ASSERT_EQ(Game().currentlyDraggedCard, held);

    std::string dimmed, lit;
    const auto isDimmed = [](const Ref<Card>& card) {
      return card && card->cardUI->cardOverlay->Alpha() > 0.4f;
    };
    for (const std::string place : {"lane0", "lane1", "lane2", "lane3"})
      if (isDimmed(Lane(place)->TopCard())) dimmed += place + " ";
    for (const std::string place : {"left", "right", "hero", "backpack"}) {
      if (isDimmed(Slot(place)->currentCard)) dimmed += place + " ";
      if (Slot(place)->slotIcon->GetColor() == Color::FromHex("#A98269")) lit += place + " ";
    }
    EXPECT_EQ(dimmed, one.dimmed);
    EXPECT_EQ(lit, one.lit);
    Play("cut wait");
    EXPECT_FALSE(isDimmed(Top(1)));
    ExpectNothingStuck();
  }
}

TEST_F(DragTest, ARestingFingerIsToldWhatLiesThere) {
  const auto shown = [] { return Game().CanvasUI->object->GetAllBelow<TooltipController>().Count(); };
  // Three frames, a twentieth of a second, are too short to open a panel. Before it opens, moving
  // 8 and 8, that is 11.3 units, ends the reading; once it is open, 42.4 units are forgiven and
  // 56.6 close it.
  const struct {
    const char *what, *gesture;
    int panels;  // at the end of the gesture
  } cases[] = {
      {"a monster's two stickers", "press lane0 | wait", 2},
      {"a spell and its sticker", "press lane1 | wait", 2},
      {"nothing to tell", "press lane2 | wait", 0},
      {"a short touch", "press lane0 | | | lift", 0},
      {"lifted", "press lane0 | wait lift", 0},
      {"cut off", "press lane0 | wait cut", 0},
      {"moved at once", "press lane0 | by 8 8 | wait", 0},
      {"moved a little when all is open", "press lane0 | wait by 30 30 |", 2},
      {"moved away", "press lane0 | wait by 40 40 |", 0},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    EmptyBoard();
    const Ref<Card> covered = Put(2, CardClass::monster, 3);
    const Ref<Card> monster = Put(0, CardClass::monster, 3), spell = PutSpell(1, SpellName::Blades);
    Put(2, CardClass::sword, 3);
    // The monster comes twice: first it has no sticker and gets QuickDraw, then ShieldPierce,
    // which makes its two panels. The covered card gets a sticker too, so a panel over lane 2
    // would show that the finger reads through the sword.
    for (const Ref<Card>& card : {covered, monster, monster, spell})
      AddSticker(card, card->stickers.IsEmpty() ? StickerName::QuickDraw : StickerName::ShieldPierce);
    Play(one.gesture);
    EXPECT_EQ(shown(), one.panels);
    Play("lift wait");
    EXPECT_EQ(shown(), 0);
  }
  // How a chest is won is told where that is possible: one that a menu shows lies in no lane.
  EmptyBoard();
  const Ref<Card> chest = Put(0, CardClass::chest, 0);
  // The lane reference is cleared and not restored, so the case on the table comes first.
  for (const bool isOnTable : {true, false}) {
    if (!isOnTable) chest->currentLane = nullptr;
    Play("press lane0 | wait");
    EXPECT_EQ(shown(), isOnTable ? 1 : 0);
    Play("lift wait");
  }
  // Who plays by taps hasn't tapped the card.
  SetMode(Mode::tap);
  // A finger that rested to read is no tap, even if it then wanders 53.8 units. The quick tap
  // after it must still select the spell.
  for (const char* reading : {"press lane0 | wait lift", "press lane0 | wait by 36 40 | lift"}) {
    EmptyBoard();
    const Ref<Card> spell = PutSpell(0, SpellName::Blades);
    Play(reading);
    EXPECT_FALSE(Game().currentlyDraggedCard) << reading;
    Play("press lane0 | lift");
    EXPECT_EQ(Game().currentlyDraggedCard, spell) << reading;
    Play("wait");
    Press(spell->object);
    Wait(1);
    ExpectNothingStuck();
  }
  // Nor, with one selected, the place where another lies.
  EmptyBoard();
  const Ref<Card> sword = Put(0, CardClass::sword, 3);
  const Ref<Card> inLane = PutSpell(1, SpellName::Blades),
                  inHand = PutSpell(SpellName::Blades, SlotType::leftHand);
  Play("press lane0 | lift wait");
  for (const Ref<Card>& read : {inLane, inHand}) {
    // Called directly, because with the sword selected "press lane1" would aim at the lane's area
    // and not at the card to be read.
    Input::Press(fingers[0] = At(read->object));
    Play("wait");
    EXPECT_EQ(shown(), 1) << PlaceOfCard(read);
    Play("lift wait");
    EXPECT_EQ(shown(), 0);
    EXPECT_EQ(Game().currentlyDraggedCard, sword);
  }
  Play("press lane3 | wait lift wait wait");  // there is nothing to read
  EXPECT_EQ(PlaceOfCard(sword), "lane3");
  ExpectNothingStuck();

  EmptyBoard();
  PutSpell(0, SpellName::Blades);
  Play("press lane0 | wait");
  EXPECT_EQ(shown(), 1);
  Lane("lane0")->ClearCards();  // a card that leaves takes its panels with it
  Play("");
  EXPECT_EQ(shown(), 0);
  EXPECT_EQ(Errors(), "");
}

}  // namespace
