#include "source/Features/Debug/Errors/ErrorHandlingElementViewModel.h"

#include "source/Features/BattleView/Animation/ReadDecimal.h"

namespace Quib {

DESCRIBE(ErrorHandlingElementViewModel, InitializableViewModel, RequestPath, BgColor, DelayInput, CodeInput, TypeLabel,
         OnRequestPathChanged, OnDelayChanged, OnCodeChanged, ExecuteContextualAction, RequestOpenErrorChoicePopup,
         RequestOpenRequestChoicePopup, RequestApplyErrorChoice, RequestApplyRequestChoice);

void ErrorHandlingElementViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  const ErrorHandlingData& shown = _data->HandlingData;
  RequestPath = shown.RequestPath;
  DelayInput = Engine::Any(shown.Delay).ToText();
  CodeInput = std::to_string(shown.Code);
  BgColor = Engine::Color{0, 1, 0, 1};
  ShowType();
}

void ErrorHandlingElementViewModel::ShowType() {
  std::string& type = _data->HandlingData.Type;
  type = ErrorHandlingToolViewModel::GetEnumName(_data->HandlingData.Code);
  TypeLabel = type.empty() ? ERROR_CODE_INVALID_MESSAGE : type;
}

void ErrorHandlingElementViewModel::OnRequestPathChanged(const std::string& currentText) {
  RequestPath = _data->HandlingData.RequestPath = currentText;
  Tool().SaveActiveErrors();
}

void ErrorHandlingElementViewModel::OnDelayChanged(const std::string& currentText) {
  const auto delay = ReadDecimal(currentText);
  _data->HandlingData.Delay = delay.value_or(DELAY_DEFAULT_VALUE);
  if (delay) return Tool().SaveActiveErrors();
  DelayInput = "";
}

void ErrorHandlingElementViewModel::OnCodeChanged(const std::string& currentText) {
  const bool isNumber = Battle::ReadInteger(currentText, _data->HandlingData.Code);
  if (!isNumber) _data->HandlingData.Code = CODE_DEFAULT_VALUE;
  ShowType();
  if (isNumber) return Tool().SaveActiveErrors();
  if (!currentText.empty()) CodeInput = std::to_string(CODE_DEFAULT_VALUE);
}

}  // namespace Quib
