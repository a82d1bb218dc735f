#pragma once
#include <algorithm>
#include <initializer_list>
#include <type_traits>
#include <utility>
#include <vector>

[[noreturn]] void ThrowOutOfRange(long index, long count);

// The game's list: a vector with signed counts, checked access that throws instead of aborting, and
// the handful of queries that the rules are written in.
template <class T>
class List {
 public:
  using value_type = T;
  using iterator = typename std::vector<T>::iterator;
  using const_iterator = typename std::vector<T>::const_iterator;
  List() = default;
  List(std::initializer_list<T> items) : items(items) {}
  explicit List(std::vector<T> items) : items(std::move(items)) {}
  static List Repeated(int count, const T& value) { return List(std::vector<T>(size_t(count), value)); }

  int Count() const { return int(items.size()); }
  bool IsEmpty() const { return items.empty(); }
  decltype(auto) operator[](int index) { return items[Checked(index)]; }
  decltype(auto) operator[](int index) const { return items[Checked(index)]; }
  decltype(auto) First() { return (*this)[0]; }
  decltype(auto) First() const { return (*this)[0]; }
  decltype(auto) Last() { return (*this)[Count() - 1]; }
  decltype(auto) Last() const { return (*this)[Count() - 1]; }
  iterator begin() { return items.begin(); }
  iterator end() { return items.end(); }
  const_iterator begin() const { return items.begin(); }
  const_iterator end() const { return items.end(); }

  void Add(T item) { items.push_back(std::move(item)); }
  void AddAll(const List& others) {
    const std::vector<T> copy = others.items;  // a list may be added to itself
    items.insert(items.end(), copy.begin(), copy.end());
  }
  void Insert(int index, T item) {
    if (index < 0 || index > Count()) ThrowOutOfRange(index, Count());
    items.insert(items.begin() + index, std::move(item));
  }
  void RemoveAt(int index) { items.erase(items.begin() + long(Checked(index))); }
  bool Remove(const T& item) {
    const T wanted = item;  // it may be an element of this list
    const int index = IndexOf(wanted);
    if (index >= 0) RemoveAt(index);
    return index >= 0;
  }
  template <class Test>
  int RemoveAll(Test test) {
    return int(std::erase_if(items, test));
  }
  T TakeAt(int index) {
    T item = std::move(items[Checked(index)]);
    items.erase(items.begin() + index);
    return item;
  }
  T TakeFirst() { return TakeAt(0); }
  T TakeLast() { return TakeAt(Count() - 1); }
  void Clear() { items.clear(); }
  void Reverse() { std::reverse(items.begin(), items.end()); }
  void Resize(int count) { items.resize(size_t(count)); }
  void Reserve(int count) { items.reserve(size_t(count)); }

  int IndexOf(const T& item) const {
    const auto at = std::find(items.begin(), items.end(), item);
    return at == items.end() ? -1 : int(at - items.begin());
  }
  bool Contains(const T& item) const { return IndexOf(item) >= 0; }
  template <class Test>
  int FindIndex(Test test) const {
    const auto at = std::find_if(items.begin(), items.end(), test);
    return at == items.end() ? -1 : int(at - items.begin());
  }
  // The first item that passes, or a default one (an absent reference, 0).
  template <class Test>
  T Find(Test test) const {
    const int index = FindIndex(test);
    return index < 0 ? T() : T(items[size_t(index)]);
  }
  template <class Test>
  bool Any(Test test) const {
    return std::any_of(items.begin(), items.end(), test);
  }
  template <class Test>
  bool All(Test test) const {
    return std::all_of(items.begin(), items.end(), test);
  }
  template <class Test>
  int CountOf(Test test) const {
    return int(std::count_if(items.begin(), items.end(), test));
  }
  template <class Test>
  List Where(Test test) const {
    List found;
    for (const auto& item : items)
      if (test(item)) found.Add(item);
    return found;
  }
  template <class Map>
  auto Select(Map map) const {
    List<std::decay_t<decltype(map(std::declval<const T&>()))>> mapped;
    for (const auto& item : items) mapped.Add(map(item));
    return mapped;
  }
  template <class Amount>
  auto Sum(Amount amount) const {
    std::decay_t<decltype(amount(std::declval<const T&>()))> sum{};
    for (const auto& item : items) sum += amount(item);
    return sum;
  }
  // Stable, smallest key first.
  template <class Key>
  void SortBy(Key key) {
    std::stable_sort(items.begin(), items.end(), [&](const T& a, const T& b) { return key(a) < key(b); });
  }
  template <class Less>
  void Sort(Less less) {
    std::stable_sort(items.begin(), items.end(), less);
  }
  List Slice(int from, int count) const {
    List part;
    for (int i = from; i < from + count; ++i) part.Add((*this)[i]);
    return part;
  }
  friend bool operator==(const List&, const List&) = default;

 private:
  size_t Checked(int index) const {
    if (index < 0 || index >= Count()) ThrowOutOfRange(index, Count());
    return size_t(index);
  }
  std::vector<T> items;
};
