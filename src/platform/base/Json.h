#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Fields.h"

// Records as JSON: keys in field order, enumerations by name, no blanks, absent records and empty texts as
// null. Reading keeps the default of a missing key and of a value that does not fit, ignores unknown keys,
// and leaves out a list element that can't be read instead of losing the list; what was wrong stands in
// the log. A record that holds itself, directly or not, can be neither written nor cloned: that throws.
std::string ToJson(const Record& record);
inline std::string ToJson(const Held<Record>& record) { return record ? ToJson(*record) : "null"; }

// False when the text, or one inside it, is no whole JSON object: what comes before the damage is read all
// the same, a damaged text inside it is not. `lost` counts the values that didn't fit and the keys that are
// unknown.
bool ReadJson(std::string_view json, Record& into, int* lost = nullptr);
template <class T>
Held<T> FromJson(std::string_view json) {  // absent when the text is no JSON object
  Held<T> record = New<T>();
  return ReadJson(json, *record) ? record : nullptr;
}

// For a record from a file that anybody may have changed: afterwards no list of records holds an absent one,
// no record is absent that a new one would have, and no `int` field lies beyond a billion, so that rules can
// go on counting. The same goes for all records that it holds. Lists of numbers stay as they are.
void Mend(Record& record);

// A deep copy of a record with all the records it holds.
Held<Record> CloneRecord(const Record& record);
template <class T>
Held<T> Clone(const Held<T>& record) {
  return record ? Held<T>(static_cast<T*>(CloneRecord(*record).Get())) : Held<T>();
}
template <class T>
List<Held<T>> Clone(const List<Held<T>>& records) {
  return records.Select([](const Held<T>& record) { return Clone(record); });
}

// Free JSON, for answers of servers and rows of content: asked by key and index, never throwing. What is
// absent is an absent value, whose texts are empty and whose numbers are 0.
class JsonValue {
 public:
  static JsonValue Parse(std::string_view text);
  explicit operator bool() const;  // there, and not null
  JsonValue operator[](std::string_view key) const;
  JsonValue operator[](int index) const;
  int Count() const;  // of a list or an object
  std::string KeyAt(int index) const;
  std::string Text() const;  // a number or a bool as its text
  double Number() const;     // also of a text that is a number
  int Int() const;           // without its fraction; beyond the range of an int: the nearest one
  bool Bool() const;
  bool IsText() const;

 private:
  std::shared_ptr<const struct JsonDocument> document;
  const struct JsonNode* node = nullptr;
};
std::string JsonText(std::string_view text);  // quoted and escaped
