/*
 * Puts a sticker's record on screen: Setup keeps the card and the record, then takes boss or
 * ordinary artwork from the atlas for those of the images that are set.
 */
#include "table/spells/StickerController.h"

#include "platform/drawing/Image.h"
#include "table/board/Card.h"

DESCRIBE(StickerController)

void StickerController::Setup(Held<StickerData> s, Ref<Card> onCard) {
  card = std::move(onCard);
  stickerData = std::move(s);
  const bool isBoss = stickerData->stickerType == StickerData::StickerType::boss;
  const auto show = [&](const Ref<Image>& image, const std::string& name) {
    if (!image) return;
    image->SetSprite(gameAtlas.Find(name));
    image->SetNativeSize();
  };
  show(stickerTop, isBoss ? "bossStickerTop" : "stickerTop");
  show(stickerBg, isBoss ? "bossStickerBg" : "stickerBg");
  show(stickerShadow, isBoss ? "bossStickerShadow" : "stickerShadow");
  // The icon has no boss variant, its sprite goes by the sticker's own name.
  show(stickerIcon, NameOf(stickerData->stickerName));
  object->SetLocalScale(1);
}
