#pragma once
#include "platform/base/Ref.h"

class Button;
class Text;

// What the collection's buttons have in common.
void LetPress(const Ref<Button>& button, bool canBePressed, float fadedCaption = 0.3f);
void ShowSwitch(const Ref<Text>& caption, bool isActive);  // says what a tap would do
