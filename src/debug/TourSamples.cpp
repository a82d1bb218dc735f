/*
 * Puts the player's records into the state in which a chosen tour is the next one due, and sets up
 * the main menu on them. Samples without a button to press stop there. The others press the main
 * menu's button and leave a coroutine running that answers what the tour shows, one step every
 * three seconds.
 */
#include "collection/CollectionCardOverviewItemController.h"
#include "collection/CollectionDetailMenuController.h"
#include "debug/CollectionOwner.h"
#include "debug/Sample.h"
#include "gamedata/Names.h"
#include "heroes/HeroDetailMenuController.h"
#include "heroes/HeroOverviewItemController.h"
#include "mainmenu/MainController.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "tutorial/TutorialManager.h"

// The tours through the menus; each goes on by itself, as if the player did what he is shown.

namespace {

// Does at most one thing a round, and looks everything up afresh each time, because bubbles and
// menus come and go between rounds. A bubble with an active close button goes first; otherwise the
// hero or card that the tour holds is pressed, but only while its detail menu isn't open, so that
// it isn't opened twice. It never ends by itself.
Co CoFollow() {
  for (;;) {
    co_await Seconds(3);
    const TutorialManager& teacher = *TutorialManager::Instance;
    if (teacher.currentTutorialBubble && teacher.currentTutorialBubble->closeAreaButton->IsActive())
      teacher.currentTutorialBubble->Remove();
    else if (teacher.heroOverviewItemController && !teacher.heroDetailMenuController)
      teacher.heroOverviewItemController->button->onClick.Raise();
    else if (teacher.cardOverviewItem && !teacher.collectionDetailMenuController)
      teacher.cardOverviewItem->showButton->onClick.Raise();
  }
}

// `next` is the tour to be shown, `press` the main menu's button that leads into it, or null to
// stay in the main menu.
void Show(bool TutorialData::*next, void (MainController::*press)()) {
  OwnShareOfCollection(0);  // a newcomer's
  Unlocks& owned = *Player().unlocks;
  // Replaces whatever heroes the line above has left; the spells likewise.
  owned.unlockedHeroes = {HeroName::Froggo};
  owned.unlockedSpellCards = {SpellName::Vision, SpellName::Deny, SpellName::Morph, SpellName::Revenge,
                              SpellName::Support};
  GeneralSaveData& save = Records();
  save.hasShownTutorialIntroduction = false;
  for (const Held<TutorialChapterData>& chapter : save.tutorialData->tutorialChapterData)
    chapter->isCompleted = true;
  // The order of this list matters: all tours before `next` are marked as done, while `next` and
  // those after it stay as they are. For `heroCombatTutorialDone` that marks the merchant and the
  // collection; for `merchantTutorialDone`, the first, it marks nothing.
  for (bool TutorialData::*done :
       {&TutorialData::merchantTutorialDone, &TutorialData::collectionTutorialDone,
        &TutorialData::heroCombatTutorialDone, &TutorialData::modeMenuTutorialDone}) {
    if (done == next) break;
    (*save.tutorialData).*done = true;
  }
  MainController& main = *MainController::Instance;
  // Comes after all changes to the records, so that whatever it reads there is already the
  // newcomer's state.
  main.Setup();
  if (!press) return;
  (main.*press)();
  Start(TutorialManager::Instance, CoFollow());
}

const Sample merchant("Tour.merchant", "MainScene",
                      [] { Show(&TutorialData::merchantTutorialDone, nullptr); });
const Sample shop("Tour.shop", "MainScene",
                  [] { Show(&TutorialData::merchantTutorialDone, &MainController::Shop); });
const Sample collection("Tour.collection", "MainScene",
                        [] { Show(&TutorialData::collectionTutorialDone, nullptr); });
const Sample album("Tour.album", "MainScene",
                   [] { Show(&TutorialData::collectionTutorialDone, &MainController::Collection); });
const Sample heroes("Tour.heroes", "MainScene", [] { Show(&TutorialData::heroCombatTutorialDone, nullptr); });
const Sample heroMenu("Tour.heroMenu", "MainScene",
                      [] { Show(&TutorialData::heroCombatTutorialDone, &MainController::HeroMenu); });
const Sample modes("Tour.modes", "MainScene", [] { Show(&TutorialData::modeMenuTutorialDone, nullptr); });
const Sample modeMenu("Tour.modeMenu", "MainScene",
                      [] { Show(&TutorialData::modeMenuTutorialDone, &MainController::Play); });

}  // namespace
