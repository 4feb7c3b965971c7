/*
 * Connects a text input with the view model in both directions. SetValue puts the bound value into
 * the input. Typed letters pass OnValidateInput, ValueChanged marks the text as changed, and
 * HandleLateFrame cleans it and writes it to the bound property. Two view model methods, looked up
 * at scene start, are told of changes and of the end of editing. A second binding ties a command
 * to the submission of the input.
 */
#include "source/Common/MVVM/Bindings/InputFieldBinding.h"

#include <algorithm>
#include <regex>

#include "engine/core/Text.h"
#include "engine/ui/Controls.h"
#include "framework/Frames/EventProxy.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Common/MVVM/Bindings/Util/TypedLetters.h"

namespace Quib {

DESCRIBE(InputFieldBinding, Binding, _replaceAnyEmojiByEmptyString, _replaceExceededWhiteSpaces, _regexPattern,
         _textRegexReplacement, _textCharacterLimit, _autofocus, _timeToAutofocus, _onChangeValue, _onEndEdit);
DESCRIBE(SubmitInputFieldBinding, CommandBinding);
DESCRIBE(InvokableCommandBinding, CommandBinding, InvokeMethod);

// ---- Life

void InputFieldBinding::HandleCreation() {
  // The other methods rely on this input, so creation has to come before the scene start.
  _input = Owner().Find<Engine::TextInput>();
  _input->CharacterLimit = _textCharacterLimit;
  _input->Validators.push_back(Engine::Bind<&InputFieldBinding::OnValidateInput>(this));
}

void InputFieldBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  _onChangeValueData = MethodInfoData::FindMethodInViewModel<std::string>(_viewModel(), _onChangeValue);
  _onEndEditData = MethodInfoData::FindMethodInViewModel<std::string>(_viewModel(), _onEndEdit);
  // An enable before this point adds no handlers, since HandleEnable checks the flag. Without it,
  // they would be added there and once more by the Listen below.
  _hasStarted = true;
  Listen();
  if (!_autofocus) return;
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_timeToAutofocus),
                                   Engine::Bind<&InputFieldBinding::Autofocus>(this));
}

void InputFieldBinding::HandleEnable() {
  Binding::HandleEnable();
  if (_hasStarted) Listen();
}

void InputFieldBinding::HandleDisable() { StopListening(); }

void InputFieldBinding::Listen() {
  _input->Changed.Add(Engine::Bind<&InputFieldBinding::ValueChanged>(this));
  _input->Ended.Add(Engine::Bind<&InputFieldBinding::OnEndEdit>(this));
}

void InputFieldBinding::StopListening() {
  if (!_input) return;
  // The same methods must be named as in Listen, or the handlers would stay on the input.
  _input->Changed.Remove(Engine::Bind<&InputFieldBinding::ValueChanged>(this));
  _input->Ended.Remove(Engine::Bind<&InputFieldBinding::OnEndEdit>(this));
}

void InputFieldBinding::Autofocus() {
  // The call comes after a delay, by which time the input may be gone.
  if (_input) _input->Activate();
}

// ---- The player types

char32_t InputFieldBinding::OnValidateInput(const std::string&, int32_t, char32_t addedChar) {
  // Gives 0 in place of a pictogram if the setting is on, else the letter unchanged.
  return _replaceAnyEmojiByEmptyString && TypedLetters::IsPictogram(addedChar) ? 0 : addedChar;
}

void InputFieldBinding::ValueChanged(const std::string& text) {
  _isTextChanged = true;
  // The view model gets the text as typed here. The cleaned one reaches only the bound property,
  // later in the frame.
  if (_onChangeValueData) _onChangeValueData->Invoke(text);
}

void InputFieldBinding::OnEndEdit(const std::string& text) {
  if (_onEndEditData) _onEndEditData->Invoke(text);
}

void InputFieldBinding::SetValue(const Engine::Any& value) { _input->SetText(value.ToText()); }

void InputFieldBinding::HandleLateFrame() {
  // Several changes in one frame lead to one cleaning. The flag is cleared before the text is set,
  // so a change reported meanwhile is handled in the next late frame.
  if (!std::exchange(_isTextChanged, false)) return;
  _input->SetText(Cleaned(_input->Text()));
  // The text is read from the input again, so the property gets what the input has really taken.
  WriteBack(_input->Text());
}

// Patterns are about letters, not about the bytes of UTF-8.
static std::wstring Widened(std::string_view text) {
  // Each element holds one UTF-16 unit, so a letter beyond the basic plane takes two of them.
  const std::u16string letters = Engine::ToUtf16(text);
  return {letters.begin(), letters.end()};
}
static std::string Narrowed(const std::wstring& letters) {
  return Engine::FromUtf16(std::u16string(letters.begin(), letters.end()));
}
static bool IsSpace(wchar_t letter) { return TypedLetters::IsWhiteSpace(char32_t(letter)); }

std::string InputFieldBinding::Cleaned(std::string text) const {
  std::wstring letters = Widened(text);
  // An empty pattern would match at every position and put the replacement between all letters.
  if (!_regexPattern.empty()) {
    letters = std::regex_replace(letters, std::wregex(Widened(_regexPattern)), Widened(_textRegexReplacement));
  }
  if (_replaceExceededWhiteSpaces) {
    letters.erase(letters.begin(), std::ranges::find_if_not(letters, IsSpace));
    // Each run of spaces shrinks to its first one: "  a  b " becomes "a b ". The last space stays,
    // else nobody could type a second word.
    const auto more = std::ranges::unique(letters, [](wchar_t a, wchar_t b) { return IsSpace(a) && IsSpace(b); });
    letters.erase(more.begin(), more.end());
  }
  return Narrowed(letters);
}

void InputFieldBinding::WriteBack(const std::string& text) const {
  const auto found = GetPropertyBindingByName();
  if (!found) return;
  // Only string and integer properties are written. One of another type keeps its value.
  if (auto* property = dynamic_cast<PropertyBinding<std::string>*>(found->PropertyBinding)) {
    *property = text;
  } else if (auto* number = dynamic_cast<PropertyBinding<int32_t>*>(found->PropertyBinding)) {
    // This is what gets written if ReadInteger leaves the value alone.
    int32_t value = 0;
    Battle::ReadInteger(text, value);
    *number = value;
  }
}

std::string InputFieldBinding::SafeTrim(std::string_view text) {
  const std::wstring letters = Widened(text);
  const auto first = std::ranges::find_if_not(letters, IsSpace);
  // The search from the back stops at `first`, so a text of nothing but spaces gives an empty
  // range instead of a reversed one.
  const auto last = std::find_if_not(letters.rbegin(), std::make_reverse_iterator(first), IsSpace).base();
  return Narrowed({first, last});
}

// ---- Commands

void SubmitInputFieldBinding::HandleCreation() {
  CommandBinding::HandleCreation();
  // The handler is added once, at creation, and does not depend on whether the binding is enabled.
  Owner().Find<Engine::TextInput>()->Submitted.Add(Engine::Bind<&SubmitInputFieldBinding::OnSubmitInput>(this));
}

}  // namespace Quib
