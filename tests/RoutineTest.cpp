/*
 * Runs coroutines on two scene objects, board and card, and checks when they begin, pause, end and
 * wake whoever waits for them. The routines append marks to one shared string, so the order of the
 * marks is the order in which code ran, whoever owns it. A test starts routines, lets frames pass
 * through the loop, then compares the marks and empties the string in the same call. A mark of
 * NEVER stands behind a wait that the routine must not outlive.
 */
#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/device/Loop.h"
#include "platform/objects/Component.h"
#include "platform/objects/Scheduler.h"

// What happened, in order: every routine below says it here.
static std::string said;
static std::string Said() { return std::exchange(said, ""); }

namespace {

struct Actor : Component {
  std::string name = "actor";
  Routine own;
  bool isDone = false;

  Co CoSay(std::string first, float seconds, std::string then) {
    said += first;
    co_await Seconds(seconds);
    said += then;
  }
  Co CoNow(std::string text) {
    said += text;
    co_return;
  }
  Co CoWait(Routine other, std::string text) {
    co_await other;
    said += text;
  }
  Co CoFrames(int count) {
    for (int i = 0; i < count; ++i) {
      said += ".";
      co_await NextFrame();
    }
    said += "F";
  }
  // Switching its object off doesn't cut the routine short at that line: it runs on to its next
  // wait, giving "12actor", and ends there.
  Co CoGivesItselfBack() {
    said += "1";
    object->SetActive(false);
    said += "2" + name;
    co_await NextFrame();
    said += "NEVER";
  }
  Co CoOffAndOnAgain() {
    object->SetActive(false);
    object->SetActive(true);
    said += "1";
    co_await NextFrame();
    said += "NEVER";
  }
  Co CoSwitchesOff(Ref<Actor> other) {
    other->object->SetActive(false);
    said += "x";
    co_return;
  }
  Co CoBelow(Ref<Actor> other) {  // is switched off from above on the stack
    said += "a";
    Start(other, other->CoSwitchesOff(this));
    said += "b";
    co_await NextFrame();
    said += "NEVER";
  }
  // CoNow has no real wait, so "j" still comes after the object is off. The wait for the next
  // frame then ends this step, and CoOuter above it with it.
  Co CoInner() {
    object->SetActive(false);
    co_await CoNow("j");
    co_await NextFrame();
    said += "NEVER";
  }
  Co CoOuter() {
    said += "o";
    co_await CoInner();
    said += "NEVER";
  }
  Co CoMenu() {
    co_await NextFrame();
    Destroy(object);
    isDone = true;
    said += "d";
    co_await NextFrame();
    said += "NEVER";
  }
  Co CoFails() {
    said += "f";
    co_await NextFrame();
    throw std::runtime_error("boom");
  }
  Co CoFailsInAStep() {
    co_await CoFails();
    said += "on";
  }
  // Without the co_return this would be a plain function, and the error would leave the call
  // itself instead of the started routine.
  Co CoFailsAtOnce() {
    throw std::runtime_error("early");
    co_return;
  }
  Co CoStopsItself() {
    co_await NextFrame();
    Stop(own);
    said += "s";
    co_await NextFrame();
    said += "NEVER";
  }
  Co CoConditionThrows() {
    int looks = 0;
    co_await Until([&looks]() -> bool {
      if (++looks == 2) throw std::runtime_error("condition");
      return false;
    });
    said += "NEVER";
  }
  Co CoConditionSwitchesOff() {
    int looks = 0;
    // The third look both switches the object off and returns true: even a condition that is met
    // must not carry a routine past the end of its owner.
    co_await Until([&looks, this] {
      if (++looks == 3) object->SetActive(false);
      return looks > 2;
    });
    said += "NEVER";
  }
  Co CoReadsAfterItsObject() {
    co_await Seconds(0.5f);
    said += name + (IsThere() ? " there" : " gone");
  }
  Co CoStartsStep() {
    co_await CoFrames(4);
    said += "C";
  }
  // Unlike in CoStartsStep, the frames run as a routine of their own that belongs to other, so
  // stopping this one leaves them running.
  Co CoStartsOwn(Ref<Actor> other) {
    co_await Start(other, other->CoFrames(4));
    said += "C";
  }
  Co CoSpins(Ref<Actor> dead) {
    for (int i = 0; i < 3; ++i) {
      co_await Start(dead, dead->CoFrames(1));
      said += "x";
    }
  }
  Co CoDeep(int depth, float seconds) {
    if (depth > 0)
      co_await CoDeep(depth - 1, seconds);
    else if (seconds > 0)
      co_await Seconds(seconds);
  }
  Co CoMany(int count) {
    for (int i = 0; i < count; ++i) co_await CoNow("");
    said += "m";
  }
  Co CoFrameEnd() {
    co_await FrameEnd();
    said += "E";
  }
  // Takes text and callback by value, since both are used a frame later. The caller passes 30 + 10
  // characters, hence 40.
  Co CoCallsBack(std::string text, std::function<void(bool)> callback) {
    co_await NextFrame();
    callback(text.size() == 40);
  }
  Co CoPassesTemporaries(std::shared_ptr<bool> isRight) {
    const std::string big(30, 'x');
    co_await CoCallsBack(big + "0123456789",
                         [isRight, big](bool right) { *isRight = right && big.size() == 30; });
  }
};

class RoutineTest : public testing::Test {
 protected:
  void SetUp() override {
    Loop::StartWithoutScreen();
    board = SceneObject::New("board")->Add<Actor>();
    card = SceneObject::New("card")->Add<Actor>();
    said.clear();
  }
  void TearDown() override {
    Loop::End();
    EXPECT_EQ(Scheduler::WaitingCount(), 0);
  }
  void On() { card->object->SetActive(true); }
  Ref<Actor> board, card;
};

TEST_F(RoutineTest, StartingRunsToTheFirstRealWait) {
  // Making a Co runs nothing. Start runs it to its first wait, and the 0.2 s are over with the
  // second tick of 0.1.
  Co made = board->CoSay("a", 0.2f, "b");
  EXPECT_EQ(Said(), "");
  const Routine started = Start(board, std::move(made));
  EXPECT_EQ(Said(), "a");
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "");
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "b");
  EXPECT_FALSE(IsRunning(started));

  Start(board, board->CoWait(Start(board, board->CoNow("x")), "w"));  // waiting for one that is over
  EXPECT_EQ(Said(), "xw");
  {
    Co never = board->CoWait({}, std::string(100, 'x'));
  }
  EXPECT_EQ(Said(), "");
}

TEST_F(RoutineTest, ARoutineEndsWithItsOwnersObjectAndWaitersGoOnInThatFrame) {
  struct Case {
    const char* what;
    std::function<Co()> routine;
    const char* said;  // "w": who waits for it goes on
  };
  const Case cases[] = {
      {"gives its own object back", [&] { return card->CoGivesItselfBack(); }, "12actorw"},
      {"off and on again still ends it", [&] { return card->CoOffAndOnAgain(); }, "1w"},
      {"switched off beneath another routine's call", [&] { return card->CoBelow(board); }, "axbw"},
      {"switched off inside a step", [&] { return card->CoOuter(); }, "ojw"},
      {"its condition switches it off", [&] { return card->CoConditionSwitchesOff(); }, "w"},
  };
  for (const Case& each : cases) {
    SCOPED_TRACE(each.what);
    // The card owns the routine under test and the board owns its waiter, so the waiter outlives
    // the card's switching off. For CoBelow the marks are a, x from the board's routine, b after
    // that returns, then w.
    Start(board, board->CoWait(Start(card, each.routine()), "w"));
    for (int i = 0; i < 3; ++i) Loop::Tick(0.1f);
    EXPECT_EQ(Said(), each.said);
    On();
  }
  Start(board, board->CoWait(Start(card, card->CoSay("a", 9, "NEVER")), "w"));
  card->object->SetActive(false);
  said += "|";  // the waiter goes on in the frame, not inside the call
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "a|w");
}

TEST_F(RoutineTest, AMenusAnswerIsReadAfterItHasGone) {
  const Held<Actor> menu(card);
  Start(board, board->CoWait(Start(card, card->CoMenu()), "w"));
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "dw");
  EXPECT_FALSE(menu);
  EXPECT_FALSE(card);
  // The Held handle tests false like the Ref, but still reaches the memory, while access through
  // the Ref throws.
  EXPECT_TRUE(menu->isDone);
  EXPECT_THROW(card->isDone = false, Gone);
}

TEST_F(RoutineTest, AMemberRoutineRunByAnotherKeepsItsObjectsMemory) {
  // The board is the owner here, so destroying the card doesn't end the routine; it goes on to
  // read the card's name.
  Start(board, card->CoReadsAfterItsObject());
  Destroy(card->object);
  Loop::Tick(0.1f);
  EXPECT_FALSE(card);
  Loop::Tick(0.5f);
  EXPECT_EQ(Said(), "actor gone");
}

TEST_F(RoutineTest, StoppingEndsTheStepsButNotWhatWasStarted) {
  const Routine steps = Start(board, board->CoStartsStep());
  Stop(steps);
  Stop(steps);
  Loop::Play(0.5f, 0.1f);
  EXPECT_EQ(Said(), ".");
  Stop(Start(board, board->CoStartsOwn(card)));
  Loop::Play(0.5f, 0.1f);
  EXPECT_EQ(Said(), "....F");

  board->own = Start(board, board->CoStopsItself());
  Start(card, card->CoWait(board->own, "w"));
  Loop::Play(0.3f, 0.1f);
  EXPECT_EQ(Said(), "sw");
  board->own = nullptr;
}

TEST_F(RoutineTest, WaitsForAll) {
  Start(board, CoTogether(board, {}));
  List<Co> both;
  both.Add(card->CoFrames(1));
  both.Add(card->CoFrames(2));
  Start(board, board->CoWait(Start(board, CoTogether(card, std::move(both))), "w"));
  EXPECT_EQ(Said(), "..");
  Loop::Play(0.2f, 0.1f);
  // The first tick gives F for the routine of one frame and a dot for that of two; the second
  // gives its F, and then the waiter's w.
  EXPECT_EQ(Said(), "F.Fw");
  Start(board, board->CoFrameEnd());
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "E");
}

TEST_F(RoutineTest, ErrorsEndOneStepAndAreLoggedByName) {
  std::string log;
  LogOutput::SetListener([&log](const std::string& line, bool) { log += line; });
  struct Case {
    std::function<Co()> routine;
    const char* said;
    const char* logged;
  };
  // "fonw" is f before the error, on from the caller that goes on, and w from the waiter; the log
  // names the step that threw, not its caller.
  const Case cases[] = {
      {[&] { return board->CoFailsInAStep(); }, "fonw", "CoFails(): boom"},
      {[&] { return board->CoFailsAtOnce(); }, "w", "CoFailsAtOnce(): early"},
      {[&] { return board->CoConditionThrows(); }, "w", "CoConditionThrows(): condition"},
  };
  for (const Case& each : cases) {
    log.clear();
    Start(card, card->CoWait(Start(board, each.routine()), "w"));
    Loop::Tick(0.1f);
    EXPECT_EQ(Said(), each.said);
    EXPECT_NE(log.find(each.logged), std::string::npos) << log;
  }
  // Started on something that is off: nothing runs, and a loop over it still lets frames pass.
  card->object->SetActive(false);
  Start(board, board->CoSpins(card));
  EXPECT_EQ(Said(), "");
  Loop::Play(0.3f, 0.1f);
  EXPECT_EQ(Said(), "xxx");
  // The listener holds a reference to the local log, so it must be gone before the test returns.
  LogOutput::SetListener({});
}

TEST_F(RoutineTest, LongAndDeepChains) {
  const auto isRight = std::make_shared<bool>(false);
  Start(board, board->CoPassesTemporaries(isRight));
  Loop::Tick(0.1f);
  EXPECT_TRUE(*isRight);
  Start(board, board->CoDeep(10000, 0));
  Stop(Start(board, board->CoDeep(100000, 9)));
  Start(board, board->CoMany(100000));
  EXPECT_EQ(Said(), "m");
}

TEST_F(RoutineTest, AWholeSceneGoesAtOnce) {
  std::vector<Ref<Actor>> actors;
  for (int i = 0; i < 50; ++i) actors.push_back(SceneObject::New("one", board->object)->Add<Actor>());
  Routine last = Start(actors[0], actors[0]->CoSay("", 9, "NEVER"));
  // Owner and memory differ: actor i owns a routine whose body belongs to actor i - 1. All are
  // below the board and go together, so no "?" may appear; the card stands outside and marks M.
  for (size_t i = 1; i < 50; ++i) last = Start(actors[i], actors[i - 1]->CoWait(last, "?"));
  Start(card, card->CoWait(last, "M"));
  Destroy(board->object);
  Loop::Tick(0.1f);
  EXPECT_EQ(Said(), "M");
}

}  // namespace
