#pragma once
#include <functional>
#include <string>

#include "gamedata/Names.h"
#include "tutorial/TutorialState.h"

class Card;

// A lesson on the table, of one chapter of the map. Here are the steps that lessons share; a lesson's own
// file in lessons/ says what lies on the board, what is said, and which move goes on, and with it how it
// bends the rules. A new one joins the lists in Lessons.h and Lessons.cpp, under the number of its chapter
// (map/MapChapterController.h).
//
//   case 3:
//     ClearUI();
//     co_return Say(Place::middleTop);          // "tutorial.lanes.3"; a tap leads to step 4
//   case 4:
//     AskMore();                                // "tutorial.lanes.4"
//     co_return LetMove(Top(0), OnLane(3));     // this move alone; then the lesson's `OnMoveEnded` goes on
class LessonState : public TutorialState {
 public:
  bool ShowsPouch() const override { return false; }

 protected:
  using TutorialState::TutorialState;
  Ref<Component> Host() const override;  // the run: the steps end with it

  // ---- what lies on the board. Cards are written "sword 3, coin 4, Vision".
  static List<Held<CardData>> Cards(const std::string& text);
  virtual Held<HeroData> Hero() const;                                    // a knight without a name
  Co CoSpawnHeroCard(int health, std::function<void()> whenHeLies = {});  // the hero's card comes in
  Co CoLayOut(std::string lanes);  // lane for lane, parted by "|", in each the top card first
  Co CoDeal();                     // from the deck into the lanes, as each turn does
  Co CoSetDeck(std::string cards, bool isShuffledAloud = false);  // what is dealt from now on
  static constexpr const char* shortDeck =  // of several lessons, after the cards of `CoLayOut`
      "sword 3, coin 4, monster 7, shield 5, sword 3, monster 4, monster 6, monster 4, potion 7, sword 3";
  static void CloseLanes();  // but for one place each

  // ---- parts of the run's screen that aren't explained yet
  static void Hide(const List<Ref<SceneObject>>& parts);
  static void HideSellBox();
  static void HideVevozoAndItems();

  // ---- a move
  struct Spot {  // where a card can go
    Ref<SceneObject> place, dropArea;
  };
  static Ref<Card> Top(int lane);
  static Ref<Card> In(SlotType slot);
  static Ref<Card> GetCardOfClass(CardClass cardClass);  // the first on top of a lane
  static Spot OnLane(int lane);
  static Spot OnLaneOf(const Ref<Card>& card);
  static Spot InSlot(SlotType slot);
  static Spot SellBox();
  static void PointAt(const Ref<SceneObject>& place, float above = aboveCard) {
    TutorialState::PointAt(place, above);
  }
  static void Show(const Ref<Card>& card, const Spot& to);     // by an arrow and the hand
  static void Allow(const Ref<Card>& card, const Spot& to);    // nothing else can be moved
  static void LetMove(const Ref<Card>& card, const Spot& to);  // both
  static void LetPlay();                                       // freely
  static void ClearUI();

  // ---- what follows a move or a deck, where the lesson has rules of its own
  static void AllowNextMove();
  static void StartNextTurn();
  Co CoPlayAgain();  // the same chapter from its beginning

  // Steps 2 to 4 of a lesson that is a game to be won: the game itself, a word about it, and the end.
  void PlayGame(int milestone);

  // ---- the end
  enum class Opens { NextChapter, Nothing };
  static void Complete(int milestone, const char* scene = "MapScene", Opens opens = Opens::NextChapter);

  static constexpr float aboveCard = 1.2f;  // in the world, from its middle
};
