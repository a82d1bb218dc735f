#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class CollectionCardVariantDetailviewItemController;
class ScrollView;
class Text;

// The looks in which one spell can be owned, and which of them it wears. All but the plain one have a row.
class CollectionCardVariantMenuController : public Menu {
 public:
  FIELDS(CollectionCardVariantMenuController, Menu)
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<ScrollView>, scrollView);
  List<Ref<CollectionCardVariantDetailviewItemController>> variantItems;
  Template variantRow{"CollectionCardVariantDetailviewItem"};

  void Display(CardAbility::CardName cardName);
  void Setup(CardAbility::CardName cardName);
  void UpdateActiveVariant(UnlockedSpellCardVariantData::CardVariant active);  // all others are put away
};
