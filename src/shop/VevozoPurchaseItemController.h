#pragma once
#include "playerdata/EconomyData.h"
#include "shop/StoreOfferRow.h"

// Sells more room in Vevozo. There are two steps.
class VevozoPurchaseItemController : public StoreOfferRow {
 public:
  Ref<Text> descText, currentStorageText, nextStorageText;
  Ref<SceneObject> storageArrowIcon, vevozoIcon;
  void Setup() override;
  FIELDS(VevozoPurchaseItemController)

 protected:
  Product Sold() const override;

 private:
  void ShowNext(EconomyData::PouchLevel next);
};
