#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The alliance's chat over the war's screens. Closing it brings back the popup that it has replaced.
class AllianceWarsChatPopupViewModel : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // the name of the state that showed before
  void OnClosePopUp();

 private:
  std::string _previousUIState;
  DESCRIBED(AllianceWarsChatPopupViewModel)
};

}  // namespace Quib
