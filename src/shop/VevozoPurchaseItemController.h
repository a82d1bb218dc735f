#pragma once
#include "playerdata/EconomyData.h"
#include "shop/StoreOfferRow.h"

// Sells more room in Vevozo. There are two steps.
class VevozoPurchaseItemController : public StoreOfferRow {
 public:
  FIELDS(VevozoPurchaseItemController, StoreOfferRow)
  FIELD(Ref<Text>, descText, currentStorageText, nextStorageText);
  FIELD(Ref<SceneObject>, storageArrowIcon, vevozoIcon);
  void Setup() override;

 protected:
  Product Sold() const override;

 private:
  void ShowNext(EconomyData::PouchLevel next);
};
