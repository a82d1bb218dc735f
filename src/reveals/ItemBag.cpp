/*
 * Dresses the wrap for one item and plays its unfolding. `Setup` leaves just the first layer
 * visible, and `CoOpen` goes on from there, swapping one layer for the next. `Shine` is separate,
 * so the caller chooses when the glow comes.
 */
#include "reveals/ItemBag.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "widgets/UIKeyRopeMover.h"

DESCRIBE(ItemBag)

void ItemBag::Setup(InventoryItemData::InventoryItemName item) {
  for (const Ref<Image>& image : {itemImage, itemImageShadow}) {
    image->SetSprite(gameAtlas.Find(NameOf(item)));
    image->SetNativeSize();
  }
  for (int i = 0; i < inventoryBagLayers.Count(); ++i) inventoryBagLayers[i]->SetActive(i == 0);
}

void ItemBag::Shine() {
  TweenScale(shineIcon->object, 1.5f, 1)->SetEase(Ease::OutSine);
  TweenLocalAngles(shineIcon->object, {0, 0, 45}, 1)->SetEase(Ease::OutSine);
}

Co ItemBag::CoOpen(List<float> seconds) {
  constexpr int cordSlips = 2;
  PlaySound(FMODAudioManager::FMODSoundEvent::ItemReveal);
  keyLockedFull->SetActive(false);
  keyLocked->Get<UIKeyRopeMover>()->canUpdate = true;
  // `seconds` is read by layer index, so it needs at least as many entries as there are layers. A
  // zero moves on without a wait.
  for (int i = 0; i < inventoryBagLayers.Count(); ++i) {
    if (i > 0) inventoryBagLayers[i - 1]->SetActive(false);
    inventoryBagLayers[i]->SetActive(true);
    if (i == cordSlips)
      TweenAnchoredY(ropeAnimation, ropeAnimation->AnchoredPosition().y - 186, 0.17f)->SetEase(Ease::OutSine);
    if (seconds[i] > 0) co_await Seconds(seconds[i]);
  }
  rope->SetParent(ropeAnchor);
}
