#pragma once
#include <string>

#include "platform/base/Enum.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"
#include "platform/text/Localization.h"

// Records of the game's tables in the order of their names in the player's language, for menus; `name` is the
// field that says which it is: `SortedByName(items, &InventoryItemData::inventoryItemName)`.
template <class T, class Name>
List<Held<T>> SortedByName(const List<Held<T>>& records, Name T::*name) {
  struct Named {
    std::string text;
    Held<T> record;
  };
  List<Named> named = records.Select([&](const Held<T>& record) {
    return Named{Localization::Get(std::string(NameOf((*record).*name)) + ".name"), record};
  });
  named.Sort([](const Named& a, const Named& b) { return Localization::IsBefore(a.text, b.text); });
  return named.Select([](const Named& one) { return one.record; });
}
