#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Button;
class Card;
class CollectionCardVariantMenuController;
class Text;

// One look of a spell: the card in it, what it adds when the spell is cast, and the switch that makes the
// spell wear it. One that the player lacks leaves its place empty.
class CollectionCardVariantDetailviewItemController : public Component {
 public:
  FIELDS(CollectionCardVariantDetailviewItemController)
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;

  FIELD(Ref<Text>, variantText, variantDescText, buttonText);
  FIELD(Ref<Button>, button);
  FIELD(Ref<Card>, card);
  Ref<::CollectionCardVariantMenuController> CollectionCardVariantMenuController;
  CardVariant cardVariant = CardVariant::normal;
  Held<UnlockedSpellCardVariantData> variantData;

  void Setup(Held<UnlockedSpellCardVariantData> variantData, CardVariant cardVariant);
  void ToggleButtonText(bool isActive);
  void ToggleActiveStatus();  // the next save keeps it
};
