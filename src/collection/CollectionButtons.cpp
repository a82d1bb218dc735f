/*
 * Gives the collection's buttons their common look for pressable, dull, on and off. Both functions
 * find the images through the object tree, so the buttons' layout matters.
 */
#include "collection/CollectionButtons.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"

void LetPress(const Ref<Button>& button, bool canBePressed, float fadedCaption) {
  constexpr Color dull{0.6f, 0.55f, 0.5f, 1};
  button->SetInteractable(canBePressed);
  // Needs a child named buttonBg.
  button->object->FindChild("buttonBg")->Get<Image>()->SetColor(canBePressed ? Color{1, 1, 1, 1} : dull);
  button->object->GetBelow<Text>()->SetAlpha(canBePressed ? 1 : fadedCaption);
}

void ShowSwitch(const Ref<Text>& caption, bool isActive) {
  caption->SetText(Localization::Get(isActive ? "button.deactivate" : "button.activate"));
  // The background is the caption's direct parent.
  caption->object->Parent()->Get<Image>()->SetSprite(
      Sprite::Load(isActive ? "UI/buttonBlue" : "UI/buttonGreen"));
}
