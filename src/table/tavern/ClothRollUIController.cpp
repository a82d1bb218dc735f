/*
 * Lays the roll, the cloth and the lanes out for a number of closed places. SetRollAnimToOffset
 * takes the new number and tweens `rolled` towards it; each step goes through Roll, which works
 * out every height and the visible roll from that one value.
 */
#include "table/tavern/ClothRollUIController.h"

#include "app/FMODAudioManager.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"

DESCRIBE(ClothRollUIController)

void ClothRollUIController::SetRollAnimToOffset(int offset) {
  if (std::exchange(lastBlockOffset, offset) != offset)
    PlaySound(FMODAudioManager::FMODSoundEvent::ClothRolls);
  if (!clothBg) return;
  // The old tween has to go first, or two would write `rolled` by turns. The new one starts from
  // what is seen now.
  StopTweens(this);
  if (!App::IsDrawing()) return Roll(float(offset));
  TweenNumber(
      this, [this] { return rolled; }, [this](float closed) { Roll(closed); }, float(offset), 0.35f)
      ->SetEase(Ease::InOutSine);
}

void ClothRollUIController::Roll(float closed) {
  rolled = closed;
  const auto at = [closed](const List<float>& heights) {
    // Capped so that the entry after it exists: 3 gives the pair 466 and 386 with a part of 1, so
    // 386, and 1.5 gives 506.
    const int from = std::min(int(closed), heights.Count() - 2);
    return Lerp(heights[from], heights[from + 1], closed - float(from));
  };
  const auto setHeight = [](const Ref<Image>& image, float height) {
    image->object->SetSize({image->object->Size().x, height});
  };
  for (const Ref<Image>& laneBg : laneBgs) setHeight(laneBg, at(heightForLaneBg));
  setHeight(clothBg, at(heightForClothBg));
  object->SetLocalPosition({0, at(heightForRollAnim)});
  object->SetLocalScale({1, std::min(closed, 1.0f), 1});  // it grows out of the flat cloth
  anim2->object->SetActive(closed > 0 && closed <= 1);
  anim1->object->SetActive(closed > 1 && closed <= 2);
  anim0->object->SetActive(closed > 2);
}
