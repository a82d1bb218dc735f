#pragma once
#include <ostream>

#include "platform/base/Enum.h"

// What a failed comparison says of enumerations, in lists, too: { CardOfferVertical, ItemOfferVertical }.
template <class E>
  requires std::is_enum_v<E> && requires(E value) { EnumText(value); }
std::ostream& operator<<(std::ostream& out, E value) {
  return out << NameOf(value);
}
