#pragma once
#include "gamedata/StickerData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Card;
class Image;

// One sticker as it is seen on a card. It shares its record with the card's description, so that numbers
// changed in play stay with the card.
class StickerController : public Component {
 public:
  FIELDS(StickerController)
  Ref<Card> card;
  FIELD(Ref<Image>, stickerTop, stickerBg, stickerShadow, stickerIcon);
  Held<StickerData> stickerData;
  FIELD(Atlas, gameAtlas);

  void Setup(Held<StickerData> s, Ref<Card> card);
};
