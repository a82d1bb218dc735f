#pragma once
#include <bit>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <optional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/base/Enum.h"
#include "platform/base/Geometry.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"

// What a type saves, or lets scenes and templates set: its fields are declared once, with FIELD, and reading,
// writing and copying follow from that. A plain member is none of it.
//
//   struct StickerData : Record {          // StickerData.h
//     FIELDS(StickerData)
//     FIELD(int, requiredAmount) = 0;
//     FIELD(std::string, title, text);     // several of one type, or with initial values:
//     FIELD(float, width = 8, height = 4);
//   };
//   DESCRIBE(StickerData)                  // StickerData.cpp
//
// Records and components are written alike; a component's FIELDS stands in a public section, its fields may
// also be private. One that adds to a described type: FIELDS(Image, Graphic). A record's fields are saved
// under their names and in their order.
//
// A list that may be absent (null in the JSON) is a std::optional<List<...>>. A record that stands in the
// JSON as a text, which is JSON again, is an AsText<...>.
//
// A new type of field: a Kind and its line in `fields::KindOf`; then how records write and read it
// (Json.cpp), and how content does (`ReadPlain` in Content.cpp).

class Sprite;
class Atlas;
class Template;
struct FontName;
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
    Font,
    Material,
    Color,
    Vector2,
    Vector3  // in content only
  };
  Kind kind;
  // Of a value that is neither a list nor a record.
  void* (*make)() = nullptr;
  void (*drop)(void* made) = nullptr;
  void (*copy)(const void* from, void* to) = nullptr;
  const TypeInfo* element = nullptr;
  const FieldTable& (*fields)() = nullptr;  // of a record
  const EnumNames& (*names)() = nullptr;
  bool (*fits)(Kept*) = nullptr;             // whether a component is of the field's type
  int (*count)(const void* list) = nullptr;  // -1: the list is absent
  void* (*item)(void* list, int index) = nullptr;
  void (*resize)(void* list, int count) = nullptr;  // to -1: absent, or empty where it can't be absent
};

struct FieldInfo {
  const TypeInfo* type;
  size_t offset;
  std::string key, keyInText;  // of a record's field: as it begins in the JSON
  std::string name;
  void* In(void* object) const { return static_cast<char*>(object) + offset; }
  const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

struct FieldTable {
  const char* typeName;
  const FieldTable* base;        // its fields come first
  Kept* (*create)();             // absent for an abstract type
  void* (*start)(Kept* object);  // where the offsets count from
  std::vector<FieldInfo> fields = {};
  void Add(std::string_view declared, const TypeInfo& type, size_t offset);  // "width = 8"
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

// A field's place is known only by its type's description: whoever reads or changes a plain value there
// without its type, as a number say, copies it byte by byte, or the compiler may take the field for
// unchanged.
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
constexpr TypeInfo::Kind KindOf() {
  using Kind = TypeInfo::Kind;
  using P = typename Pointee<T>::type;
  if (std::is_same_v<T, bool>) return Kind::Bool;
  if (std::is_same_v<T, int>) return Kind::Int;
  if (std::is_same_v<T, int64_t>) return Kind::Long;
  if (std::is_same_v<T, float>) return Kind::Float;
  if (std::is_same_v<T, double>) return Kind::Double;
  if (std::is_same_v<T, std::string>) return Kind::String;
  if (std::is_enum_v<T>) return Kind::Enum;
  if (std::is_same_v<T, DateTime>) return Kind::Date;
  if (std::is_same_v<T, Sprite>) return Kind::Sprite;
  if (std::is_same_v<T, Atlas>) return Kind::Atlas;
  if (std::is_same_v<T, FontName>) return Kind::Font;
  if (std::is_same_v<T, Template>) return Kind::Template;
  if (std::is_same_v<T, Color>) return Kind::Color;
  if (std::is_same_v<T, Vector2>) return Kind::Vector2;
  if (std::is_same_v<T, Vector3>) return Kind::Vector3;
  if (std::is_same_v<P, Material>) return Kind::Material;
  if (std::is_same_v<P, SceneObject>) return Kind::Object;
  if (std::is_same_v<T, Held<P>>) return Kind::Record;
  if (std::is_same_v<T, AsText<P>>) return Kind::RecordText;
  if (std::is_same_v<T, Ref<P>>) return Kind::Component;
  return Kind::List;
}
template <class T>
void* MakeValue() {
  return new T();
}
template <class T>
void DropValue(void* made) {
  delete static_cast<T*>(made);
}
template <class T>
void CopyValue(const void* from, void* to) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

template <class T>
constexpr TypeInfo Make() {
  using Kind = TypeInfo::Kind;
  using P = typename Pointee<T>::type;
  constexpr Kind kind = KindOf<T>();
  TypeInfo type{kind};
  if constexpr (kind == Kind::List) {
    using L = ListElement<T>;
    type.element = &Type<typename L::type>();
    type.count = [](const void* list) { return L::Count(*static_cast<const T*>(list)); };
    type.item = [](void* list, int index) -> void* { return &L::Items(*static_cast<T*>(list))[index]; };
    type.resize = [](void* list, int count) { L::Resize(*static_cast<T*>(list), count); };
  } else if constexpr (kind == Kind::Record || kind == Kind::RecordText) {
    type.fields = &P::StaticFields;
  } else {
    using Stored = std::conditional_t<std::is_base_of_v<RefBase, T>, Ref<Kept>, T>;  // whatever it refers to
    type.make = MakeValue<Stored>, type.drop = DropValue<Stored>, type.copy = CopyValue<Stored>;
  }
  if constexpr (kind == Kind::Enum) type.names = &NamesOf<T>;
  if constexpr (kind == Kind::Component)
    type.fits = [](Kept* kept) { return dynamic_cast<P*>(kept) != nullptr; };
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

// Each line of FIELD tells its fields at a place of its own, which is nothing but a type. Types that are
// declared between two lines leave places free.
constexpr int mostPlaces = 100;  // who needs more lets several fields share a line
template <int N>
using Place = std::enable_if_t<(N < mostPlaces), char (*)[N + 1]>;
using NoPlace = void*;

// `LineOfFields{table, "width = 8"}->*&Self::width = 8`: takes what FIELD was given as it stands there. The
// value is the class's own.
struct LineOfFields {
  FieldTable& table;
  std::string_view declared;
  template <class T>
  struct Value {
    void operator=(const T&) {}
  };
  template <class T, class Self>
  Value<T> operator->*(T Self::*field) const {
    table.Add(declared, Type<T>(), size_t(std::bit_cast<ptrdiff_t>(field)));  // such a pointer is the offset
    return {};
  }
};

template <class T>
FieldTable TableOf(const char* name) {
  FieldTable table{name, nullptr, Creator<T>(), [](Kept* kept) -> void* { return static_cast<T*>(kept); }};
  if constexpr (!std::is_void_v<typename T::FieldsBase>) table.base = &T::FieldsBase::StaticFields();
  T::template TellFields<T>(std::make_integer_sequence<int, mostPlaces>(), table);
  return table;
}

}  // namespace fields

#define FIELDS(...) FIELDS_AFTER(__VA_ARGS__, void, )
#define FIELDS_AFTER(T, Base, ...)                                              \
  using FieldsBase = Base;                                                      \
  enum : int { fieldsBefore = __COUNTER__ };                                    \
  template <class>                                                              \
  static void TellFields(fields::NoPlace, FieldTable&) {}                       \
  template <class Self, int... N>                                               \
  static void TellFields(std::integer_sequence<int, N...>, FieldTable& table) { \
    (TellFields<Self>(fields::Place<N>(), table), ...);                         \
  }                                                                             \
  static const FieldTable& StaticFields();                                      \
  const FieldTable& Fields() const override { return StaticFields(); }

#define FIELD(FieldType, ...)                                                                \
  template <class Self>                                                                      \
  static void TellFields(fields::Place<__COUNTER__ - fieldsBefore - 1>, FieldTable& table) { \
    FIELD_1(__VA_ARGS__);                                                                    \
  }                                                                                          \
  FieldType __VA_ARGS__
#define FIELD_TELL(field) fields::LineOfFields{table, #field}->*&Self::field
#define FIELD_1(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_2(__VA_ARGS__))
#define FIELD_2(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_3(__VA_ARGS__))
#define FIELD_3(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_4(__VA_ARGS__))
#define FIELD_4(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_5(__VA_ARGS__))
#define FIELD_5(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_6(__VA_ARGS__))
#define FIELD_6(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_7(__VA_ARGS__))
#define FIELD_7(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_8(__VA_ARGS__))
#define FIELD_8(field, ...) FIELD_TELL(field) __VA_OPT__(, FIELD_9(__VA_ARGS__))
#define FIELD_9(field, ...) FIELD_TELL(field) __VA_OPT__(, MoreThanNineFieldsInALine)

// In a .cpp, where all that the fields refer to is known.
#define DESCRIBE(T)                                         \
  const FieldTable& T::StaticFields() {                     \
    static const FieldTable table = fields::TableOf<T>(#T); \
    return table;                                           \
  }                                                         \
  [[maybe_unused]] static const bool FIELDS_LINE(isRegistered, __LINE__) = RegisterType(T::StaticFields());
#define FIELDS_LINE(name, line) FIELDS_PASTE(name, line)
#define FIELDS_PASTE(name, line) name##line
