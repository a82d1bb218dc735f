#include "tutorial/Tours.h"

#include "app/LoadManager.h"
#include "collection/CollectionCardOverviewItemController.h"
#include "collection/CollectionDetailMenuController.h"
#include "collection/CollectionMenuController.h"
#include "heroes/HeroDetailMenuController.h"
#include "heroes/HeroMenuController.h"
#include "heroes/HeroOverviewItemController.h"
#include "mainmenu/MainController.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "playerdata/Player.h"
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

void Unlock(const Ref<SceneObject>& button) {
  button->Get<Button>()->SetInteractable(true);
  if (const Ref<Image> image = button->Get<Image>()) image->isHitByPointer = true;
}

}  // namespace

void LockAllBut(const Ref<SceneObject>& wanted, const char* tag) {
  for (const Ref<SceneObject>& button : FindAllByTag(tag))
    button->Get<Button>()->SetInteractable(button == wanted);
}

void Tour::ClearUI() { Teacher().ClearUI(); }
void Tour::Close(const Ref<Menu>& menu) {
  if (menu) menu->Close();
}
void Tour::Report(int milestone) {
  if (AnalyticsManager::Instance) AnalyticsManager::Instance->ReportTutorialChapterCompleted(milestone);
}
void Tour::BuildMainMenu() {
  if (MainController::Instance) MainController::Instance->Setup();
}

// ---------------------------------------------------------------- the merchant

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
    case 6:
      ClearUI();
      Ask(Place::middleTop);
      Teacher().currentTutorialBubble->OverwriteSortingOrder(250, true);
      if (shop) Teacher().currentTutorialBubble->StayAbove(shop->goldText->object->Parent());
      for (const Ref<SceneObject>& button : FindAllByTag("shopButton")) {
        if (!button->GetInParents<CardPurchaseItemController>()) continue;
        Unlock(button);
        PointAt(button, 0.5f, 0.8f);  // beside the name of the spell's pack
      }
      co_return;
    case 7:
      ClearUI();
      co_return Say(Place::middle);
    case 8:
      Player().Save();
      ClearUI();
      co_await Until([shop] {  // it stays as long as something is being sold: a second finger may have bought
        Close(shop);
        return !shop || !shop->Answers();
      });
      co_await Seconds(2);
      BuildMainMenu();
  }
}

// ---------------------------------------------------------------- the album

Co CollectionState::CoStep() {
  switch (step) {
    case 1:
      Ask(Place::middleBottom);
      MayGoOn();
      if (!MainController::Instance) co_return;
      LayoutNow(MainController::Instance->collectionButton->Parent());  // it has just come
      co_return PointAt(MainController::Instance->collectionButton, 0.5f, -0.6f);
    case 2:
      co_return Say(Place::middleBottom);
    case 3:
      AskMore();
      co_await Seconds(1);  // quick taps lead here while the album still drops in
      co_return ShowCollectionArrow();
    case 4:
      co_return Say(Place::middleBottom);
    case 5:
    case 6:
      co_return SayMore();
    case 7:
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
      for (const Ref<MapChapterController>& chapter : map->chapters)  // what its record allows
        if (chapter->tutorialChapterData) chapter->UpdateUI();
  }
}

// ---------------------------------------------------------------- what heroes earn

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
      Taught().modeMenuTutorialDone = Records().hasShownTutorialIntroduction = true;
      Player().Save();
      ClearUI();
      BuildMainMenu();
  }
}
