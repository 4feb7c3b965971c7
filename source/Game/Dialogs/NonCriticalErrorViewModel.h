#pragma once

#include <optional>

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Keys of texts.
struct NonCriticalErrorContext {
  std::string HeaderTitleLocKey, ErrorMsgLocKey;
  bool operator==(const NonCriticalErrorContext&) const = default;
};

// Something has failed, and the player only has to know:
//   ChangeState(UIStateConstants::NON_CRITICAL_ERROR, NonCriticalErrorContext{"crate_error_title", "crate_late"});
class NonCriticalErrorViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> HeaderTitleLocKey, ErrorMsgLocKey;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { SetData(data); }
  void OnShow() override;
  void OnTransition() override { Tell(); }  // the next failure, before this one is read

 private:
  void Tell();

  std::optional<NonCriticalErrorContext> _error;  // not shown yet; none: the general text is shown
  DESCRIBED(NonCriticalErrorViewModel)
};

}  // namespace Quib
