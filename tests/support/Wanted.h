#pragma once
#include <cstdlib>

// What whoever starts a living test wants of it: FROM, the first of its seeds, and SEEDS, how many.
//   FROM=100 SEEDS=1 ./test SaveTest
inline int Wanted(const char* name, int otherwise) {
  const char* const wanted = std::getenv(name);
  return wanted ? std::atoi(wanted) : otherwise;
}
