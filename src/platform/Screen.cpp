#include "platform/Screen.h"
int Screen::FrameRate() { return 60; }
