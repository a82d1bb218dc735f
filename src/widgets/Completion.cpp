#include "widgets/Completion.h"

#include <cmath>

#include "platform/drawing/Image.h"
#include "platform/objects/SceneObject.h"
#include "platform/text/Text.h"

namespace {
std::string Percent(float part) { return std::to_string(std::lround(part * 100)) + "%"; }
}  // namespace

std::string CompletionText(int progress, int total) {
  return std::to_string(progress) + "/" + std::to_string(total) + " (" +
         Percent(float(progress) / float(total)) + ")";
}

void ShowPercent(const Ref<Text>& text, const Ref<SceneObject>& bar, float fullWidth, float part) {
  text->SetText(Percent(part));
  bar->SetSize({part * fullWidth, bar->Size().y});
}

void ShowCompletion(const Ref<Text>& text, const Ref<SceneObject>& bar, float fullWidth, int progress,
                    int total) {
  ShowPercent(text, bar, fullWidth, float(progress) / float(total));
  text->SetText(CompletionText(progress, total));
}

void ShowRibbon(const Ref<Text>& title, bool isComplete) {
  const Ref<Image> ribbon = title->object->Parent()->Get<Image>();
  ribbon->SetSprite(Sprite::Load(isComplete ? "Collection/fullRibbon" : "UI/banner"));
}
