#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Card;
class InventoryItem;
class StickerController;
class Text;

// The rows of the library: a picture and what it does.

class LibraryCardItemController : public Component {  // a spell or a boss
 public:
  Ref<Card> card;
  Ref<Text> descText;
  void Setup(Held<CardData> cardData);
  FIELDS(LibraryCardItemController)
};

class LibraryItemItemController : public Component {
 public:
  Ref<InventoryItem> item;
  Ref<Text> descText;
  void Setup(Held<InventoryItemData> itemData);
  FIELDS(LibraryItemItemController)
};

class LibraryStickerItemController : public Component {
 public:
  Ref<StickerController> sticker;
  Ref<Text> descText;
  void Setup(Held<StickerData> stickerData);
  FIELDS(LibraryStickerItemController)
};
