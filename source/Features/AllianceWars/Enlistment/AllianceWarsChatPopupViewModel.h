#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The alliance's chat over the war. What showed before it comes back.
class AllianceWarsChatPopupViewModel : public ViewModel {
 public:
  void SetData(const Engine::Any& data) override;  // the state that showed
  void OnClosePopUp();

 private:
  std::string _previousUIState;
  DESCRIBED(AllianceWarsChatPopupViewModel)
};

}  // namespace Quib
