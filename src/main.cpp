#include <cstdio>
#include <stdexcept>

#include "platform/device/Loop.h"
#include "platform/device/Window.h"

// What players get: the game, and nothing to choose before it begins. Development builds start in
// debug/Main.cpp.
int main(int, char**) {
  try {
    if (!Window::HasDisplay()) throw std::runtime_error("there is no display");
    return Loop::Run({});
  } catch (const std::exception& error) {
    std::fprintf(stderr, "brindlemoor: %s\n", error.what());
    return 1;
  }
}
