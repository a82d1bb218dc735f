#pragma once
#include <string>

#include "platform/base/Geometry.h"
#include "platform/base/Ref.h"

class SceneObject;
class Text;

// How much of something there is to collect: "3/5 (60%)", and a bar whose frame is full when all is there
// (Bar.xml).
std::string CompletionText(int progress, int total);
Vector2 BarSize(const Ref<SceneObject>& bar, float part);
void ShowPercent(const Ref<Text>& text, const Ref<SceneObject>& bar, float part);  // "60%"
void ShowCompletion(const Ref<Text>& text, const Ref<SceneObject>& bar, int progress, int total);

// The ribbon behind a menu's title is golden where nothing is missing any more.
void ShowRibbon(const Ref<Text>& title, bool isComplete);
