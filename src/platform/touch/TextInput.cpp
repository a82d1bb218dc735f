/*
 * Keeps a typed value clean, shows it with a blinking mark and hands the keys from one input to
 * another. The input that has them is kept in one variable shared by all inputs, and the two
 * static events tell the keyboard when to come and go. Typing goes through `SetValue`, which
 * cleans the whole value again, while erasing shortens it directly; both end in `Show`.
 */
#include "platform/touch/TextInput.h"

#include "platform/base/Utf8.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Screen.h"

DESCRIBE(TextInput)

namespace {

Ref<TextInput> focused;

// What may stand in the value: whole letters, no more than wanted, and no control characters but line ends.
std::string Cleaned(std::string_view typed, int maxLength, bool hasLines) {
  std::string clean;
  // Only letters that are kept count: with a limit of 2, "a", a tab and "b" still give "ab".
  for (int letters = 0; !typed.empty() && (maxLength <= 0 || letters < maxLength);) {
    const char32_t code = TakeLetter(typed);
    // 0xfffd is Unicode's replacement character, which stands for what couldn't be read.
    if (code == 0xfffd || (code < 0x20 && !(hasLines && code == '\n'))) continue;
    AddLetter(clean, code);
    ++letters;
  }
  return clean;
}

}  // namespace

Event<Rect> TextInput::onKeyboardNeeded;
Event<> TextInput::onKeyboardDone;

Ref<TextInput> TextInput::Focused() { return focused; }
bool TextInput::HasFocus() const { return focused.Get() == this; }

void TextInput::OnStarted() {
  if (text) text->SetPlain(true);
  // The value set in the fields goes through the same cleaning as a typed one.
  SetValue(value);
}

void TextInput::SetValue(std::string to) {
  value = Cleaned(to, maxLength, isMultiline);
  Show();
}

void TextInput::Show() {
  if (placeholder) placeholder->object->SetActive(value.empty() && !HasFocus());
  if (!text) return;
  // The mark belongs to the shown text only; `value` doesn't contain it.
  text->SetText(HasFocus() ? value + "|" : value);
  // Lifts the limit that `CoBlink` may have set, which was counted for the former text.
  text->SetVisibleGlyphs(-1);
}

Co TextInput::CoBlink() {
  // Begins with hiding, because `Show` has just made the mark visible.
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
  // The other one must let go before `focused` changes, or its `LoseFocus` would return at once
  // and leave its mark blinking. So its `onKeyboardDone` also comes before the new
  // `onKeyboardNeeded`.
  if (focused) focused->LoseFocus();
  focused = this;
  const List<Vector3> corners = object->Corners();
  // Corners 0 and 2 lie opposite each other, so their difference is the size.
  const Vector2 from = Screen::FromWorld(corners[0]), to = Screen::FromWorld(corners[2]);
  onKeyboardNeeded.Raise({from.x, from.y, to.x - from.x, to.y - from.y});
  blinking = Start(this, CoBlink());
  Show();
}

void TextInput::LoseFocus() {
  if (!HasFocus()) return;
  // Cleared before `Show`, which asks `HasFocus` whether to draw the mark and hide the
  // placeholder.
  focused = nullptr;
  onKeyboardDone.Raise();
  Stop(blinking);
  Show();
}

void TextInput::OnDisabled() { LoseFocus(); }

// ---------------------------------------------------------------- keys

void TextInput::Type(const std::string& typed) {
  const std::string before = value;
  SetValue(value + typed);
  // Cleaning may have dropped all that was typed, for instance at the longest length; then nothing
  // is raised.
  if (value != before) onChanged.Raise(value);
}

void TextInput::EraseLast() {
  if (value.empty()) return;
  size_t last = 0;
  // Ends with the byte at which the last letter begins. For "aé", three bytes, `last` is 0 and
  // then 1, so "a" remains; taking off a single byte would cut the letter in two.
  for (std::string_view rest = value; !rest.empty(); TakeLetter(rest)) last = value.size() - rest.size();
  value.resize(last);
  Show();
  onChanged.Raise(value);
}

void TextInput::Submit() {
  if (isMultiline) return Type("\n");
  LoseFocus();
}
