#pragma once
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <memory>
#include <optional>
#include <string>
#include <type_traits>

#include "platform/base/Enum.h"
#include "platform/base/Geometry.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

// One list of a type's fields, from which reading, writing and copying all follow.
//
// A record declares each field with FIELD: what is declared so is saved, under that name and in that order. A
// plain member is never saved.
//
//   struct StickerData : Record {          // StickerData.h
//     RECORD(StickerData)
//     FIELD(int, requiredAmount) = 0;
//   };
//   DESCRIBE_RECORD(StickerData)           // StickerData.cpp
//
// A list that may be absent (null in the JSON) is a std::optional<List<...>>. A record that stands in the
// JSON as a text, which is JSON again, is an AsText<...>. A record that adds to another: RECORD(ToneLayer,
// SoundLayer).
//
// A component lists those fields that scenes and templates set: FIELDS(Bell) at the end of its class,
// DESCRIBE(Bell, size, sound) in its .cpp. One that adds to a described one: DESCRIBE_MORE(Image, Graphic,
// ...).
//
// A new type of field: a Kind and its line in `fields::Make`; then how records write and read it (Json.cpp), and
// how content does (`ReadPlain` in Content.cpp).

class Sprite;
class Atlas;
class Template;
class Material;
class SceneObject;
class Component;
struct DateTime;
struct FieldTable;

// What the platform must know of a field's type. `element` is that of a list.
struct TypeInfo {
  enum class Kind : uint8_t {
    Bool,
    Int,
    Long,
    Float,
    Double,
    String,
    Enum,
    Date,
    Record,
    RecordText,  // an AsText
    List,        // in records and in content
    Object,
    Component,
    Template,
    Sprite,
    Atlas,
    Material,
    Color,
    Vector2,
    Vector3  // in content only
  };
  Kind kind;
  std::shared_ptr<void> (*make)();
  void (*copy)(const void* from, void* to);  // records stay shared
  const TypeInfo* element = nullptr;
  const FieldTable& (*fields)() = nullptr;  // of a record
  const EnumNames& (*names)() = nullptr;
  bool (*fits)(Kept*) = nullptr;             // whether a component is of the field's type
  int (*count)(const void* list) = nullptr;  // -1: the list is absent
  void* (*item)(void* list, int index) = nullptr;
  void (*resize)(void* list, int count) = nullptr;  // to -1: absent, or empty where it can't be absent
};

struct FieldInfo {
  const char* name;
  const TypeInfo* type;
  size_t offset;
  std::string_view key = {}, keyInText = {};  // of a record's field: as it begins in the JSON
  void* In(void* object) const { return static_cast<char*>(object) + offset; }
  const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

struct FieldTable {
  const char* typeName;
  const FieldTable* base;  // its fields come first
  const FieldInfo* fields;
  int count;
  Kept* (*create)();             // absent for an abstract type
  void* (*start)(Kept* object);  // where the offsets count from
  const FieldInfo* Find(std::string_view name) const;
};

const FieldTable* FindType(std::string_view typeName);  // of all that were described; null when unknown
bool RegisterType(const FieldTable& table);

template <class T>
struct AsText : Held<T> {
  using Held<T>::Held;
  AsText(const Held<T>& record) : Held<T>(record) {}
};

// A described record: it is saved as JSON (Json.h), shared by reference and copied only by `Clone`.
struct Record : Kept {
  virtual const FieldTable& Fields() const = 0;
};

namespace fields {

// A field's place is known only by its type's description: whoever reads or changes a plain value there without
// its type, as a number say, copies it byte by byte, or the compiler may take the field for unchanged.
template <class T>
T Load(const void* place) {
  T value;
  std::memcpy(&value, place, sizeof value);
  return value;
}
template <class T>
void Store(void* place, T value) {
  std::memcpy(place, &value, sizeof value);
}
void SetRecord(void* place, Kept* record);  // `place` is a Held of any type

template <class T>
const TypeInfo& Type();

template <class T>
struct ListElement;
template <class T>
struct ListElement<List<T>> {
  static_assert(!std::is_same_v<T, bool>, "a described list holds no bools: use int");
  using type = T;
  static int Count(const List<T>& list) { return list.Count(); }
  static List<T>& Items(List<T>& list) { return list; }
  static void Resize(List<T>& list, int count) { list.Resize(count < 0 ? 0 : count); }
};
template <class T>
struct ListElement<std::optional<List<T>>> : ListElement<List<T>> {
  using Maybe = std::optional<List<T>>;
  static int Count(const Maybe& list) { return list ? list->Count() : -1; }
  static List<T>& Items(Maybe& list) { return *list; }
  static void Resize(Maybe& list, int count) {
    if (count < 0)
      list.reset();
    else if (list)
      list->Resize(count);
    else
      list.emplace().Resize(count);
  }
};
template <class T>
struct Pointee {
  using type = void;
};
template <class T>
struct Pointee<Held<T>> {
  using type = T;
};
template <class T>
struct Pointee<AsText<T>> {
  using type = T;
};
template <class T>
struct Pointee<Ref<T>> {
  using type = T;
};

template <class T>
constexpr TypeInfo Make() {
  using Kind = TypeInfo::Kind;
  using P = typename Pointee<T>::type;
  TypeInfo type{Kind::List, []() -> std::shared_ptr<void> { return std::make_shared<T>(); },
                [](const void* from, void* to) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
  if constexpr (std::is_same_v<T, bool>)
    type.kind = Kind::Bool;
  else if constexpr (std::is_same_v<T, int>)
    type.kind = Kind::Int;
  else if constexpr (std::is_same_v<T, int64_t>)
    type.kind = Kind::Long;
  else if constexpr (std::is_same_v<T, float>)
    type.kind = Kind::Float;
  else if constexpr (std::is_same_v<T, double>)
    type.kind = Kind::Double;
  else if constexpr (std::is_same_v<T, std::string>)
    type.kind = Kind::String;
  else if constexpr (std::is_enum_v<T>)
    type.kind = Kind::Enum, type.names = &NamesOf<T>;
  else if constexpr (std::is_same_v<T, DateTime>)
    type.kind = Kind::Date;
  else if constexpr (std::is_same_v<T, Sprite>)
    type.kind = Kind::Sprite;
  else if constexpr (std::is_same_v<T, Atlas>)
    type.kind = Kind::Atlas;
  else if constexpr (std::is_same_v<T, Template>)
    type.kind = Kind::Template;
  else if constexpr (std::is_same_v<T, Color>)
    type.kind = Kind::Color;
  else if constexpr (std::is_same_v<T, Vector2>)
    type.kind = Kind::Vector2;
  else if constexpr (std::is_same_v<T, Vector3>)
    type.kind = Kind::Vector3;
  else if constexpr (std::is_same_v<P, Material>)
    type.kind = Kind::Material;
  else if constexpr (std::is_same_v<P, SceneObject>)
    type.kind = Kind::Object;
  else if constexpr (std::is_same_v<T, Held<P>>)
    type.kind = Kind::Record, type.fields = &P::StaticFields;
  else if constexpr (std::is_same_v<T, AsText<P>>)
    type.kind = Kind::RecordText, type.fields = &P::StaticFields;
  else if constexpr (std::is_same_v<T, Ref<P>>)
    type.kind = Kind::Component, type.fits = [](Kept* kept) { return dynamic_cast<P*>(kept) != nullptr; };
  else {
    using L = ListElement<T>;
    type.element = &Type<typename L::type>();
    type.count = [](const void* list) { return L::Count(*static_cast<const T*>(list)); };
    type.item = [](void* list, int index) -> void* { return &L::Items(*static_cast<T*>(list))[index]; };
    type.resize = [](void* list, int count) { L::Resize(*static_cast<T*>(list), count); };
  }
  return type;
}
template <class T>
const TypeInfo& Type() {
  static const TypeInfo info = Make<T>();
  return info;
}

template <class T>
constexpr Kept* (*Creator())() {
  if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>)
    return nullptr;
  else
    return [] { return static_cast<Kept*>(new T()); };
}
template <class T>
FieldTable Table(const char* name, const FieldTable* base, const FieldInfo* fields, int count) {
  return {name, base, fields, count, Creator<T>(), [](Kept* kept) -> void* { return static_cast<T*>(kept); }};
}

// The fields of a record are found by their place in it: `FieldAt(Place<0>)` is the first one's.
template <int N>
struct Place {};
template <class T, int N>
concept HasFieldAt = requires {
  T::template FieldAt<T>(Place<N>{});
};
template <class T, int N, int... Later>
constexpr bool HasFieldAfter(std::integer_sequence<int, Later...>) {
  return (HasFieldAt<T, N + 1 + Later> || ...);
}
template <class T, int N = 0>
constexpr int CountOfRecord() {
  if constexpr (HasFieldAt<T, N>) {
    return CountOfRecord<T, N + 1>();
  } else {
    static_assert(!HasFieldAfter<T, N>(std::make_integer_sequence<int, 100>()),
                  "a record inside another stands before the outer one's RECORD");
    return N;
  }
}
template <class T, int... N>
const FieldTable& TableOfRecord(const char* name, const FieldTable* base, std::integer_sequence<int, N...>) {
  static const FieldInfo infos[] = {T::template FieldAt<T>(Place<N>{})..., FieldInfo{}};
  static const FieldTable table = Table<T>(name, base, infos, sizeof...(N));
  return table;
}
template <class T, class Base>
const FieldTable* TableOfBase() {
  if constexpr (std::is_same_v<Base, Record>)
    return nullptr;
  else
    return &Base::StaticFields();
}

}  // namespace fields

// First in a record, after types of its own; then its fields: FIELD(int, value) = 3;
#define RECORD(...) RECORD_WITH(__VA_ARGS__, Record, )
#define RECORD_WITH(T, Base, ...)                      \
  using BaseRecord = Base;                             \
  enum : int { fieldsBefore = __COUNTER__ };           \
  static void FieldAt(); /* hides those of the base */ \
  static const FieldTable& StaticFields();             \
  const FieldTable& Fields() const override { return StaticFields(); }
#define FIELD(FieldType, name)                                              \
  template <class T>                                                        \
  static FieldInfo FieldAt(fields::Place<__COUNTER__ - fieldsBefore - 1>) { \
    return {#name, &fields::Type<decltype(T::name)>(), offsetof(T, name),   \
            ",\"" #name "\":", ",\\\"" #name "\\\":"};                      \
  }                                                                         \
  FieldType name

// In a .cpp, where all that the record holds is known.
#define DESCRIBE_RECORD(T)                                                                          \
  const FieldTable& T::StaticFields() {                                                             \
    return fields::TableOfRecord<T>(#T, fields::TableOfBase<T, BaseRecord>(),                       \
                                    std::make_integer_sequence<int, fields::CountOfRecord<T>()>()); \
  }                                                                                                 \
  [[maybe_unused]] static const bool RECORD_LINE(isRegistered, __LINE__) = RegisterType(T::StaticFields());
#define RECORD_LINE(name, line) RECORD_PASTE(name, line)
#define RECORD_PASTE(name, line) name##line

// In a class, at the end of a public section.
#define FIELDS(T)                          \
  static const FieldTable& StaticFields(); \
  const FieldTable& Fields() const override { return StaticFields(); }

#define DESCRIBE(T, ...) DESCRIBE_WITH(T, nullptr, __VA_ARGS__)
#define DESCRIBE_MORE(T, Base, ...) DESCRIBE_WITH(T, &Base::StaticFields(), __VA_ARGS__)

#define DESCRIBE_WITH(T, base, ...)                                                               \
  const FieldTable& T::StaticFields() {                                                           \
    static_assert(!std::is_base_of_v<Record, T>, "a record declares its fields with FIELD");      \
    [[maybe_unused]] typedef T Self;                                                              \
    static const FieldInfo infos[] = {FIELDS_EACH(__VA_ARGS__) FieldInfo{}};                      \
    static const FieldTable table = fields::Table<T>(#T, base, infos, int(std::size(infos)) - 1); \
    return table;                                                                                 \
  }                                                                                               \
  [[maybe_unused]] static const bool isRegistered_##T = RegisterType(T::StaticFields());

#define FIELDS_ONE(field) FieldInfo{#field, &fields::Type<decltype(Self::field)>(), offsetof(Self, field)},
#define FIELDS_PARENS ()
#define FIELDS_EACH(...) __VA_OPT__(FIELDS_EXPAND(FIELDS_NEXT(__VA_ARGS__)))
#define FIELDS_NEXT(field, ...) FIELDS_ONE(field) __VA_OPT__(FIELDS_AGAIN FIELDS_PARENS(__VA_ARGS__))
#define FIELDS_AGAIN() FIELDS_NEXT
#define FIELDS_EXPAND(...) FIELDS_X3(FIELDS_X3(FIELDS_X3(FIELDS_X3(__VA_ARGS__))))
#define FIELDS_X3(...) FIELDS_X2(FIELDS_X2(FIELDS_X2(FIELDS_X2(__VA_ARGS__))))
#define FIELDS_X2(...) FIELDS_X1(FIELDS_X1(FIELDS_X1(FIELDS_X1(__VA_ARGS__))))
#define FIELDS_X1(...) __VA_ARGS__
