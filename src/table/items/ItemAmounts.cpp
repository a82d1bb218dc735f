/*
 * Looks up an item's fixed amount in a small table. Items such as Broom, Cloak and Collar aren't
 * in it: their effects work with a card's value or the damage dealt.
 */
#include "table/items/ItemAmounts.h"

#include <utility>

int AmountOf(ItemName item) {
  using enum InventoryItemData::InventoryItemName;
  constexpr std::pair<ItemName, int> amounts[] = {
      {Anvil, 3},     {Apple, 1},       {Bait, 3},         {Belt, 3},     {Blacksmithhammer, 3},
      {Blueprint, 3}, {Bola, 3},        {Contract, 3},     {Crossbow, 3}, {Cursedcoin, 3},
      {Daggers, 2},   {Flask, 3},       {Goblet, 3},       {Oil, 3},      {Piggybank, 3},
      {Pike, 3},      {Prayerbeads, 3}, {Stringofears, 5}, {Torch, 3},    {Voucher, 3}};
  for (const auto& [name, amount] : amounts)
    if (name == item) return amount;
  return 0;
}
