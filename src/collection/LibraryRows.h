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
  FIELDS(LibraryCardItemController)
  FIELD(Ref<Card>, card);
  FIELD(Ref<Text>, descText);
  void Setup(Held<CardData> cardData);
};

class LibraryItemItemController : public Component {
 public:
  FIELDS(LibraryItemItemController)
  FIELD(Ref<InventoryItem>, item);
  FIELD(Ref<Text>, descText);
  void Setup(Held<InventoryItemData> itemData);
};

class LibraryStickerItemController : public Component {
 public:
  FIELDS(LibraryStickerItemController)
  FIELD(Ref<StickerController>, sticker);
  FIELD(Ref<Text>, descText);
  void Setup(Held<StickerData> stickerData);
};
