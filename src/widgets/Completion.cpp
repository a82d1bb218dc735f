/*
 * Turns progress and total into a percentage, a text and a bar's width. ShowCompletion lets
 * ShowPercent set the bar and then replaces its text.
 */
#include "widgets/Completion.h"

#include <cmath>

#include "platform/drawing/Image.h"
#include "platform/objects/SceneObject.h"
#include "platform/text/Text.h"

namespace {
// Rounds to the nearest number, so 299 of 300 already shows 100%.
std::string Percent(float part) { return std::to_string(std::lround(part * 100)) + "%"; }
// A total of 0 counts as nothing done and avoids the division.
float PartOf(int progress, int total) { return total > 0 ? float(progress) / float(total) : 0; }
}  // namespace

std::string CompletionText(int progress, int total) {
  return std::to_string(progress) + "/" + std::to_string(total) + " (" + Percent(PartOf(progress, total)) +
         ")";
}

// As far from the frame's right edge as from its left one when it is full.
Vector2 BarSize(const Ref<SceneObject>& bar, float part) {
  // A frame 200 wide with the bar 10 from its left edge gives 180.
  const float full = bar->Parent()->Size().x - 2 * bar->AnchoredPosition().x;
  return {part * full, bar->Size().y};
}

void ShowPercent(const Ref<Text>& text, const Ref<SceneObject>& bar, float part) {
  text->SetText(Percent(part));
  bar->SetSize(BarSize(bar, part));
}

void ShowCompletion(const Ref<Text>& text, const Ref<SceneObject>& bar, int progress, int total) {
  ShowPercent(text, bar, PartOf(progress, total));
  text->SetText(CompletionText(progress, total));
}

void ShowRibbon(const Ref<Text>& title, bool isComplete) {
  const Ref<Image> ribbon = title->object->Parent()->Get<Image>();
  ribbon->SetSprite(Sprite::Load(isComplete ? "Collection/fullRibbon" : "UI/banner"));
}
