/*
 * Carries text between a text input and a property of the view model. SetValue shows the
 * property's value; typing passes through the validation hook, then ValueChanged only marks the
 * text as changed. HandleLateFrame later cleans the marked text, puts it back into the input and
 * writes it to the property. The authored operations for changes and for the end of editing are
 * called directly from the input's events. A second binding runs a command on submit.
 */
#include "source/Common/Bindings/InputFieldBinding.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "engine/core/Text.h"
#include "framework/Frames/EventProxy.h"
#include "source/Battle/Common/ReadInteger.h"
#include "source/Common/Bindings/TypedLetters.h"

namespace Quib {

DESCRIBE(InputFieldBinding, Binding, _replaceAnyEmojiByEmptyString, _replaceExceededWhiteSpaces, _regexPattern,
         _textRegexReplacement, _playerText, _textCharacterLimit, _autofocus, _timeToAutofocus, _onChangeValue,
         _onEndEdit);
DESCRIBE(SubmitInputFieldBinding, CommandBinding);

// ---- Life

void InputFieldBinding::HandleCreation() {
  _input = InputFieldProxyFactory::GetInputField(Owner());
  if (!_input) throw Engine::MissingError(Owner().Name + " has no text input for its InputFieldBinding.");
  const bool isForOthers = _playerText != EPlayerText::None;
  // For texts that others read, the limit comes from PlayerText and _textCharacterLimit is
  // ignored.
  _input->SetCharacterLimit(isForOthers ? PlayerText::MaxLetters(_playerText) : _textCharacterLimit);
}

void InputFieldBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  _onChangeValueData = MethodInfoData::FindMethodInViewModel<std::string>(_viewModel(), _onChangeValue);
  _onEndEditData = MethodInfoData::FindMethodInViewModel<std::string>(_viewModel(), _onEndEdit);
  // From now on HandleEnable may call Listen itself. Enabling before this point adds only the
  // validation, so the handlers aren't added twice and don't run before their operations are
  // looked up.
  _hasStarted = true;
  Listen();
  if (!_autofocus) return;
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_timeToAutofocus),
                                   Engine::Bind<&InputFieldBinding::Autofocus>(this));
}

void InputFieldBinding::HandleEnable() {
  Binding::HandleEnable();
  if (!HasInput()) return;
  _input->AddValidation(Engine::Bind<&InputFieldBinding::OnValidateInput>(this));
  if (_hasStarted) Listen();
}

void InputFieldBinding::Listen() {
  if (!HasInput()) return;
  _input->OnValueChanged().Add(Engine::Bind<&InputFieldBinding::ValueChanged>(this));
  _input->OnEndEdit().Add(Engine::Bind<&InputFieldBinding::OnEndEdit>(this));
}

void InputFieldBinding::HandleDisable() {
  if (!HasInput()) return;
  // Removal finds the hook by comparison, so it must be bound to the same function and object as
  // in HandleEnable.
  _input->RemoveValidation(Engine::Bind<&InputFieldBinding::OnValidateInput>(this));
  _input->OnValueChanged().Remove(Engine::Bind<&InputFieldBinding::ValueChanged>(this));
  _input->OnEndEdit().Remove(Engine::Bind<&InputFieldBinding::OnEndEdit>(this));
}

void InputFieldBinding::Autofocus() {
  if (!HasInput()) return;
  _input->Select();
  _input->Activate();
}

// ---- The player types

char32_t InputFieldBinding::OnValidateInput(const std::string&, int32_t, char32_t addedChar) {
  return _replaceAnyEmojiByEmptyString && TypedLetters::IsPictogram(addedChar) ? 0 : addedChar;
}

void InputFieldBinding::ValueChanged(const std::string& text) {
  // The operation below gets the text as typed, because the cleaning waits for HandleLateFrame.
  // Several changes in one frame are cleaned once.
  _isTextChanged = true;
  if (_onChangeValueData) _onChangeValueData->Invoke(text);
}

void InputFieldBinding::OnEndEdit(const std::string& text) {
  if (_onEndEditData) _onEndEditData->Invoke(text);
}

void InputFieldBinding::SetValue(const Engine::Any& value) {
  if (HasInput()) _input->SetText(value.ToText());
}

void InputFieldBinding::HandleLateFrame() {
  // Reading the flag also clears it, so frames without a change leave the input alone.
  if (!std::exchange(_isTextChanged, false) || !HasInput()) return;
  _input->SetText(Cleaned(_input->Text()));
  // Reads the text back from the input, so that the property gets what the input holds rather than
  // what was passed to it.
  WriteBack(_input->Text());
}

static bool IsSpace(char16_t letter) { return TypedLetters::IsWhiteSpace(letter); }

std::string InputFieldBinding::Cleaned(const std::string& text) const {
  std::string cleaned = text;
  if (!_regexPattern.empty()) {
    // The variable already holds the typed text and is assigned only when Replace returns, so a
    // failing pattern leaves the text as it was.
    Engine::FrameClock::Guard("The text typed into " + Owner().Name + " couldn't be cleaned",
                              [&] { cleaned = TypedLetters::Replace(text, _regexPattern, _textRegexReplacement); });
  }
  if (!_replaceExceededWhiteSpaces) return cleaned;
  std::u16string letters = Engine::ToUtf16(cleaned);
  letters.erase(letters.begin(), std::ranges::find_if_not(letters, IsSpace));
  // Keeps the first blank of each run, whatever kind the others are. Two blanks, "a", a blank, a
  // tab and "b" become "a b"; a single blank at the end stays, so the player can go on to type the
  // next word.
  const auto more = std::ranges::unique(letters, [](char16_t a, char16_t b) { return IsSpace(a) && IsSpace(b); });
  letters.erase(more.begin(), more.end());
  return Engine::FromUtf16(letters);
}

void InputFieldBinding::WriteBack(const std::string& text) const {
  const auto found = GetPropertyBindingByName();
  if (!found) return;
  // The property's type decides: text is stored as it is, a whole number is read from the text,
  // and another type is left unchanged.
  if (auto* property = dynamic_cast<PropertyBinding<std::string>*>(found->PropertyBinding)) {
    *property = text;
  } else if (auto* number = dynamic_cast<PropertyBinding<int32_t>*>(found->PropertyBinding)) {
    int32_t value = 0;
    Battle::ReadInteger(text, value);
    *number = value;
  }
}

std::string InputFieldBinding::SafeTrim(std::string_view text) {
  const std::u16string letters = Engine::ToUtf16(text);
  const auto first = std::ranges::find_if_not(letters, IsSpace);
  // The backward search stops at first, so a text of blanks gives an empty range instead of
  // crossing it. For "  ab " first is 2 and last is 4, which leaves "ab".
  const auto last = std::find_if_not(letters.rbegin(), std::make_reverse_iterator(first), IsSpace).base();
  return Engine::FromUtf16(std::u16string(first, last));
}

// ---- Commands

void SubmitInputFieldBinding::HandleCreation() {
  // The override hides the base's version, which does the early lookup of the command.
  CommandBinding::HandleCreation();
  Owner().Find<Engine::TextInput>()->Submitted.Add(Engine::Bind<&SubmitInputFieldBinding::OnSubmitInput>(this));
}

}  // namespace Quib
