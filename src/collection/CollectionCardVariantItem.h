#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Button;
class Card;
class CollectionCardVariantItem;
class Text;

// One look of a spell in the row below; a tap makes the spell wear it. An empty place for one that he lacks.
class CollectionCardVariantSlot : public Component {
 public:
  FIELDS(CollectionCardVariantSlot)
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;

  FIELD(Ref<Card>, card);
  FIELD(Ref<Text>, variantText);
  FIELD(Ref<Button>, button);
  FIELD(Ref<SceneObject>, cardBg);
  Ref<CollectionCardVariantItem> collectionCardVariantItem;
  CardAbility::CardName cardName = CardAbility::CardName::none;
  CardVariant cardVariant = CardVariant::normal;

  void Setup(CardAbility::CardName cardName, CardVariant cardVariant);
  void Disabled(CardVariant cardVariant);
  void Select();

 private:
  void Name(CardVariant variant, bool isOwned);
};

// A spell with all its looks side by side, the plain one too, and an arrow below the one that it wears: for
// lists of many spells. No menu has one yet.
class CollectionCardVariantItem : public Component {
 public:
  FIELDS(CollectionCardVariantItem)
  FIELD(List<Ref<CollectionCardVariantSlot>>, variantSlots);  // in the order of the looks
  FIELD(Ref<SceneObject>, selectionArrow, progressBar, progressBarBg);
  FIELD(Ref<Text>, cardName, progressText);

  void Setup(Held<UnlockedSpellCardVariantData> variants);
  void UpdateActiveVariant(Ref<CollectionCardVariantSlot> chosen);
};
