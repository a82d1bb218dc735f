#pragma once
#include "board/EconomyData.h"
#include "shop/StoreOfferRow.h"

// Sells more room in Vevozo, who also gets hungry again sooner. There are two steps.
class VevozoPurchaseItemController : public StoreOfferRow {
 public:
  Ref<Text> descText, currentStorageText, nextStorageText, currentRefreshText, nextRefreshText;
  Ref<SceneObject> storageArrowIcon, refreshArrowIcon, vevozoIcon;
  void Setup() override;
  FIELDS(VevozoPurchaseItemController)

 protected:
  Product Sold() const override;

 private:
  void ShowNext(EconomyData::PouchLevel next);
};
