/*
 * Carries records to JSON text and back, copies and mends them, and opens free JSON for lookups. A
 * record's FieldTable drives the work: Writer, Copy, MendFields and Reader walk its fields and
 * choose by each one's Kind. Reading has two steps: the nlohmann parser calls Builder, which lays
 * the text out flat in a JsonDocument, and then Reader stores the nodes in a record's fields, or
 * JsonValue hands them out one by one. What Writer puts down for empty strings, absent lists and
 * unnamed enum values has its counterpart in Reader, so the two must change together. A damaged
 * text still fills a record with what came before the damage, but ReadJson then returns false.
 */
#include "platform/base/Json.h"

#include <locale.h>
#if __has_include(<xlocale.h>)
#include <xlocale.h>
#endif

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstring>
#include <limits>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "platform/base/DateTime.h"
#include "platform/base/Log.h"
#include "platform/base/Utf8.h"

using Kind = TypeInfo::Kind;
using fields::Load, fields::SetRecord, fields::Store;

namespace {

// Records may hold each other in a circle, and a text from outside may be nested without end.
constexpr int maxDepth = 100;
// Writing and copying throw beyond maxDepth, since only the program itself can have built such a
// record. Reader merely refuses the value, because its nesting comes from the text.
[[noreturn]] void ThrowEndless(const Record& record) {
  throw std::logic_error(std::string("a record of the type ") + record.Fields().typeName + " holds itself");
}

// `place` is a Held of any type: one pointer.
Record* RecordAt(const void* place) { return static_cast<Record*>(Load<Kept*>(place)); }

// ---------------------------------------------------------------- writing

// Writes into room that it makes for many words at once: a player's whole save follows every card he moves.
class Writer {
 public:
  // Cuts off the unused room. The text is moved out while `used` stays, so this is the writer's
  // last call.
  std::string Take() {
    text.resize(used);
    return std::move(text);
  }

  // The record is only read; the cast is there because the tables work on pointers that are not
  // const.
  void Write(const Record& record) {
    if (++depth > maxDepth) ThrowEndless(record);
    Add('{');
    WriteFields(record.Fields(), const_cast<Record*>(&record), true);
    Add('}');
    --depth;
  }

  // Copies runs of plain letters in one go and stops only for the others: a"b goes out as the run
  // a, an escaped quote, and the run b. The loop ends because TakeLetter takes the letter off the
  // front of `words`.
  void Quote(std::string_view words) {
    if (isInText) return QuoteTwice(words);
    Add('"');
    while (!words.empty()) {
      size_t plain = 0;
      while (plain < words.size() && IsPlain(words[plain])) ++plain;
      Add(words.substr(0, plain));
      words.remove_prefix(plain);
      if (!words.empty()) Escape(TakeLetter(words));
    }
    Add('"');
  }

 private:
  // Makes sure that `size` bytes are free after `used`, but leaves it to the caller to move `used`
  // on. Growing at least doubles the text; with 200 of 200 used and 300 wanted it goes to 500. The
  // pointer holds only until the next call, which may move the text.
  char* Room(size_t size) {
    if (text.size() - used < size) text.resize(std::max(2 * text.size(), used + size));
    return text.data() + used;
  }
  void Add(char letter) {
    *Room(1) = letter;
    ++used;
  }
  // `words` must not point into `text` itself, as Room may move that before the bytes are copied.
  void Add(std::string_view words) {
    std::memcpy(Room(words.size()), words.data(), words.size());
    used += words.size();
  }

  // Where char is signed, bytes from 0x80 on are negative and fail the first test; where it is
  // unsigned, the second one catches them.
  static bool IsPlain(char c) { return c >= ' ' && uint8_t(c) < 0x80 && c != '"' && c != '\\'; }

  void Escape(char32_t character) {
    // The two strings run in parallel: a line feed is at index 4 of the first, and index 4 of the
    // second is n.
    constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
    // Without the test for 0x80 the cast would cut larger characters down: U+010A would pass for a
    // line feed.
    const size_t index = character < 0x80 ? escaped.find(char(character)) : std::string_view::npos;
    if (index != std::string_view::npos) {
      Add('\\');
      Add(letters[index]);
    } else if (character < ' ') {
      constexpr char digits[] = "0123456789abcdef";
      Add("\\u00");
      Add(digits[character >> 4]);
      Add(digits[character & 15]);
    } else {
      std::string letter;
      AddLetter(letter, character);
      Add(letter);
    }
  }

  // Quotes the words as usual with a writer of its own, then escapes that result once more for the
  // outer text: a"b is first "a\"b" and then \"a\\\"b\".
  void QuoteTwice(std::string_view words) {
    for (const char c : JsonText(words)) {
      if (c == '"' || c == '\\') Add('\\');
      Add(c);
    }
  }
  void QuoteName(std::string_view name) {  // has nothing to escape
    const std::string_view quote = isInText ? "\\\"" : "\"";
    Add(quote);
    Add(name);
    Add(quote);
  }

  // Fields of the base come first. Keys hold their leading comma and whatever else stands before
  // the value, so nothing is put between them here. The first field written drops its comma; the
  // flag goes to the base if there is one, and this table's own fields then keep theirs.
  void WriteFields(const FieldTable& table, Kept* record, bool isFirst) {
    if (table.base) WriteFields(*table.base, record, std::exchange(isFirst, false));
    const void* const start = table.start(record);
    for (const FieldInfo& field : table.fields) {
      std::string_view key = isInText ? field.keyInText : field.key;
      if (std::exchange(isFirst, false)) key.remove_prefix(1);  // the comma
      Add(key);
      Write(*field.type, field.In(start));
    }
  }

  template <class T>
  void Number(T value) {
    // to_chars gives the shortest digits that read back as the same value, whatever the locale.
    // The longest double takes 24 characters and the longest int64_t 20, so 32 are enough.
    constexpr size_t most = 32;
    char* const room = Room(most);
    used += size_t(std::to_chars(room, room + most, value).ptr - room);
  }
  template <class T>
  void Fraction(T value) {  // JSON has no word for an infinite one
    // NaN is written as 0 too.
    Number(std::isfinite(value) ? value : T());
  }

  void Write(const TypeInfo& type, const void* place) {
    switch (type.kind) {
      case Kind::Bool:
        Add(Load<bool>(place) ? "true" : "false");
        break;
      case Kind::Int:
        Number(Load<int>(place));
        break;
      case Kind::Long:
        Number(Load<int64_t>(place));
        break;
      case Kind::Float:
        Fraction(Load<float>(place));
        break;
      case Kind::Double:
        Fraction(Load<double>(place));
        break;
      case Kind::Date:
        WriteDate(*static_cast<const DateTime*>(place));
        break;
      case Kind::String: {
        const std::string& words = *static_cast<const std::string*>(place);
        // An empty string goes out as null, and Reader turns null back into an empty string, since
        // Words gives "" for it.
        if (words.empty())
          Add("null");
        else
          Quote(words);
        break;
      }
      case Kind::Enum: {
        const std::string& name = type.names().Name(Load<int>(place));
        // A value without a name is saved as its number. ReadEnum takes a number back only if the
        // names know it.
        if (name.empty())
          Number(Load<int>(place));
        else
          QuoteName(name);
        break;
      }
      case Kind::Record:
        if (const Record* const record = RecordAt(place))
          Write(*record);
        else
          Add("null");
        break;
      case Kind::RecordText:
        WriteAsText(RecordAt(place));
        break;
      case Kind::List:
        WriteList(type, place);
        break;
      default:
        LogError("a record can't save what refers to the stage or to content");
        // The key is already written, so some value has to follow it.
        Add("null");
    }
  }

  // Puts a record into a JSON string, as in {"a":"{\"b\":1}"}. The first level is escaped while it
  // is written, through isInText and keyInText. A text within that text is made whole by ToJson
  // first, and Quote then escapes it for both levels.
  void WriteAsText(const Record* record) {
    if (!record) return Add("null");
    if (isInText) return Quote(ToJson(*record));
    Add('"');
    isInText = true;
    Write(*record);
    isInText = false;
    Add('"');
  }

  void WriteDate(const DateTime& date) {  // a record's dates are UTC, or were never set
    QuoteName(date == DateTime() ? date.Text() : date.UtcText());
  }

  void WriteList(const TypeInfo& type, const void* list) {
    const int count = type.count(list);
    // A negative count means that there is no list, which differs from an empty one: null here, []
    // there. Reader gives null back as a count of -1.
    if (count < 0) return Add("null");
    Add('[');
    for (int i = 0; i < count; ++i) {
      if (i > 0) Add(',');
      Write(*type.element, type.item(const_cast<void*>(list), i));
    }
    Add(']');
  }

  // From `used` on this is filler, which later words overwrite.
  std::string text = std::string(200, ' ');
  size_t used = 0;  // of it
  int depth = 0;
  bool isInText = false;  // of a JSON text inside another: every quote is escaped
};

// ---------------------------------------------------------------- copying

Held<Record> CopyRecord(const Record& record, int depth);

// Copies deeply: a held record gets a copy of its own, so a change to one never shows in the
// other. Two fields that hold the same record end up with two separate copies.
void Copy(const TypeInfo& type, const void* from, void* to, int depth) {
  if (type.kind == Kind::Record || type.kind == Kind::RecordText) {
    const Record* const record = RecordAt(from);
    // The temporary Held keeps the new copy alive until SetRecord has put it in its place.
    SetRecord(to, record ? CopyRecord(*record, depth).Get() : nullptr);
  } else if (type.kind == Kind::List) {
    const int count = type.count(from);
    // The places must exist before the elements are copied into them. A count of -1 passes through
    // as well, and an absent list stays absent.
    type.resize(to, count);
    for (int i = 0; i < count; ++i)
      Copy(*type.element, type.item(const_cast<void*>(from), i), type.item(to, i), depth);
  } else {
    type.copy(from, to);
  }
}

// Both records are of the same type, so one table serves for the two. Each table finds its own
// start, because the base's fields are counted from the base's.
void CopyFields(const FieldTable& table, Kept* from, Kept* to, int depth) {
  if (table.base) CopyFields(*table.base, from, to, depth);
  const void* const source = table.start(from);
  void* const target = table.start(to);
  for (const FieldInfo& field : table.fields) Copy(*field.type, field.In(source), field.In(target), depth);
}

Held<Record> CopyRecord(const Record& record, int depth) {
  const FieldTable& table = record.Fields();
  // The outermost record counts as 0, so the throw comes at 101. A circle of records ends here
  // instead of using up the stack.
  if (depth > maxDepth) ThrowEndless(record);
  if (!table.create) throw std::logic_error(std::string(table.typeName) + " can't be made without arguments");
  // Held from the start, so that it is released if a field deeper down throws.
  const Held<Record> copy = static_cast<Record*>(table.create());
  CopyFields(table, const_cast<Record*>(&record), copy.Get(), depth + 1);
  return copy;
}

// ---------------------------------------------------------------- mending

void MendFields(const FieldTable& table, Record& record, Record& fresh) {
  if (table.base) MendFields(*table.base, record, fresh);
  for (const FieldInfo& field : table.fields) {
    const TypeInfo& type = *field.type;
    void* const place = field.In(table.start(&record));
    if (type.kind == Kind::Record || type.kind == Kind::RecordText) {
      // A missing record is taken over from the fresh one. If that has none either, the field
      // stays empty. Whatever is there afterwards is mended in turn.
      if (!RecordAt(place)) SetRecord(place, RecordAt(field.In(table.start(&fresh))));
      if (Record* const held = RecordAt(place)) Mend(*held);
    } else if (type.kind == Kind::List && type.element->kind == Kind::Record && type.count(place) > 0) {
      // Drops empty places and keeps the order: [A, null, B] puts B into place 1 and is cut to 2.
      // `count` never passes `k`, so no record is overwritten before it was visited. The test for
      // more than 0 keeps an absent list from becoming an empty one.
      int count = 0;
      for (int k = 0; k < type.count(place); ++k)
        if (Record* const held = RecordAt(type.item(place, k))) {
          Mend(*held);
          SetRecord(type.item(place, count++), held);
        }
      type.resize(place, count);
    } else if (type.kind == Kind::Int) {
      // Two values within this range can be added without leaving an int: 2,000,000,000 is below
      // 2,147,483,647.
      constexpr int most = 1'000'000'000;
      Store(place, std::clamp(Load<int>(place), -most, most));
    }
  }
}

}  // namespace

// Takes a newly made record of the same type as the model for what is missing. A type that can't
// be made without arguments has no such model and stays as it is.
void Mend(Record& record) {
  const FieldTable& table = record.Fields();
  if (!table.create) return;
  const Held<Kept> fresh = table.create();
  MendFields(table, record, static_cast<Record&>(*fresh));
}

std::string ToJson(const Record& record) {
  Writer writer;
  writer.Write(record);
  return writer.Take();
}

// The result includes the quotes around it, and QuoteTwice relies on that.
std::string JsonText(std::string_view text) {
  Writer writer;
  writer.Quote(text);
  return writer.Take();
}

Held<Record> CloneRecord(const Record& record) { return CopyRecord(record, 0); }

// ---------------------------------------------------------------- a text taken apart

// Keys and texts lie one after the other in the document, and so do the numbers of each list's or object's
// members: parsing needs no memory of its own for each value, and every member is found by its index.
struct JsonNode {
  enum class Kind : uint8_t { Null, Bool, Whole, Fraction, Text, List, Object };
  // A stretch given by index, not by pointer, so it stays right while the document grows. For
  // `key` and `text` it counts bytes of `texts`, for `members` entries of `members`.
  struct Piece {
    uint32_t at = 0, size = 0;
  };
  Kind kind = Kind::Null;
  Piece key{}, text{}, members{};
  int64_t whole = 0;  // also of a bool
  // Set for bools and numbers of both kinds. Fractions keep their digits in `text` too, for
  // reading them exactly as the type that is wanted.
  double number = 0;
  bool HasMembers() const { return kind == Kind::List || kind == Kind::Object; }
};

// Nodes lie in the order in which they begin, so nodes[0] is the outermost value.
struct JsonDocument {
  std::string texts;
  std::vector<JsonNode> nodes;
  std::vector<uint32_t> members;

  // The view points into `texts` and holds only while the document lives and does not grow.
  std::string_view Text(JsonNode::Piece piece) const {
    return std::string_view(texts).substr(piece.at, piece.size);
  }
  // A fraction comes back with the digits it was written with: 0.10 stays 0.10. Null, lists and
  // objects give "".
  std::string Words(const JsonNode& node) const {  // a number or a bool as its text
    if (node.kind == JsonNode::Kind::Bool) return node.whole ? "true" : "false";
    if (node.kind == JsonNode::Kind::Whole) return std::to_string(node.whole);
    return std::string(Text(node.text));
  }
  // The index is not checked; callers keep it below node.members.size.
  const JsonNode& Member(const JsonNode& node, uint32_t index) const {
    return nodes[members[node.members.at + index]];
  }
};

namespace {

// Hears from the parser what it finds, and builds the document.
class Builder {
 public:
  explicit Builder(JsonDocument& document) : document(document) {}

  // The names and arguments of these methods are what nlohmann's SAX interface calls for. True
  // lets the parser go on, false stops it.
  bool null() { return Add({}); }
  bool boolean(bool value) {
    return Add({.kind = JsonNode::Kind::Bool, .whole = value, .number = double(value)});
  }
  bool number_integer(int64_t value) {
    return Add({.kind = JsonNode::Kind::Whole, .whole = value, .number = double(value)});
  }
  bool number_unsigned(uint64_t value) {
    // What is too large for int64_t, from 9223372036854775808 on, is kept as a fraction with its
    // digits.
    if (value <= uint64_t(std::numeric_limits<int64_t>::max())) return number_integer(int64_t(value));
    return number_float(double(value), std::to_string(value));
  }
  bool number_float(double value, const std::string& digits) {
    return Add({.kind = JsonNode::Kind::Fraction, .text = Keep(digits), .number = value});
  }
  bool string(const std::string& text) { return Add({.kind = JsonNode::Kind::Text, .text = Keep(text)}); }
  bool binary(const std::vector<uint8_t>&) { return false; }
  bool key(const std::string& name) {
    // The key comes before its value and waits here until Add gives it to that node.
    nextKey = Keep(name);
    return true;
  }
  // Closes what a broken text left open, the innermost first. Without this those lists and objects
  // would have no members.
  void CloseAll() {
    while (!open.empty()) Close();
  }
  bool start_object(size_t) { return Open(JsonNode::Kind::Object); }
  bool start_array(size_t) { return Open(JsonNode::Kind::List); }
  bool end_object() { return Close(); }
  bool end_array() { return Close(); }
  template <class Error>
  bool parse_error(size_t, const std::string&, const Error&) {
    return false;
  }

 private:
  // `firstMember` is an index into `found`, not into the document.
  struct Unfinished {
    uint32_t node, firstMember;
  };

  JsonNode::Piece Keep(const std::string& text) {
    const auto at = uint32_t(document.texts.size());
    document.texts += text;
    return {at, uint32_t(text.size())};
  }
  bool Add(JsonNode node) {
    // Taken and cleared at once: in "a":[1,2] the list gets the key and its members have none.
    node.key = std::exchange(nextKey, {});
    found.push_back(uint32_t(document.nodes.size()));
    document.nodes.push_back(node);
    return true;
  }
  bool Open(JsonNode::Kind kind) {
    Add({.kind = kind});
    // Taken after the node itself was added, so its members begin right behind it in `found`.
    open.push_back({found.back(), uint32_t(found.size())});
    return true;
  }
  // Moves the members of the innermost open node from `found` to the document, where they lie
  // together. For [1,[2,3]] the nodes are 0 to 4; the inner list closes first and stores 3, 4,
  // then the outer one stores 1, 2. The closed node's own index stays in `found`, as a member of
  // the one around it.
  bool Close() {
    const Unfinished last = open.back();
    open.pop_back();
    document.nodes[last.node].members = {uint32_t(document.members.size()),
                                         uint32_t(found.size() - last.firstMember)};
    document.members.insert(document.members.end(), found.begin() + last.firstMember, found.end());
    found.resize(last.firstMember);
    return true;
  }

  JsonDocument& document;
  JsonNode::Piece nextKey;
  std::vector<uint32_t> found;  // members whose list or object is not over yet
  std::vector<Unfinished> open;
};

// The parser reads "0.5" as the app's country does, and any library may have chosen one with a comma.
class PlainNumbers {
 public:
  PlainNumbers() {
    static const locale_t plain = newlocale(LC_ALL_MASK, "C", nullptr);
    // uselocale changes the locale of this thread alone, and the destructor puts the former one
    // back.
    before = uselocale(plain);
  }
  ~PlainNumbers() { uselocale(before); }
  PlainNumbers(const PlainNumbers&) = delete;

 private:
  locale_t before;
};

bool ParseDocument(std::string_view text, JsonDocument& document) {
  const PlainNumbers whateverTheCountry;
  // Positions in the document have 32 bits.
  if (text.size() > std::numeric_limits<uint32_t>::max()) return false;
  Builder builder(document);
  // The parser also refuses anything but blanks after the value; the document is then filled, but
  // the result is false.
  if (nlohmann::json::sax_parse(text, &builder)) return true;
  builder.CloseAll();  // what came before the damage can be read
  return false;
}

// ---------------------------------------------------------------- reading

class Reader {
 public:
  explicit Reader(const JsonDocument& document) : document(document) {}
  // Counts values that did not fit and keys that no field has.
  int Lost() const { return problems + unknownKeys; }
  bool HasBrokenText() const { return hasBrokenText; }
  ~Reader() {
    if (problems > maxProblems)
      LogError("and " + std::to_string(problems - maxProblems) + " more values that do not fit");
  }

  // Fields that the text does not mention keep their values. If a key comes twice, both are read
  // in turn.
  void ReadRecord(const JsonNode& node, Record& record) {
    for (uint32_t i = 0; i < node.members.size; ++i) ReadMember(document.Member(node, i), record);
  }

 private:
  static constexpr int maxProblems = 10;

  void ReadMember(const JsonNode& node, Record& record) {
    const std::string_view key = document.Text(node.key);
    // The record's own fields are searched before those of its bases.
    for (const FieldTable* table = &record.Fields(); table; table = table->base)
      for (const FieldInfo& field : table->fields) {
        if (key != field.name) continue;
        // Complain names the field in `current`. Records within this one set their own, so the
        // outer one is put back afterwards.
        const Place outer = std::exchange(current, {table, &field});
        if (!Read(node, *field.type, field.In(table->start(&record)))) Complain(node);
        current = outer;
        return;
      }
    ++unknownKeys;
  }

  void Complain(const JsonNode& node) {
    // The first ten are logged one by one; the destructor gives the number of the rest.
    if (++problems > maxProblems) return;
    const std::string value = node.HasMembers() ? "a list or an object" : document.Words(node).substr(0, 60);
    LogError(std::string(current.table->typeName) + "." + current.field->name + " can't be read from '" +
             value + "'");
  }

  // False, and `place` as it was, when the value does not fit.
  bool Read(const JsonNode& node, const TypeInfo& type, void* place) {
    const bool isNull = node.kind == JsonNode::Kind::Null;
    switch (type.kind) {
      case Kind::Bool:
        if (node.kind != JsonNode::Kind::Bool) return false;
        Store(place, node.whole != 0);
        return true;
      case Kind::Int:
        return ReadNumber<int>(node, place);
      case Kind::Long:
        return ReadNumber<int64_t>(node, place);
      case Kind::Float:
        return ReadNumber<float>(node, place);
      case Kind::Double:
        return ReadNumber<double>(node, place);
      case Kind::Enum:
        return ReadEnum(node, type.names(), place);
      case Kind::String:
        // Numbers and bools are taken as their text: 12 becomes "12". Null gives an empty string.
        if (node.HasMembers()) return false;
        *static_cast<std::string*>(place) = document.Words(node);
        return true;
      case Kind::Date:
        return node.kind == JsonNode::Kind::Text &&
               DateTime::Parse(document.Text(node.text), *static_cast<DateTime*>(place));
      case Kind::Record:
        if (node.kind == JsonNode::Kind::Object) return ReadHeld(node, type.fields(), place);
        if (isNull) SetRecord(place, nullptr);
        return isNull;
      case Kind::RecordText:
        return ReadFromText(node, type.fields(), place);
      case Kind::List:
        if (node.kind == JsonNode::Kind::List)
          ReadList(node, type, place);
        else if (isNull)
          type.resize(place, -1);
        return isNull || node.kind == JsonNode::Kind::List;
      default:
        return false;
    }
  }

  // Some servers write numbers as texts, or whole ones as 3.0.
  template <class T>
  bool ReadNumber(const JsonNode& node, void* place) {
    T value = T(node.whole);
    if (node.kind == JsonNode::Kind::Whole) {
      // 3000000000 would become -1294967296 as an int; the comparison finds that out.
      if (std::is_same_v<T, int> && int64_t(value) != node.whole) return false;
    } else {
      // Bools, null, lists and objects have no text, so from_chars fails on them.
      const std::string_view digits = document.Text(node.text);
      const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value);
      // For an int, "3.0" is read as 3 and leaves ".0", which is allowed; "3.5" leaves ".5" and is
      // refused.
      const std::string_view rest = digits.substr(size_t(end - digits.data()));
      if (error != std::errc() || !std::isfinite(double(value)) ||
          rest.find_first_not_of(".0") != std::string_view::npos)
        return false;
    }
    Store(place, value);
    return true;
  }
  bool ReadEnum(const JsonNode& node, const EnumNames& names, void* place) {
    int value = 0;
    if (node.kind == JsonNode::Kind::Text) {
      if (!names.Find(document.Text(node.text), value)) return false;
    } else if (!ReadNumber<int>(node, &value) || !names.Has(value)) {
      // The number goes into a local first, so an unknown one never reaches the field.
      return false;
    }
    Store(place, value);
    return true;
  }

  bool ReadHeld(const JsonNode& node, const FieldTable& table, void* place) {
    // A text nested too deeply loses the value at this point, and the rest is still read.
    if (depth >= maxDepth) return false;
    Held<Record> record = RecordAt(place);  // keeps what its owner's constructor set
    if (!record) {
      if (!table.create) return false;
      record = static_cast<Record*>(table.create());
    }
    ++depth;
    ReadRecord(node, *record);
    --depth;
    SetRecord(place, record.Get());
    return true;
  }

  bool ReadFromText(const JsonNode& node, const FieldTable& table, void* place) {
    const std::string_view json = node.kind == JsonNode::Kind::Text ? document.Text(node.text) : "";
    // Null and an empty text count as read and leave the field alone; a number or an object does
    // not fit.
    if (json.empty()) return node.kind == JsonNode::Kind::Null || node.kind == JsonNode::Kind::Text;
    const Held<Record> record = static_cast<Record*>(table.create());
    // The inner text gets a document and a Reader of its own, which logs its own problems. All
    // that it lost is added to unknownKeys, so that Lost includes it but this Reader's destructor
    // does not report it again.
    if (!ReadJson(json, *record, &unknownKeys)) {
      hasBrokenText = true;
      return false;
    }
    SetRecord(place, record.Get());
    return true;
  }

  void ReadList(const JsonNode& node, const TypeInfo& type, void* place) {
    // Emptied first, so that new records are made; ReadHeld would otherwise read into the old
    // elements and mix them with the new.
    type.resize(place, 0);
    type.resize(place, int(node.members.size));
    int count = 0;
    for (uint32_t i = 0; i < node.members.size; ++i) {
      const JsonNode& member = document.Member(node, i);
      // A member that does not fit leaves its place to the next one: for ints, [1,"x",3] fills
      // places 0 and 1 and is cut to 2.
      if (Read(member, *type.element, type.item(place, count)))
        ++count;
      else
        Complain(member);  // and leave it out
    }
    type.resize(place, count);
  }

  struct Place {  // for the log
    const FieldTable* table = nullptr;
    const FieldInfo* field = nullptr;
  };
  const JsonDocument& document;
  Place current;
  int depth = 0, problems = 0, unknownKeys = 0;
  bool hasBrokenText = false;
};

}  // namespace

// Leaves `into` alone if the outermost value is no object. Otherwise it fills what it can, even
// when it returns false: {"a":1,"b": still sets a. `lost` is added to, not set, so the caller
// gives it its first value.
bool ReadJson(std::string_view json, Record& into, int* lost) {
  JsonDocument document;
  const bool isWhole = ParseDocument(json, document);
  if (document.nodes.empty() || document.nodes[0].kind != JsonNode::Kind::Object) return false;
  Reader reader(document);
  reader.ReadRecord(document.nodes[0], into);
  if (lost) *lost += reader.Lost();
  return isWhole && !reader.HasBrokenText();
}

// ---------------------------------------------------------------- free JSON

JsonValue JsonValue::Parse(std::string_view text) {
  const auto document = std::make_shared<JsonDocument>();
  JsonValue value;
  // Unlike ReadJson, this gives nothing at all for a damaged text.
  if (!ParseDocument(text, *document)) return value;
  // Every value taken from this one shares the document, so its node pointer stays good however
  // long it is kept.
  value.document = document;
  value.node = &document->nodes[0];
  return value;
}

// Tells whether there is something other than null. A JSON false, 0 or "" counts as something;
// Bool looks at the value.
JsonValue::operator bool() const { return node && node->kind != JsonNode::Kind::Null; }
int JsonValue::Count() const { return node ? int(node->members.size) : 0; }
bool JsonValue::IsText() const { return node && node->kind == JsonNode::Kind::Text; }

JsonValue JsonValue::operator[](int index) const {
  JsonValue member;
  // An empty value instead of an error, so lookups can be chained without testing each step.
  if (index < 0 || index >= Count()) return member;
  member.document = document;
  member.node = &document->Member(*node, uint32_t(index));
  return member;
}

JsonValue JsonValue::operator[](std::string_view key) const {
  for (int i = Count() - 1; i >= 0; --i)  // the last one holds, as in a record
    if (document->Text(document->Member(*node, uint32_t(i)).key) == key) return (*this)[i];
  return {};
}

// "" for a member of a list, and for an index out of range.
std::string JsonValue::KeyAt(int index) const {
  const JsonValue member = (*this)[index];
  return member.node ? std::string(document->Text(member.node->key)) : "";
}

std::string JsonValue::Text() const { return node ? document->Words(*node) : ""; }

// A text counts only if all of it is a number: "12" gives 12, "12px" gives 0. Bools give 1 or 0,
// and whatever else has no number gives 0.
double JsonValue::Number() const {
  if (!IsText()) return node ? node->number : 0;
  const std::string_view text = document->Text(node->text);
  double number = 0;
  const auto result = std::from_chars(text.data(), text.data() + text.size(), number);
  return result.ptr == text.data() + text.size() && std::isfinite(number) ? number : 0;
}

int JsonValue::Int() const {
  constexpr double low = std::numeric_limits<int>::min(), high = std::numeric_limits<int>::max();
  // Clamped before the cast, which is undefined for a double outside int: 3e9 gives 2147483647.
  // Fractions are cut towards zero.
  return int(std::clamp(Number(), low, high));
}

// Among texts just these two spellings are true, so the text "1" is false while the number 1 is
// true.
bool JsonValue::Bool() const { return IsText() ? Text() == "true" || Text() == "True" : Number() != 0; }
