/*
 * Plays single animations of the dealer, the beer, the gnome and the curtain. The first three
 * belong to a running game: they are started over the table in standard mode and reach their
 * controllers through `Game()`. The curtain is shown over the main scene and creates its own
 * controller.
 */
#include "debug/Sample.h"
#include "platform/scenes/Template.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/tavern/DadorBeerAnimationController.h"
#include "table/tavern/DadorCollectAnimationController.h"
#include "table/tavern/DealerAnimationController.h"
#include "table/tavern/MerchantTransitionController.h"

// What happens around the table at a run's end. `--dealer Mogor` and `--tavern 3` go with them.

namespace {

using enum GameMode::Mode;
using Mood = DealerAnimationController::DealerAnimationType;
using Service = DadorBeerAnimationController::AnimationType;

const Sample dealerWon("DealerWon", {.mode = standard},
                       [] { Game().dealerAnimationController->PlayAnimation(Mood::won); });
const Sample dealerLost("DealerLost", {.mode = standard},
                        [] { Game().dealerAnimationController->PlayAnimation(Mood::lost); });
const Sample beerServed("BeerServed", {.mode = standard},
                        [] { Game().dadorBeerAnimationController->PlayAnimation(Service::serve); });
const Sample gnomeCollects("GnomeCollects", {.mode = standard}, [] {
  const Ref<DadorCollectAnimationController> gnome = Game().dadorCollectAnimationController;
  // This animation is a coroutine, so calling it is not enough: it has to be started, here on the
  // gnome's own controller.
  Start(gnome, gnome->CoPlayAnimation(40));
});
const Sample curtain("CurtainCloses", "MainScene", [] {
  // Placed under the object tagged `UICanvas`, which the scene must have by then.
  const auto curtain = Create<MerchantTransitionController>("MerchantCurtain", FindByTag("UICanvas"));
  Start(curtain, curtain->CoDisplay());
});

}  // namespace
