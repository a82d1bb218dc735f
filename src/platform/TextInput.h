#pragma once
#include <string>

#include "platform/Component.h"
#include "platform/Event.h"
#include "platform/Fields.h"
#include "platform/Pointer.h"
#include "platform/Text.h"

// A line of text that the player types; touching it opens the device's keyboard.
class TextInput : public Component, public PointerClickHandler {
 public:
  int maxLength = 0;  // in letters; 0: any
  Event<std::string> onChanged, onSubmitted;
  const std::string& Value() const { return value; }
  void SetValue(std::string value);  // silent
  void Focus();
  bool HasFocus() const;

  void OnPointerClick(const PointerEvent& event) override;
  FIELDS(TextInput)

 protected:
  void OnStarted() override;
  void OnDisabled() override;

 private:
  friend class Input;
  void Type(const std::string& typed);
  void EraseLast();
  void Submit();
  void Show();
  std::string value;
  Ref<Text> text, placeholder;
};
