#pragma once
#include <concepts>

#include "platform/base/List.h"
#include "platform/base/Ref.h"

// Content that may be marked as beta: it is loaded and can be played, but never offered.
template <class T>
concept IBetaContent = requires(const T& record) {
  { record.isBeta } -> std::convertible_to<bool>;
};

// The entries that are not beta, in order.
template <IBetaContent T>
List<Held<T>> FilterBeta(const List<Held<T>>& records) {
  return records.Where([](const Held<T>& record) { return !record->isBeta; });
}
