#pragma once
#include <string>

#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/Teaching.h"
#include "playerdata/TutorialData.h"
#include "table/run/RunEvents.h"
#include "tutorial/TutorialBubbleMenuController.h"
#include "tutorial/TutorialEvents.h"
#include "tutorial/TutorialStateMachine.h"

class Card;
class ChestUnlockMenuController;
class CollectionCardOverviewItemController;
class CollectionDetailMenuController;
class CollectionMenuController;
class HeroDetailMenuController;
class HeroMenuController;
class HeroOverviewItemController;
class MapController;
class ModeSelectionMenuController;
class ShopMenuController;
class TutorialArrowController;
class TutorialHandController;

// Teaches new players: it holds the current lesson, tour or hint, begins a chapter's lesson when the run's
// scene is there, and owns what all of them show, the speech bubble, the arrows and the hand. What a lesson
// says and asks stands in the lesson (LessonState.h, Lessons.h). Hints begin by events of the run
// and of the menus.
class TutorialManager : public Manager<TutorialManager> {
 public:
  using BubblePosition = TutorialBubbleMenuController::BubblePosition;

  Held<TutorialStateMachine> stateMachine = New<TutorialStateMachine>();
  static inline bool &isTutorial = Teaching::isTutorial, &hasLessons = Teaching::hasLessons;
  static inline Event<Ref<Card>>&OnChestSpawned = RunEvents::OnChestSpawned,
                &OnCrateSpawned = RunEvents::OnCrateSpawned,
                &OnCursedGoldSpawned = RunEvents::OnCursedGoldSpawned,
                &OnMonsterInHand = RunEvents::OnMonsterInHand;
  Held<TutorialChapterData> currentTutorialChapterData;  // of the running lesson

  // ---- what is on screen; each is absent once it has gone, with its scene at the latest
  Ref<TutorialBubbleMenuController> currentTutorialBubble;
  List<Ref<TutorialArrowController>> tutorialArrows;
  Ref<TutorialHandController> tutorialHand;

  // ---- what the tours point at and close: they note it here
  Ref<ModeSelectionMenuController> modeSelectionMenuController;
  Ref<SceneObject> modeUnlockTransform;  // the progress of the first closed mode
  Ref<CollectionMenuController> collectionMenuController;
  Ref<CollectionDetailMenuController> collectionDetailMenuController;
  Ref<CollectionCardOverviewItemController> cardOverviewItem;  // the first pack of the album
  Ref<ShopMenuController> shopMenuController;
  Ref<HeroMenuController> heroMenuController;
  Ref<HeroOverviewItemController> heroOverviewItemController;
  Ref<HeroDetailMenuController> heroDetailMenuController;
  Ref<MapController> mapController;
  int goldMissing = 0;  // what the hint about it tells

  // ---- bubble, arrows and hand (TutorialOverlays.cpp); places are in the world, as `SceneObject::Position`
  Ref<TutorialBubbleMenuController> DisplayTutorialBubble(BubblePosition bubblePosition, std::string text,
                                                          bool buttonDisabled);
  void RemoveTutorialBubble();
  void DisplayTutorialArrow(Vector3 position);
  void DisplayTutorialArrowWithOffset(Vector3 worldPosition, Vector2 offset);  // in canvas units
  void RemoveAllTutorialArrows();
  void DisplayTutorialHand(Vector3 fromPostion, Vector3 toPosition);
  void RemoveTutorialHand();
  void RemoveOverlays();  // all of these
  void ClearUI();         // likewise, and in a run nothing can be moved

  // ---- the beginning of a lesson (LessonStart.cpp)
  void ChooseChapter(int index);  // whoever calls it loads "GameScene", where its lesson then begins
  Co CoStartTutorial();
  Co CoDealInitialCards(List<int> dealAmount);  // so many of the deck into each lane, the first on top

  // ---- hints (HintStart.cpp)
  void ShowWaitingHint();  // the board has given play back: now there is time for one
  void ShowStaleStateTutorial();
  void DisplayReturnRewardTutorial();
  void DisplayVevozoCapTutorial();
  void DisplayCustomCardTutorial();
  void DisplayGoldMissingTutorial(int missing);
  void DisplayInterstitialsTutorial();
  void DisplayChestOdds(Ref<ChestUnlockMenuController> chest = {});  // or those of a run's chests
  FIELDS(TutorialManager)

 protected:
  void OnInstanceCreated() override;
  void OnInstanceDestroyed() override { isTutorial = false; }
  void OnStarted() override;
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Co CoSetupGameBoard();
  void SetupValues();
  void SceneLoaded();
  void HandleChestSpawned();
  void HandleCrateSpawned();
  bool cursedGoldIsNew = false, monsterInHandIsNew = false;  // and their hint waits for a calm moment
};

// The current lesson, tour or hint, and the lesson that runs if it is of that kind (Lessons.h).
Held<TutorialState> CurrentTutorialState();
template <class State>
State* CurrentLesson() {
  return IsTutorial() ? dynamic_cast<State*>(CurrentTutorialState().Get()) : nullptr;
}
