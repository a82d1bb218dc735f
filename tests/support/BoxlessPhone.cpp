#include "support/BoxlessPhone.h"

#include <SDL.h>

#include <cstdlib>

static bool isThere = false;

// These take the place of SDL's own, for all tests.
const char* SDL_GetCurrentVideoDriver() { return isThere ? "phone" : "offscreen"; }
int SDL_ShowMessageBox(const SDL_MessageBoxData*, int*) { return -1; }

BoxlessPhone::BoxlessPhone() : hasDisplay(std::getenv("DISPLAY")) {
  setenv("DISPLAY", "phone", 0);
  isThere = true;
}
BoxlessPhone::~BoxlessPhone() {
  isThere = false;
  if (!hasDisplay) unsetenv("DISPLAY");
}
