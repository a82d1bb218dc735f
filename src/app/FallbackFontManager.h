#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;

// Keeps a text in one face: when some of its letters can only be had from one of the fonts named here, all of
// it is set in that font. Name fonts that hold plain letters and digits, too; our Japanese and Chinese ones
// don't, so the list is empty and each letter comes from the best font for it.
class FallbackFontManager : public Manager<FallbackFontManager> {
 public:
  List<std::string> fallbackOverrides;  // families of content/fonts/fonts.xml, the first that fits counts

  void OnTextChanged(Ref<Text> text);
  Co CoApplyFallBackIfNeeded(Ref<Text> text);
  void ApplyFallbackIfNeeded(const Ref<Text>& text);
  FIELDS(FallbackFontManager)

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
