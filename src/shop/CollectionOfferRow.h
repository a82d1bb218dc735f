#pragma once
#include "shop/ShopOfferRow.h"

class Image;

// What the rows of the spell and the item from the collection share: the pack that it belongs to and how much
// of that the player has, its price in gold, which may be lower today, and how it is bought.
class CollectionOfferRow : public ShopOfferRow {
 public:
  FIELDS(CollectionOfferRow, ShopOfferRow)
  FIELD(Ref<Text>, nameText, setNameText, descText, progressText, discountText);
  FIELD(Ref<Image>, progressBar);
  FIELD(Ref<SceneObject>, packUI, DiscountUI);

  void Setup() override;
  void SetupButton() override;
  void UpdateProgressBar(int progress, int total);
  int Cost() const { return price; }  // in gold, as it is shown

 protected:
  struct Thing {
    std::string name, description, pack;  // the first and the last are names of terms
    int owned = 0, inPack = 0;            // of its pack
    int price = 0;                        // without discount
  };
  virtual Thing Describe() = 0;
  bool TakeGoldFor(
      const std::function<void()>& unlock);  // false: there is too little, and nothing has changed
  int price = 0;
};
