/*
 * The update has an empty body, so calling it lays nothing out.
 */
#include "platform/Layouts.h"
void Layouts::Update() {}
