#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/GenericMessagePopupData.h"

namespace Quib {

// Tells the player that no character is left to defend a crate.
class NoDefendersViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> NoDefendersTitle, NoDefendersText, NoDefendersBtn;

  void SetData(const Engine::Any& data) override;  // a GenericMessagePopupData with keys; none: the authored texts
  void OnShow() override;

 private:
  std::optional<GenericMessagePopupData> _data;
  std::string _noDefendersTitleKey, _noDefendersTextKey, _noDefendersBtnKey;
  DESCRIBED(NoDefendersViewModel)
};

}  // namespace Quib
