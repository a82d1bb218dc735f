/*
 * Leads a learning player through the menus in scripted tours. `BeginNext` runs when the main menu
 * has been built, enters the first tour that is still due, and lets only the button it points at
 * answer. Then two sides take turns: `CoStep` puts up bubbles and arrows, and `OnMenuOpened` keeps
 * the opened menu in `TutorialManager`, locks parts of it and moves the script on. Later steps
 * fetch the menu from there. The last step gives back or closes what the tour held; the hero's
 * tour does the same on the map.
 */
#include "tutorial/Tours.h"

#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "collection/CollectionCardOverviewItemController.h"
#include "collection/CollectionDetailMenuController.h"
#include "collection/CollectionMenuController.h"
#include "heroes/HeroDetailMenuController.h"
#include "heroes/HeroMenuController.h"
#include "heroes/HeroOverviewItemController.h"
#include "mainmenu/MainController.h"
#include "platform/base/Log.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "runsetup/ModeMenuLockedItemController.h"
#include "runsetup/ModeSelectionMenuController.h"
#include "services/AnalyticsManager.h"
#include "shop/CardPurchaseItemController.h"
#include "shop/ShopMenuController.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/map/MapChapterController.h"
#include "tutorial/map/MapController.h"

namespace {

TutorialManager& Teacher() { return *TutorialManager::Instance; }
TutorialData& Taught() { return *Records().tutorialData; }

// A menu can have gone with its scene: then there is nothing to point at, to lock or to close.
template <class M>
void StopScrolling(const Ref<M>& menu) {
  if (menu) menu->scrollUI->SetEnabled(false);
}

// In the tavern itself: all buttons, or only the one that a tour points at. Each menu that closes gives them
// back by their own flag; this one is apart from it.
void LetAnswer(bool all, const Ref<Button>& wanted = {}) {
  // With `all` false and no `wanted`, no button matches and the whole tavern is locked. A
  // `CanvasGroup` is added where a button has none yet.
  for (const Ref<Button>& button : FindByTag("UICanvas")->GetAllBelow<Button>())
    if (button->object->tag == "button")
      button->object->GetOrAdd<CanvasGroup>()->isInteractable = all || button == wanted;
}

// A touch needs both: a button that is interactable, and an image that the pointer can hit.
void Unlock(const Ref<SceneObject>& button) {
  button->Get<Button>()->SetInteractable(true);
  if (const Ref<Image> image = button->Get<Image>()) image->isHitByPointer = true;
}

}  // namespace

// An empty `wanted` matches nothing, so the whole tag is locked; the tours do this when a menu
// opens. A `wanted` that doesn't carry the tag itself isn't found here, and so isn't unlocked
// either.
void LockAllBut(const Ref<SceneObject>& wanted, const char* tag) {
  for (const Ref<SceneObject>& button : FindAllByTag(tag))
    button->Get<Button>()->SetInteractable(button == wanted);
}

void Tour::ClearUI() { Teacher().ClearUI(); }
void Tour::Close(const Ref<Menu>& menu) {
  if (menu) menu->Close();
}
void Tour::Report(int milestone) {
  // Without the analytics service a tour still runs; its milestone is then simply not reported.
  if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportTutorialChapterCompleted(milestone);
}
void Tour::BuildMainMenu() {
  if (MainController::Instance) MainController::Instance->Setup();
}

// ---------------------------------------------------------------- what the menus tell

void Tour::ListenToMenus(TutorialManager* teacher) {
  MainController::OnBuilt.Join(teacher, [] { BeginNext(); });
  // Whoever has pressed the button that a tour points at needs its bubbles no longer, nor the button.
  Menu::OnOpening.Join(teacher, [] {
    // Menus that open outside a tour are left alone, with their buttons and whatever else is on
    // the screen.
    if (!CurrentLesson<Tour>()) return;
    ClearUI();
    LetAnswer(false);
  });
  Menu::OnOpened.Join(teacher, [](const Ref<Menu>& menu) {
    if (Tour* tour = CurrentLesson<Tour>()) tour->OnMenuOpened(menu);
  });
  // The bubble and the arrows go as soon as buying begins, but the script waits for `OnBought`. So
  // the words of step 7 come only once the spell is bought.
  CardPurchaseItemController::OnBuying.Join(teacher, [] {
    if (CurrentLesson<MerchantState>()) ClearUI();
  });
  CardPurchaseItemController::OnBought.Join(teacher, [] {
    if (MerchantState* tour = CurrentLesson<MerchantState>()) tour->GoOn();
  });
}

// The first one that is still ahead, once the lessons before it are done. Only what it points at answers.
void Tour::BeginNext() {
  LetAnswer(true);  // the last one has ended
  // Cleared first and set again by `enter`, so that it stays false on each way out below that
  // begins no tour.
  Teacher().isTutorial = false;
  if (IsTutorialDone()) return;
  // A chapter beyond the end of the list counts as not completed: with 18 entries the last index
  // is 17, so asking for 18 gives false instead of reading past the list.
  const auto isCompleted = [](int chapter) {
    const auto& chapters = Taught().tutorialChapterData;
    return chapter < chapters.Count() && chapters[chapter]->isCompleted;
  };
  constexpr int vevozoLesson = 18, heroLesson = 20;
  if (!isCompleted(vevozoLesson)) return;

  // `wanted` is the one button of the tavern that still answers. Pressing it opens the menu whose
  // `OnMenuOpened` leads the tour out of step 1.
  const auto enter = [](Held<TutorialState> tour, const Ref<Button>& wanted) {
    LetAnswer(false, wanted);
    Teacher().isTutorial = true;
    Teacher().stateMachine->ChangeState(std::move(tour));
  };
  MainController& main = *MainController::Instance;
  // The order of the branches is the order of the tours. Say the merchant and the album are done
  // but lesson 20 isn't: then no tour is entered, all buttons keep answering, and the tour of what
  // heroes earn waits until that lesson has been completed.
  if (!Taught().merchantTutorialDone) {
    main.merchantButton->object->SetActive(true);
    enter(New<MerchantState>(), main.merchantButton);
  } else if (!Taught().collectionTutorialDone) {
    main.BringIn(main.collectionButton);
    enter(New<CollectionState>(), main.collectionButton->GetBelow<Button>());
  } else if (!isCompleted(heroLesson)) {
    return;
  } else if (!Taught().heroCombatTutorialDone) {
    main.BringIn(main.heroMenuButton);
    enter(New<HeroProgressState>(), main.heroMenuButton->GetBelow<Button>());
  } else if (!Taught().modeMenuTutorialDone) {
    enter(New<ModeMenuState>(), main.playButton);
  }
}

// ---------------------------------------------------------------- the merchant

void MerchantState::OnMenuOpened(const Ref<Menu>& menu) {
  // `OnMenuOpened` is called for whichever menu opens during the tour, so anything but the shop is
  // passed over.
  const Ref<ShopMenuController> shop = menu->Get<ShopMenuController>();
  if (!shop) return;
  Teacher().shopMenuController = shop;
  StopScrolling(shop);
  Taught().MeetMerchant();
  Report(12);
  shop->UpdateCurrencyUI();
  // From here on the shop's buttons are locked; step 6 unlocks those that sell spells.
  UIUtility::ToggleButtons(false, "shopButton");
  // Opening the shop counts as confirming the bubble of step 1, so the player needn't tap it as
  // well.
  TutorialEvents::OnTutorialBubbleConfirmed.Raise();
}

// The opening of the shop leads out of step 1, and a purchase out of step 6; the steps between
// them are words to be tapped away. `shop` is fetched anew on each run, since in step 1 it isn't
// open yet.
Co MerchantState::CoStep() {
  const Ref<ShopMenuController> shop = Teacher().shopMenuController;
  switch (step) {
    case 1:
      co_await Seconds(0.1f);
      Ask(Place::middle);
      MayGoOn();
      if (MainController::Instance) PointAt(MainController::Instance->merchantButton->object, 0.5f);
      co_return;
    case 2:
      ClearUI();  // he may have pressed before there was a bubble
      co_return Say(Place::middle);
    case 3:
    case 4:
      co_return SayMore();
    case 5:
      if (shop) PointAt(shop->goldText->object, 0.4f);
      co_return SayMore();
    case 6: {
      ClearUI();
      // The tag alone doesn't tell a spell from other things in the shop; lying within a
      // `CardPurchaseItemController` does.
      const List<Ref<SceneObject>> spells =
          FindAllByTag("shopButton").Where([](const Ref<SceneObject>& button) {
            return bool(button->GetInParents<CardPurchaseItemController>());
          });
      if (spells.IsEmpty()) {  // he owns them all
        // Two steps are taken at once: 6 becomes 7 here, and `GoOn` leads to 8, past the words of
        // step 7.
        ++step;                // nor is there a choice to praise
        co_return GoOn();
      }
      Ask(Place::middleTop);
      Teacher().currentTutorialBubble->OverwriteSortingOrder(250, true);
      if (shop) Teacher().currentTutorialBubble->StayAbove(shop->goldText->object->Parent());
      for (const Ref<SceneObject>& button : spells) {
        Unlock(button);
        PointAt(button, 0.5f, 0.8f);  // beside the name of the spell's pack
      }
      co_return;
    }
    case 7:
      ClearUI();
      co_return Say(Place::middle);
    case 8:
      Player().Save();
      ClearUI();
      // The condition does the closing itself: each time it is asked it tries again, until the
      // shop is gone or no longer answers. The lambda holds its own `shop`, which turns empty when
      // the menu goes.
      co_await Until([shop] {  // it stays as long as something is being sold: a second finger may have bought
        Close(shop);
        return !shop || !shop->Answers();
      });
      co_await Seconds(3);  // until the curtain is open
      BuildMainMenu();
  }
}

// ---------------------------------------------------------------- the album

void CollectionState::OnMenuOpened(const Ref<Menu>& menu) {
  // Two menus come in turn: the album leads from step 1 to 2, the pack from step 3 to 4. The
  // album's cross is locked, so that the way on is through the pack that `ShowCollectionArrow`
  // unlocks.
  if (const auto album = menu->Get<CollectionMenuController>()) {
    Teacher().collectionMenuController = album;
    Teacher().cardOverviewItem = album->collectionCardOverviewItems.First();
    album->closeButton->SetInteractable(false);
    StopScrolling(album);
    LockAllBut({}, "collectionButton");
    TutorialEvents::OnTutorialBubbleConfirmed.Raise();
  } else if (const auto pack = menu->Get<CollectionDetailMenuController>()) {
    ClearUI();
    Teacher().collectionDetailMenuController = pack;
    for (const Ref<ScrollView>& list : pack->object->GetAllBelow<ScrollView>()) list->SetEnabled(false);
    LockAllBut({}, "collectionButton");
    GoOn();
  }
}

Co CollectionState::CoStep() {
  switch (step) {
    case 1:
      Ask(Place::middleBottom);
      MayGoOn();
      if (!MainController::Instance) co_return;
      // The arrow is placed by where the button lies, and that is right only after its row has
      // been laid out with it.
      LayoutNow(MainController::Instance->collectionButton->Parent());  // it has just come
      co_return PointAt(MainController::Instance->collectionButton, 0.5f, -0.6f);
    case 2:
      co_await Seconds(0.8f);  // until the album hangs there
      co_return Say(Place::middleBottom);
    case 3:
      AskMore();
      co_await Seconds(1);  // quick taps lead here while the album still drops in
      co_return ShowCollectionArrow();
    case 4:
      co_await Seconds(0.8f);
      co_return Say(Place::middleBottom);
    case 5:
    case 6:
      co_return SayMore();
    case 7:
      // Saved before the waits and the change of scene, so that a player who leaves in between
      // doesn't get the tour again. The main menu isn't rebuilt here: the hero's lesson comes
      // next, and the way to it is the map.
      Taught().collectionTutorialDone = true;
      Player().Save();
      ClearUI();
      Close(Teacher().collectionMenuController);
      Close(Teacher().collectionDetailMenuController);
      co_await Seconds(1);
      Report(13);
      LoadManager::Instance->LoadScene("MapScene", 350);
  }
}

// The way into the first pack of the album.
void CollectionState::ShowCollectionArrow() {
  // Empty when there is no album to point into; step 3 then shows its words without an arrow.
  const Ref<CollectionCardOverviewItemController> pack = Teacher().cardOverviewItem;
  if (!pack) return;
  Unlock(pack->showButton->object);
  PointAt(pack->showButton->object, 0.5f, 0.1f);
}

// ---------------------------------------------------------------- the first hero

Co HeroState::CoStep() {
  const Ref<MapController> map = Teacher().mapController;
  switch (step) {
    case 1:
      Ask(Place::middleTop);
      if (!map) co_return;
      StopScrolling(map);
      // The buttons of all other chapters are locked. A chapter can have more than one tagged
      // object, and each one of the hero's gets an arrow: centred on the pack, shifted by -0.82 on
      // anything else.
      for (const Ref<SceneObject>& object : FindAllByTag("mapButton")) {
        const Ref<MapChapterController> chapter = object->GetInParents<MapChapterController>();
        const bool isHero =
            chapter && chapter->tutorialChapterData->index == MapChapterController::heroChapter;
        object->Get<Button>()->SetInteractable(isHero);
        if (isHero) PointAt(object, 0.5f, object == chapter->pack ? 0 : -0.82f);  // his name stays free
      }
      co_return;
    case 2:
      co_return Say(Place::middleBottom);
    case 3:
      ClearUI();
      if (!map) co_return;
      map->scrollUI->SetEnabled(true);
      map->closeButton->SetInteractable(true);
      // Unlocking every button instead would also open chapters that the player hasn't reached.
      // `UpdateUI` sets each one by its own record, and those without a record are left out.
      for (const Ref<MapChapterController>& chapter : map->chapters)  // what its record allows
        if (chapter->tutorialChapterData) chapter->UpdateUI();
  }
}

// ---------------------------------------------------------------- what heroes earn

void HeroProgressState::OnMenuOpened(const Ref<Menu>& menu) {
  if (const auto heroes = menu->Get<HeroMenuController>()) {
    Teacher().heroMenuController = heroes;
    // Looked up by name, so the order of the list doesn't matter. Without such a row the result is
    // empty, and step 3 ends before it points at anything.
    Teacher().heroOverviewItemController =
        heroes->scrollUI->content->GetAllBelow<HeroOverviewItemController>().Find(
            [](const auto& row) { return row->heroData->heroName == HeroData::HeroName::Froggo; });
    for (const Ref<Button>& cross : {heroes->closeButton, heroes->areaCloseButton})
      cross->SetInteractable(false);
    LockAllBut({}, "heroMenuButton");
    GoOn();
  } else if (const auto hero = menu->Get<HeroDetailMenuController>()) {
    ClearUI();
    Teacher().heroDetailMenuController = hero;
    for (const Ref<Button>& cross : {hero->closeButton, hero->areaCloseButton}) cross->SetInteractable(false);
    // The list moves the script on at once, a hero's sheet only after 1.2 seconds. Step 4 waits
    // one second more, so its words come about 2.2 seconds after the sheet has opened.
    Run(CoGoOn(1.2f));
  }
}

Co HeroProgressState::CoStep() {
  const Ref<HeroMenuController> heroes = Teacher().heroMenuController;
  const Ref<HeroDetailMenuController> hero = Teacher().heroDetailMenuController;
  switch (step) {
    case 1:
      Ask(Place::middle);
      co_await Seconds(1);
      if (step == 1 && MainController::Instance)  // he may have pressed it by now
        PointAt(MainController::Instance->heroMenuButton, 0.5f, -0.6f);
      co_return;
    case 2:
      co_return co_await CoSay(Place::middleBottom, 1);
    case 3: {
      AskMore();
      // Scrolling by hand is stopped, then `ShowChild` brings Froggo's row into view, and only
      // then is the arrow set. His button is the one of this tag that answers, so step 3 can be
      // left only through his sheet.
      StopScrolling(heroes);
      const Ref<HeroOverviewItemController> froggo = Teacher().heroOverviewItemController;
      if (!froggo || !heroes) co_return;
      LockAllBut(froggo->button->object, "heroMenuButton");
      heroes->scrollUI->ShowChild(froggo->object);
      co_return PointAt(froggo->button->object, 0.5f, 1.2f);  // behind his name
    }
    case 4:
      co_await Seconds(1);
      co_await CoSay(Place::middleBottom, 1);
      StopScrolling(hero);
      LockAllBut({}, "heroMenuButton");  // the list comes back when the tour closes him
      if (hero) PointAt(hero->slotProgressTransform, 0.1f);
      co_return;
    case 5:
      ClearUI();
      co_await CoSay(Place::middleTop, 1);
      if (hero) PointAt(hero->swordCardSlot, 0.65f, 1.65f);  // the sword's place in it
      co_return;
    case 6:
      Teacher().RemoveAllTutorialArrows();
      co_return SayMore();
    case 7:
      // `BeginNext` reads this flag, so it has to be set before the main menu is built again;
      // otherwise this same tour would begin anew. With it set, `ModeMenuState` is the next in
      // line.
      Taught().heroCombatTutorialDone = true;
      Report(15);
      Player().Save();
      ClearUI();
      Close(hero);
      co_await Seconds(1);
      Close(heroes);
      co_await Until([heroes] { return !heroes; });  // it gives all buttons back when it goes
      BuildMainMenu();
  }
}

// ---------------------------------------------------------------- the ways to play

void ModeMenuState::OnMenuOpened(const Ref<Menu>& menu) {
  const Ref<ModeSelectionMenuController> modes = menu->Get<ModeSelectionMenuController>();
  if (!modes) return;
  Teacher().modeSelectionMenuController = modes;
  // The first locked mode in the list lends its progress to the arrow of step 3.
  if (const auto closed = modes->scrollUI->content->GetBelow<ModeMenuLockedItemController>())
    Teacher().modeUnlockTransform = closed->progressTransfrom;
  // All three ways out are locked until step 6 gives them back; without that step the player
  // couldn't leave the menu.
  for (const Ref<Button>& button : {modes->closeButton, modes->backButton, modes->areaCloseButton})
    button->SetInteractable(false);
  LockAllBut({}, "modeMenuButton");
  Run(CoGoOn(1.2f));
}

Co ModeMenuState::CoStep() {
  const Ref<MainController> main = MainController::Instance;
  const Ref<ModeSelectionMenuController> modes = Teacher().modeSelectionMenuController;
  switch (step) {
    case 1:
      Ask(Place::middleTop);
      if (main) PointAt(main->playButton->object, 0.5f);
      co_return;
    case 2:
      Say(Place::middleBottom);  // the first closed one is the third from above
      co_return StopScrolling(modes);
    case 3:
      PointAt(Teacher().modeUnlockTransform, 0.25f, 2);  // its end, beside the words above it
      co_return SayMoreAtOnce();
    case 4:
      Teacher().RemoveAllTutorialArrows();
      co_return SayMore();
    case 5:
      co_return SayMore();
    case 6:
      // Unlike the tours of the shop, the album and the heroes, this one doesn't close its menu.
      // It gives back scrolling, the ways out and the modes, so that the player can choose one
      // straight away.
      if (modes) {
        modes->scrollUI->SetEnabled(true);
        for (const Ref<Button>& button : {modes->closeButton, modes->backButton, modes->areaCloseButton})
          button->SetInteractable(true);
      }
      for (const Ref<SceneObject>& button : FindAllByTag("modeMenuButton")) {
        Log("enable: " + button->name);
        Unlock(button);
      }
      Report(16);  // only a player who is still learning is counted
      // With this flag set, the chain in `BeginNext` has no tour left to enter, and the buttons of
      // the tavern all go on answering.
      Taught().modeMenuTutorialDone = Records().hasShownTutorialIntroduction = true;
      Player().Save();
      ClearUI();
      BuildMainMenu();
  }
}
