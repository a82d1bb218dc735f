#pragma once
#include <functional>
#include <string>

// Plays something in a copy of the whole process, which is then gone: the game goes on as if nothing had
// been. What the function answers comes back; "" when the copy has crashed or come to no end.
std::string WhatIf(const std::function<std::string()>& play);
