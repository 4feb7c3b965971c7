#pragma once

#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/Debug/Errors/ErrorHandlingToolViewModel.h"

namespace Quib {

// A row of the tool: an active error, which can be edited, or an error or request that can be chosen for one.
class ErrorHandlingElementViewModel : public ViewModelOf<ErrorHandlingToolViewModel::ErrorHandlingElementContext> {
 public:
  static constexpr const char* ERROR_CODE_INVALID_MESSAGE = "Invalid error code. Click here to choose error.";
  static constexpr float DELAY_DEFAULT_VALUE = 0;
  static constexpr int32_t CODE_DEFAULT_VALUE = -1;

  PropertyBinding<std::string> RequestPath;
  PropertyBinding<Engine::Color> BgColor;
  PropertyBinding<std::string> DelayInput, CodeInput, TypeLabel;

  void SetData(const Engine::Any& data) override;

  // ---- Text fields
  void OnRequestPathChanged(const std::string& currentText);
  void OnDelayChanged(const std::string& currentText);
  void OnCodeChanged(const std::string& currentText);

  // ---- Buttons
  void ExecuteContextualAction() { Tool().RemoveErrorFromActive(_data); }
  void RequestOpenErrorChoicePopup() { Tool().OpenErrorChoicePopup(_data); }
  void RequestOpenRequestChoicePopup() { Tool().OpenRequestChoicePopup(_data); }
  void RequestApplyErrorChoice() { Tool().ApplyErrorChoice(_data); }
  void RequestApplyRequestChoice() { Tool().ApplyRequestChoice(_data); }

 private:
  ErrorHandlingToolViewModel& Tool() { return *_data->ElementData.ToolViewModel; }
  void ShowType();
  DESCRIBED(ErrorHandlingElementViewModel)
};

}  // namespace Quib
