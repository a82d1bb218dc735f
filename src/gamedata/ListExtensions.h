#pragma once
#include <string>
#include <utility>

#include "gamedata/SeededRandom.h"
#include "platform/base/Enum.h"
#include "platform/base/List.h"
#include "platform/base/PlainText.h"

// Picks and shuffles, seeded and unseeded. Which one a rule uses decides whether a daily game deals the same
// cards to everybody, so never exchange one for the other.

namespace ExtensionMethods {

SubtractiveGenerator& rng();  // shared, never saved

template <class T, class Draw>
void ShuffleBy(List<T>& list, Draw draw) {
  for (int n = list.Count(); n > 1;) {
    const int k = draw(n);
    --n;
    std::swap(list[k], list[n]);
  }
}
template <class T>
void Shuffle(List<T>& list) {
  ShuffleBy(list, [](int n) { return rng().Next(n); });
}
template <class T>
void ShuffleWithSeed(List<T>& list, SeededRandom& randomSeed) {
  ShuffleBy(list, [&](int n) { return randomSeed.Next(n); });
}
// Interleaves two lists: the shorter one's elements are spread over the longer one.
template <class T>
List<T> Mix(const List<T>& first, const List<T>& second) {
  const List<T>& longer = second.Count() > first.Count() ? second : first;
  const List<T>& shorter = second.Count() > first.Count() ? first : second;
  const int all = longer.Count() + shorter.Count();
  const int step = shorter.IsEmpty() ? all + 1 : int(float(longer.Count()) / float(shorter.Count())) + 1;
  List<T> mixed;
  for (int j = 0, l = 0, s = 0; j < all; ++j)
    mixed.Add((j % step == 0 || l == longer.Count()) && s < shorter.Count() ? shorter[s++] : longer[l++]);
  return mixed;
}
template <class T>
List<T> MixSpecial(const List<T>& first, const List<T>& second) {  // spare
  return Mix(first, second);
}
inline float Remap(float value, float from1, float to1, float from2, float to2) {  // spare
  return (value - from1) / (to1 - from1) * (to2 - from2) + from2;
}

}  // namespace ExtensionMethods

namespace ListExtensions {

[[noreturn]] void ThrowEmptyList();  // "Cannot select a random item from an empty list"
int EngineIndex(int count);

template <class T>
T GetRandom(const List<T>& list) {
  if (list.IsEmpty()) ThrowEmptyList();
  return list[EngineIndex(list.Count())];
}
template <class T>
T TakeRandom(List<T>& list) {
  if (list.IsEmpty()) ThrowEmptyList();
  return list.TakeAt(EngineIndex(list.Count()));
}
template <class T>
T GetRandomWithSeed(const List<T>& list, SeededRandom& seededRandom) {
  if (list.IsEmpty()) ThrowEmptyList();
  return list[seededRandom.Next(0, list.Count())];
}
template <class T>
void ReplaceAt(List<T>& list, int index, T newValue) {  // spare
  list[index] = std::move(newValue);
}
// By one place: the last element comes to the front, or the first one to the end.
template <class T>
void Shift(List<T>& list, bool forward) {
  if (list.Count() < 2) return;
  if (forward)
    list.Insert(0, list.TakeLast());
  else
    list.Add(list.TakeFirst());
}

}  // namespace ListExtensions

namespace EnumExtensions {

// The value with that name, or the one numbered 0: sounds are looked up by built names, and a hero without a
// sound of its own is silent.
template <class E>
E ToEnum(std::string_view value) {
  E result{};
  return ParseEnum(value, result) ? result : E{};
}
// Whatever its case.
template <class E>
bool TryParseEnum(std::string_view enumString, E& result) {
  for (const E value : ValuesOf<E>())
    if (IsSameText(NameOf(value), enumString)) return result = value, true;
  return false;
}

}  // namespace EnumExtensions
