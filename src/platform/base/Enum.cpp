/*
 * Reads the text of an enumeration's list and numbers it as C++ does, so that names and values can
 * be looked up at run time. Both lists run in parallel: one index serves both.
 */
#include "platform/base/Enum.h"

#include <cstdlib>
#include <stdexcept>

EnumNames::EnumNames(const char* text) {
  int next = 0;
  for (const char* at = text; *at;) {
    at += std::string_view(at).find_first_not_of(" ,\n\t");
    const size_t length = std::string_view(at).find_first_of(" ,=\n\t");
    const std::string name(at, std::min(length, std::string_view(at).size()));
    at += name.size();
    while (*at == ' ') ++at;
    if (*at == '=') {
      char* end = nullptr;
      next = int(std::strtol(at + 1, &end, 0));
      at = end;
    }
    names.Add(name);
    // For "a, b = 4, c" the values are 0, 4 and 5.
    values.Add(next++);
    while (*at == ' ') ++at;
    // An expression such as 1 << 2 ends here, since strtol stops after the 1.
    if (*at && *at != ',') throw std::logic_error("the value of " + name + " is no plain number");
    const size_t comma = std::string_view(at).find(',');
    if (comma == std::string_view::npos) break;
    at += comma + 1;
  }
  isDense = true;
  for (int i = 0; i < values.Count(); ++i) isDense = isDense && values[i] == i;
}

const std::string& EnumNames::Name(int value) const {
  static const std::string none;
  // When the values are 0, 1, 2 and so on, each is its own index and needs no search.
  const int index = isDense ? value : values.IndexOf(value);
  return index >= 0 && index < names.Count() ? names[index] : none;
}

bool EnumNames::Find(std::string_view name, int& value) const {
  const int index = names.FindIndex([&](const std::string& known) { return known == name; });
  if (index >= 0) value = values[index];
  return index >= 0;
}
