/*
 * A text field edited only at its end: typed text is cleaned, stored in `value` and shown with a
 * blinking mark while the field has focus. One shared reference holds the focus, so at most one
 * field has it.
 */
#include "platform/TextInput.h"

#include <SDL.h>

#include "platform/App.h"
#include "platform/Canvas.h"

DESCRIBE(TextInput, value, maxLength, isMultiline, text, placeholder)

namespace {

Ref<TextInput> focused;

void ShowKeyboard(bool isShown) {
  if (!App::IsDrawing()) return;
  if (isShown)
    SDL_StartTextInput();
  else
    SDL_StopTextInput();
}

bool BeginsLetter(char byte) { return (byte & 0xc0) != 0x80; }  // in UTF-8

// What may stand in the value: whole letters, no more than wanted, and no control characters but line ends.
std::string Cleaned(const std::string& typed, int maxLength, bool hasLines) {
  // Letters are counted at their first byte, so the limit never cuts one in half; a limit of 0 or
  // less means none. With a limit of 2, "aéb" keeps "aé", three bytes.
  std::string clean;
  int letters = 0;
  for (const char byte : typed) {
    // Without the cast, bytes from 0x80 up could be negative and pass for control characters.
    if (uint8_t(byte) < 0x20 && !(hasLines && byte == '\n')) continue;
    if (BeginsLetter(byte) && maxLength > 0 && ++letters > maxLength) break;
    clean += byte;
  }
  return clean;
}

}  // namespace

Ref<TextInput> TextInput::Focused() { return focused; }
bool TextInput::HasFocus() const { return focused.Get() == this; }

void TextInput::OnStarted() {
  if (text) text->SetPlain(true);
  SetValue(value);
}

void TextInput::SetValue(std::string to) {
  value = Cleaned(to, maxLength, isMultiline);
  Show();
}

void TextInput::Show() {
  if (placeholder) placeholder->object->SetActive(value.empty() && !HasFocus());
  if (!text) return;
  // The mark is only in the shown text, never in `value`.
  text->SetText(HasFocus() ? value + "|" : value);
  text->SetVisibleGlyphs(-1);
}

Co TextInput::CoBlink() {
  // Endless until `LoseFocus` stops it. It begins by hiding, as `Show` has just drawn the mark.
  for (bool isShown = false;; isShown = !isShown) {
    co_await Seconds(0.5f);
    // The mark is hidden, not taken away: the text keeps its place.
    if (text) text->SetVisibleGlyphs(isShown ? -1 : text->GlyphCount() - 1);
  }
}

// ---------------------------------------------------------------- focus

void TextInput::OnPointerClick(const PointerEvent&) {
  if (CanvasGroup::Allow(*object, &CanvasGroup::isInteractable)) Focus();
}

void TextInput::Focus() {
  if (HasFocus()) return;
  // The old field goes first: its `LoseFocus` hides the keyboard, which is then shown again for
  // this one.
  if (focused) focused->LoseFocus();
  focused = this;
  ShowKeyboard(true);
  blinking = Start(this, CoBlink());
  Show();
}

void TextInput::LoseFocus() {
  if (!HasFocus()) return;
  // Cleared before `Show`, which asks `HasFocus` whether to draw the mark.
  focused = nullptr;
  ShowKeyboard(false);
  Stop(blinking);
  Show();
}

void TextInput::OnDisabled() { LoseFocus(); }

// ---------------------------------------------------------------- keys

void TextInput::Type(const std::string& typed) {
  const std::string before = value;
  SetValue(value + typed);
  // Input that was cleaned away entirely raises nothing.
  if (value != before) onChanged.Raise(value);
}

void TextInput::EraseLast() {
  // Takes the bytes that continue a letter first, then the one that begins it.
  if (value.empty()) return;
  while (!BeginsLetter(value.back()) && value.size() > 1) value.pop_back();
  value.pop_back();
  Show();
  onChanged.Raise(value);
}

void TextInput::Submit() {
  if (isMultiline) return Type("\n");
  // The focus is given up before listeners hear of it, so one of them may focus another field.
  LoseFocus();
  onSubmitted.Raise(value);
}
