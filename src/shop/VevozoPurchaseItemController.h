#pragma once
#include "board/EconomyData.h"
#include "shop/StoreOfferRow.h"

// Sells more room in Vevozo. There are two steps.
class VevozoPurchaseItemController : public StoreOfferRow {
 public:
  Ref<Text> descText, currentStorageText, nextStorageText;
  Ref<SceneObject> storageArrowIcon, vevozoIcon;
  void Setup() override;
  bool IsUpToDate() const override;  // the next step has another price
  FIELDS(VevozoPurchaseItemController)

 protected:
  Product Sold() const override;

 private:
  EconomyData::PouchLevel shownLevel{};
  void ShowNext(EconomyData::PouchLevel next);
};
