#pragma once
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"

class Image;

// A coin or a tooth on the board: it hops a few times, then rests. A tooth vanishes by itself; a coin waits
// until whoever collects it calls `Remove`. `UIBounce` moves the object itself and starts the hops.
class CoinAnimation : public Component {
 public:
  FIELDS(CoinAnimation)
  ENUM(CoinType, coin, tooth)

  FIELD(float, bounceHeight) = 100;
  FIELD(Ref<Image>, coinImage, shadowImage);
  FIELD(int, maxBounces) = 3;
  FIELD(List<Sprite>, coinBounceSprites, coinEndSprite);
  FIELD(CoinType, coinType) = CoinType::coin;

  void Display();
  void Remove();
  Co CoinFlipRoutine();
  void ChangeCoinSpriteDuringFlip();

 private:
  Co CoRemove();
  void Show(const List<Sprite>& sprites);
};
