#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;
class Text;
struct CrossPromoGameData;

// One of our other games in the list: a tap opens its page in the store. Its icon comes later, or never.
class CrossPromoGameListItemController : public Component {
 public:
  FIELDS(CrossPromoGameListItemController)
  FIELD(Ref<Text>, gameNameText, gameDescText);
  FIELD(Ref<Image>, gameIcon);  // unseen until its picture is there
  Held<CrossPromoGameData> gameData;

  void Setup(Held<CrossPromoGameData> gD);
  void OpenGame();

 private:
  Co CoLoadIcon();
};
