/*
 * Keeps the described types by name, and for each its fields with their places.
 */
#include "platform/base/Fields.h"

#include <map>

namespace {
// Made at the first call, because DESCRIBE registers types while statics are set up, in no fixed
// order between .cpp files.
std::map<std::string, const FieldTable*, std::less<>>& Types() {
  static std::map<std::string, const FieldTable*, std::less<>> types;
  return types;
}
}  // namespace

void fields::SetRecord(void* place, Kept* record) {
  // Held before the old one is dropped, as both may be the same record.
  if (record) record->Hold();
  Kept* const old = Load<Kept*>(place);
  Store(place, record);
  if (old) old->Drop();
}

void FieldTable::Add(std::string_view declared, const TypeInfo& type, size_t offset) {
  const std::string name(declared.substr(0, declared.find(' ')));
  fields.push_back({&type, offset, ",\"" + name + "\":", ",\\\"" + name + "\\\":", name});
}

const FieldInfo* FieldTable::Find(std::string_view name) const {
  // A type's own fields are searched before its base's, so its own wins when names are equal.
  for (const FieldTable* table = this; table; table = table->base)
    for (const FieldInfo& field : table->fields)
      if (name == field.name) return &field;
  return nullptr;
}

const FieldTable* FindType(std::string_view typeName) {
  const auto found = Types().find(typeName);
  return found == Types().end() ? nullptr : found->second;
}

// False when the name is taken; the first table then stays.
bool RegisterType(const FieldTable& table) { return Types().emplace(table.typeName, &table).second; }
