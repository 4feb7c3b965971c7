#include "engine/ui/Controls.h"

#include "engine/core/Text.h"

namespace Engine {

DESCRIBE(TextInput, Control, CharacterLimit, Caption, Changed, Ended, Submitted, Activate);
PROPERTIES(TextInput, Text);

static int32_t LengthOf(const std::string& text) { return int32_t(ToUtf16(text).size()); }

static std::u32string Characters(std::string_view text) {
  std::u32string characters;
  const std::u16string units = ToUtf16(text);
  for (size_t i = 0; i < units.size(); ++i) {
    char32_t character = units[i];
    if (character >= 0xD800 && character < 0xDC00 && i + 1 < units.size()) {  // the first half of a surrogate pair
      character = 0x10000 + ((character - 0xD800) << 10) + (units[++i] - 0xDC00);
    }
    characters.push_back(character);
  }
  return characters;
}

static std::string TextOf(char32_t character) {
  if (character < 0x10000) return FromUtf16(std::u16string(1, char16_t(character)));
  character -= 0x10000;
  return FromUtf16(std::u16string{char16_t(0xD800 + (character >> 10)), char16_t(0xDC00 + (character & 0x3FF))});
}

// Returns the text with one more character, or unchanged if that is rejected.
std::string TextInput::With(const std::string& text, char32_t typed) const {
  for (const auto& validator : Validators) {
    typed = validator(text, LengthOf(text), typed);
    if (typed == 0) return text;
  }
  std::string longer = text + TextOf(typed);
  return CharacterLimit > 0 && LengthOf(longer) > CharacterLimit ? text : longer;
}

std::string TextInput::Limited(const std::string& text, int32_t limit) {
  if (limit <= 0 || LengthOf(text) <= limit) return text;
  std::u16string units = ToUtf16(text).substr(0, size_t(limit));
  if (units.back() >= 0xD800 && units.back() < 0xDC00) units.pop_back();  // removes half a character
  return FromUtf16(units);
}

void TextInput::SetText(std::string text, bool isSilent) {
  if (IsBeingLoaded()) {  // the limit may be set later
    _text = std::move(text);
  } else {
    Change(Limited(text, CharacterLimit), isSilent);
  }
}

void TextInput::HandleLoaded() {
  _text = Limited(_text, CharacterLimit);
  if (Caption) Caption->Text = EscapeTags(_text);
}

void TextInput::Change(std::string text, bool isSilent) {
  if (text == _text) return;
  _text = std::move(text);
  if (Caption) Caption->Text = EscapeTags(_text);
  if (_keyboard) _keyboard->Text = _text;
  if (!isSilent) Changed.Raise(_text);
}

void TextInput::HandleClick(PointerEvent& event) {
  if (Accepts(event)) Activate();
}

void TextInput::Activate() {
  if (_isEditing || !IsActiveAndEnabled() || !IsInteractable()) return;
  _isEditing = true;
  if (Ref<EventSystem> system = EventSystem::Current()) system->Select(Owner());
  _keyboard = Keyboard::Open(_text, false);
}

void TextInput::Type(std::string_view text, bool submit) {
  Activate();
  if (!_isEditing) return;
  for (char32_t character : Characters(text)) Change(With(_text, character), false);
  if (submit) End(true);
}

void TextInput::HandleFrame() {
  if (!_isEditing) return;
  FollowKeyboard();
  Ref<EventSystem> system = EventSystem::Current();
  if (system && system->Selected() != Ref(Owner())) End(false);
}

void TextInput::FollowKeyboard() {
  if (!_keyboard) return;
  if (_keyboard->Text != _text) {
    std::string text;
    for (char32_t character : Characters(_keyboard->Text)) text = With(text, character);
    Change(text, false);
    if (_keyboard) _keyboard->Text = _text;
  }
  if (_keyboard && _keyboard->IsDone) End(true);
}

void TextInput::End(bool isSubmitted) {
  if (!std::exchange(_isEditing, false)) return;
  if (_keyboard) _keyboard->IsDone = true;
  _keyboard = nullptr;
  if (isSubmitted) Submitted.Raise(_text);
  Ended.Raise(_text);
}
void TextInput::HandleDisable() { End(false); }

}  // namespace Engine
