#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Image;

// The foil around a new card, of a reveal: it tears at the top, then from top to bottom; at last both halves
// fall off and burn away.
class CardPack : public Component {
 public:
  FIELDS(CardPack)
  FIELD(Ref<Image>, pack, packOpen, packShadow);
  // halves before and behind the card
  FIELD(Ref<Image>, packRIPLFront, packRIPRFront, packRIPLBack, packRIPRBack);
  FIELD(Ref<SceneObject>, packInside);  // seen through the first tear

  void Tear();
  void TearApart();
  Co CoDissolve();

 protected:
  void OnCreated() override;
};
