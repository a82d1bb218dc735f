#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
class Text;

// What the packs below it hold.
class CollectionHeadlineItemController : public Component {
 public:
  FIELDS(CollectionHeadlineItemController)
  FIELD(Ref<Image>, icon);
  FIELD(Ref<Text>, headlineNameText);
};
