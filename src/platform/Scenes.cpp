/*
 * Loading gives back an empty handle whatever the name; the rest does nothing.
 */
#include "platform/Scenes.h"
void Scenes::LoadRequested() {}
void Scenes::Show(const std::string&) {}
Held<Pending> Scenes::Load(std::string) { return {}; }
