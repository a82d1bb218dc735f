#include "table/tavern/ClothRollUIController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"

DESCRIBE(ClothRollUIController)

void ClothRollUIController::SetRollAnimToOffset(int offset) {
  if (std::exchange(lastBlockOffset, offset) != offset)
    PlaySound(FMODAudioManager::FMODSoundEvent::ClothRolls);
  if (!clothBg) return;
  const auto setHeight = [](const Ref<Image>& image, float height) {
    image->object->SetSize({image->object->Size().x, height});
  };
  for (const Ref<Image>& laneBg : laneBgs) setHeight(laneBg, heightForLaneBg[offset]);
  setHeight(clothBg, heightForClothBg[offset]);
  object->SetLocalPosition({0, heightForRollAnim[offset]});
  anim2->object->SetActive(offset == 1);
  anim1->object->SetActive(offset == 2);
  anim0->object->SetActive(offset == 3);
}
