#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "source/Common/Bindings/CommandBinding.h"
#include "source/Common/Bindings/InputFieldProxy.h"
#include "source/Common/Bindings/MethodInfoData.h"
#include "source/Common/Localization/PlayerText.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Connects a property with the text input on its object. The text that the player types is cleaned and written back,
// once per frame. The property is a text or a whole number.
class InputFieldBinding : public Binding {
 public:
  void HandleCreation() override;
  void HandleSceneStart() override;
  void HandleEnable() override;
  void HandleLateFrame() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;

  static std::string SafeTrim(std::string_view text);

 private:
  char32_t OnValidateInput(const std::string& text, int32_t index, char32_t addedChar);
  void ValueChanged(const std::string& text);
  void OnEndEdit(const std::string& text);
  void Autofocus();
  bool HasInput() const { return _input && _input->Exists(); }
  void Listen();
  std::string Cleaned(const std::string& text) const;
  void WriteBack(const std::string& text) const;

  bool _replaceAnyEmojiByEmptyString = true;
  bool _replaceExceededWhiteSpaces = false;  // blanks in front, and all but the first of several
  std::string _regexPattern = R"([%/\\&?,;:!+.#$¨*()=§¹²³£¢¬ºª\]\[}{^´~<>|°"`@]+)";
  std::string _textRegexReplacement;
  EPlayerText _playerText = EPlayerText::None;  // for texts that others will read, which have their own limits
  int32_t _textCharacterLimit = 16;             // the limit of all other texts
  bool _autofocus = false;
  float _timeToAutofocus = 1;              // seconds
  std::string _onChangeValue, _onEndEdit;  // operations of the view model; they may take the text

  std::unique_ptr<IInputFieldProxy> _input;
  std::optional<MethodInfoData> _onChangeValueData, _onEndEditData;
  bool _hasStarted = false;
  bool _isTextChanged = false;  // since the text was last written back
  DESCRIBED(InputFieldBinding)
};

// The command runs when the player submits the text of the input on its object.
class SubmitInputFieldBinding : public CommandBinding {
 public:
  void HandleCreation() override;

 private:
  void OnSubmitInput(const std::string&) { Invoke(); }
  DESCRIBED(SubmitInputFieldBinding)
};

}  // namespace Quib
