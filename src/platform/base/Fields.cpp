#include "platform/base/Fields.h"

#include <map>

namespace {
std::map<std::string, const FieldTable*, std::less<>>& Types() {
  static std::map<std::string, const FieldTable*, std::less<>> types;
  return types;
}
}  // namespace

void fields::SetRecord(void* place, Kept* record) {
  if (record) record->Hold();
  Kept* const old = Load<Kept*>(place);
  Store(place, record);
  if (old) old->Drop();
}

const FieldInfo* FieldTable::Find(std::string_view name) const {
  for (const FieldTable* table = this; table; table = table->base)
    for (int i = 0; i < table->count; ++i)
      if (name == table->fields[i].name) return &table->fields[i];
  return nullptr;
}

const FieldTable* FindType(std::string_view typeName) {
  const auto found = Types().find(typeName);
  return found == Types().end() ? nullptr : found->second;
}

bool RegisterType(const FieldTable& table) { return Types().emplace(table.typeName, &table).second; }
