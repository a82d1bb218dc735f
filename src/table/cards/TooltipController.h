#pragma once
#include <string>

#include "gamedata/StickerData.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Card;
class Image;
class InventoryItem;
class Text;

// One panel that explains something: a picture and a text, as high as the text needs. `ToolTipButton` takes
// panels from the pool, places them and lets them pop in.
class TooltipController : public Component {
 public:
  FIELDS(TooltipController)
  static inline Event<> OnItemOpened;  // about to
  static inline Event<bool> OnClosed;  // whether it was an item's
  FIELD(Ref<Text>, descText);
  FIELD(Ref<Image>, icon);
  FIELD(Atlas, gameAtlas, inventoryItemAtlas);
  FIELD(Ref<SceneObject>, stickerAnchor);
  FIELD(Template, stickerTemplate);
  Ref<SceneObject> currentSticker;  // the picture of the sticker that is explained

  void DisplaySpellTooltip(Ref<Card> card);
  void DisplayNeutralTooltip(Ref<Card> card);  // a chest or a crate
  void DisplaySpellVariantTooltip(Ref<Card> card);
  void DisplayStickerTooltip(Held<StickerData> stickerData);
  void DisplayItemTooltip(Ref<InventoryItem> item);
  void Remove();  // back to its pool

  static Ref<TooltipController> Take();  // from the scene's pool

 private:
  void Show(Sprite picture, float scale, std::string text);
  bool isOfItem = false;
};
