/*
 * While enabled, it hears of each changed text, waits until the frame ends and then sets the text
 * wholly in the first listed family that it already uses.
 */
#include "app/FallbackFontManager.h"

#include "platform/text/Text.h"

DESCRIBE(FallbackFontManager)

void FallbackFontManager::OnEnabled() {
  // The list is read only here: with an empty one nothing is joined.
  if (!fallbackOverrides.IsEmpty())
    Text::onAnyTextChanged.Join(this, [this](const Ref<Text>& text) { OnTextChanged(text); });
}

void FallbackFontManager::OnDisabled() { Text::onAnyTextChanged.Leave(this); }

void FallbackFontManager::OnTextChanged(Ref<Text> text) { Start(this, CoApplyFallBackIfNeeded(text)); }

Co FallbackFontManager::CoApplyFallBackIfNeeded(Ref<Text> text) {
  co_await FrameEnd();
  // The text may have gone while the frame ended.
  if (text) ApplyFallbackIfNeeded(text);
}

void FallbackFontManager::ApplyFallbackIfNeeded(const Ref<Text>& text) {
  if (fallbackOverrides.Contains(text->FontFamily())) return;
  for (const std::string& family : fallbackOverrides)
    if (text->UsesFontFamily(family)) return text->SetFontFamily(family);
}
