#include "source/Game/Dialogs/NonCriticalErrorViewModel.h"

namespace Quib {

DESCRIBE(NonCriticalErrorViewModel, ViewModel, HeaderTitleLocKey, ErrorMsgLocKey);

static const NonCriticalErrorContext _usual{"default_non_critical_error_title", "default_non_critical_error_msg"};

void NonCriticalErrorViewModel::SetData(const Engine::Any& data) {
  const auto* error = data.As<NonCriticalErrorContext>();
  _error = error ? *error : _usual;
  ViewModel::SetData(data);
}

void NonCriticalErrorViewModel::OnShow() {
  ViewModel::OnShow();
  ShowMessage();
}
void NonCriticalErrorViewModel::ShowMessage() {
  const NonCriticalErrorContext error = std::exchange(_error, {}).value_or(_usual);
  HeaderTitleLocKey = error.HeaderTitleLocKey;
  ErrorMsgLocKey = error.ErrorMsgLocKey;
}

}  // namespace Quib
