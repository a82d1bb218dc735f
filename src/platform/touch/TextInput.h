#pragma once
#include <string>

#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/text/Text.h"
#include "platform/touch/Pointer.h"

// A text that the player types; touching it opens the device's keyboard. It keeps the keys until the player
// submits it, presses the back key or touches something else. What was typed is never read as tags.
class TextInput : public Component, public PointerClickHandler {
 public:
  FIELDS(TextInput)
  FIELD(int, maxLength) = 0;         // in letters; 0: any
  FIELD(bool, isMultiline) = false;  // the enter key begins a new line and doesn't submit
  Event<std::string> onChanged;
  const std::string& Value() const { return value; }
  void SetValue(std::string value);  // silent; cut off at the longest length
  void Focus();
  void LoseFocus();
  bool HasFocus() const;
  static Ref<TextInput> Focused();  // absent when none has the keys

  // ---- the keyboard's side
  static Event<Rect> onKeyboardNeeded;  // for a field at that place on the screen
  static Event<> onKeyboardDone;
  void Type(const std::string& typed);
  void EraseLast();
  void Submit();

  void OnPointerClick(const PointerEvent& event) override;

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  void Show();
  Co CoBlink();
  FIELD(std::string, value);
  FIELD(Ref<Text>, text, placeholder);
  Routine blinking;
};
