#pragma once
#include "services/RewardedAd.h"
#include "shop/ShopGoods.h"
#include "shop/ShopOfferRow.h"

// What the free chest and the free treasure share: the player watches an advertisement or pays some gold for
// it, as he likes, and gets it once.
class FreeOfferRow : public ShopOfferRow {
 public:
  FIELDS(FreeOfferRow, ShopOfferRow)
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<Card>, card);
  void Setup() override;
  void SetupButton() override;

 protected:
  void OnCreated() override;
  virtual int Fee() const = 0;  // in gold
  virtual RewardedAd::Placement Placement() const = 0;
  virtual std::string Headline() const = 0;
  virtual Held<CardData> Content() const = 0;
  virtual ShopGoods Grant() = 0;
  Co CoBuy() override;
};
