#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <type_traits>

#include "platform/base/List.h"

// Enumerations whose names are known at run time: one list gives both. Their names are identifiers in
// save files, texts and sounds, so a name is never changed.
//
//   struct CardData : Record {
//     ENUM(CardClass, hero, monster, sword)
//   };
//   NameOf(CardData::CardClass::sword) == "sword"
#define ENUM(name, ...)                  \
  enum class name : int { __VA_ARGS__ }; \
  friend constexpr const char* EnumText(name) { return #__VA_ARGS__; }

#define FREE_ENUM(name, ...)             \
  enum class name : int { __VA_ARGS__ }; \
  inline constexpr const char* EnumText(name) { return #__VA_ARGS__; }

// How many values have a name. A table with a row for each says so, and doesn't compile without:
//   static_assert(std::size(rows) == countOf<CardClass>);
template <class E>
inline constexpr size_t countOf = 1 + std::ranges::count(std::string_view(EnumText(E{})), ',');

class EnumNames {
 public:
  explicit EnumNames(const char* text);
  const std::string& Name(int value) const;            // "" for a value without a name
  bool Find(std::string_view name, int& value) const;  // exact in case and spelling
  const List<int>& Values() const { return values; }   // in the order of the list
  bool Has(int value) const { return values.Contains(value); }

 private:
  List<int> values;
  List<std::string> names;
  bool isDense;
};

template <class E>
const EnumNames& NamesOf() {
  static const EnumNames names(EnumText(E{}));
  return names;
}
template <class E>
  requires std::is_enum_v<E>
const std::string& NameOf(E value) {
  return NamesOf<E>().Name(int(value));
}
template <class E>
bool ParseEnum(std::string_view name, E& value) {
  int number = 0;
  if (!NamesOf<E>().Find(name, number)) return false;
  value = E(number);
  return true;
}
template <class E>
List<E> ValuesOf() {
  return NamesOf<E>().Values().Select([](int value) { return E(value); });
}
template <class E>
bool IsNamed(E value) {  // a number from outside may stand for nothing
  return NamesOf<E>().Has(int(value));
}
