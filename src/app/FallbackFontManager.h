#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;

// Keeps a text in one face: when some of its letters can only be had from one of the fonts named here, all of
// it is set in that font. Name fonts that hold plain letters and digits, too; our Japanese and Chinese ones
// don't, so the list is empty and each letter comes from the best font for it.
class FallbackFontManager : public Manager<FallbackFontManager> {
 public:
  FIELDS(FallbackFontManager)
  // families of content/fonts/fonts.xml, the first that fits counts
  FIELD(List<std::string>, fallbackOverrides);

  void OnTextChanged(Ref<Text> text);
  Co CoApplyFallBackIfNeeded(Ref<Text> text);
  void ApplyFallbackIfNeeded(const Ref<Text>& text);

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
