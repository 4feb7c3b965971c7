#pragma once

#include <optional>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Keys of texts.
struct NonCriticalErrorContext {
  std::string HeaderTitleLocKey, ErrorMsgLocKey;
  bool operator==(const NonCriticalErrorContext&) const = default;
};

// Tells the player of a failure that has no further consequences:
//   ChangeState(UIStateConstants::NON_CRITICAL_ERROR, NonCriticalErrorContext{"crate_error_title", "crate_late"});
class NonCriticalErrorViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> HeaderTitleLocKey, ErrorMsgLocKey;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override { ShowMessage(); }  // another failure occurs while this one is shown

 private:
  void ShowMessage();

  std::optional<NonCriticalErrorContext> _error;  // not shown yet; none: the general text is shown
  DESCRIBED(NonCriticalErrorViewModel)
};

}  // namespace Quib
