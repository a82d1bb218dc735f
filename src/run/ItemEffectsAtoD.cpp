/*
 * Gives the item effects bodies that finish at once, so a caller can await them and go straight on
 * with the board unchanged. They keep no state and don't call one another. CoBroom alone does
 * something more, since its caller gets a result through a callback.
 */
#include "board/Card.h"
#include "board/LaneController.h"
#include "run/InventoryController.h"

// First forms: the items' effects end at once.

Co InventoryController::CoAnvil(Ref<Card>) { co_return; }
// The co_return is what makes such a body a coroutine. Without it this would be an ordinary
// function that ends without returning its Co, which is undefined behaviour.
Co InventoryController::CoBait() { co_return; }
Co InventoryController::CoBelt() { co_return; }
Co InventoryController::CoBlacksmithhammer(Ref<PlayerCardSlot>) { co_return; }
Co InventoryController::CoBluePrint(Ref<Card>) { co_return; }
// Reports through the callback that no card was broomed, and does so before it ends, so the answer
// is there when the awaiting caller goes on. The callback is called without a test: an empty
// std::function would throw here.
Co InventoryController::CoBroom(Ref<Card>, std::function<void(bool)> CardWasBroomed) {
  CardWasBroomed(false);
  co_return;
}
// The parameters are unnamed because the body doesn't use them; their types still have to match
// the declaration.
Co InventoryController::CoCloak(Ref<Card>, int) { co_return; }
Co InventoryController::CoCollar(Ref<Card>, int) { co_return; }
Co InventoryController::CoContract() { co_return; }
Co InventoryController::CoCrossbow(Ref<Card>) { co_return; }
Co InventoryController::CoCursedCoin() { co_return; }
// Both parameters have the same type, so the compiler won't notice if a caller swaps them.
Co InventoryController::CoCursedRing(Ref<Card>, Ref<Card>) { co_return; }
Co InventoryController::CoDaggers(Ref<Card>) { co_return; }
Co InventoryController::CoElixir(int) { co_return; }
Co InventoryController::CoEye() { co_return; }
Co InventoryController::CoFang(int) { co_return; }
Co InventoryController::CoFlask() { co_return; }
Co InventoryController::CoGoblet() { co_return; }
Co InventoryController::CoHook(Ref<LaneController>) { co_return; }
Co InventoryController::CoHorn(Ref<Card>) { co_return; }
// Card first, then lane; CoWhetstone takes them the other way round.
Co InventoryController::CoKnuckles(Ref<Card>, Ref<LaneController>) { co_return; }
Co InventoryController::CoLookinglass(Ref<LaneController>) { co_return; }
Co InventoryController::CoMushroom(int) { co_return; }
Co InventoryController::CoOil() { co_return; }
Co InventoryController::CoPiggybank(Ref<Card>) { co_return; }
Co InventoryController::CoPike(Ref<Card>) { co_return; }
Co InventoryController::CoPocketMirror(int) { co_return; }
Co InventoryController::CoPrayerbeads() { co_return; }
Co InventoryController::CoReveal(Ref<Card>) { co_return; }
Co InventoryController::CoScabbard(Ref<Card>, int) { co_return; }
Co InventoryController::CoShoulderpads(Ref<Card>) { co_return; }
Co InventoryController::CoSmokebomb(Ref<PlayerCardSlot>) { co_return; }
Co InventoryController::CoSoulFlame(Ref<Card>) { co_return; }
Co InventoryController::CoStringofears() { co_return; }
Co InventoryController::CoTorch() { co_return; }
Co InventoryController::CoTrap(Ref<Card>) { co_return; }
Co InventoryController::CoVoucher() { co_return; }
Co InventoryController::CoWhetstone(Ref<LaneController>, Ref<Card>) { co_return; }
