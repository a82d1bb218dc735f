#pragma once
#include "gamedata/Names.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/ShopData.h"

class Button;
class Card;
class ShopMenuController;
class Text;

// The base of the shop's rows. Each shows one offer and sells it: price, goods and the mark that it is sold
// go into one save. The shop makes the rows and sees to it that only one thing is sold at a time.
class ShopOfferRow : public Component {
 public:
  FIELDS(ShopOfferRow)
  Held<ShopItemData> offer;
  Ref<ShopMenuController> shopMenu;
  FIELD(Ref<Button>, buyButton);
  FIELD(Ref<Text>, buyButtonText);
  FIELD(Ref<SceneObject>, overlay);  // over what is sold

  void Show(Ref<ShopMenuController> shop, Held<ShopItemData> offer);
  virtual void Setup();          // anew after each sale: prices, odds and sizes follow what the player has
  virtual void SetupButton() {}  // the caption, which may depend on what the player has
  void Buy();

 protected:
  virtual Co CoBuy() = 0;
  // Pale when the player can't pay it.
  static std::string Price(const char* colorTag, const std::string& icon, int amount, bool canPay);
  static void Tilt(const Ref<SceneObject>& card);
  static int Gold();
  static int Treasure();
  static void ShowEmptyPurse(const Ref<Text>& purse);  // a tap on what he can't pay
  bool IsSold() const { return offer->offerWasPurchased; }
};
