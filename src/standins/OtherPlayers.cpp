/*
 * Gives each index from 0 up a fixed name; after the ten names the index is added, so 0 is Otilia
 * and 10 is Otilia10.
 */
#include "standins/OtherPlayers.h"

#include <iterator>

std::string NameOfOther(int index) {
  static const char* const names[] = {"Otilia",   "<size=300%>Mallory</size>", "Dagmar",   "Zoë", "小林さん",
                                      "HopHater", "Ann of the Long Bench",     "Светлана", "7up", "Snorri"};
  constexpr int count = int(std::size(names));
  return names[index % count] + (index < count ? "" : std::to_string(index));
}
