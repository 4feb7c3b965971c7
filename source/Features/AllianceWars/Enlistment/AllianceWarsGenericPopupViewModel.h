#pragma once

#include "source/Game/Dialogs/GenericMessagePopupViewModel.h"

namespace Quib {

// A message or question in the wars' own look, which may show the member that it is about.
class AllianceWarsGenericPopupViewModel : public GenericMessagePopupViewModel {
 public:
  PropertyBinding<bool> ShowTopMessage, ShowPlayerInfo;
  PropertyBinding<std::string> TopMessage, PlayerName, ConfirmationButtonText;
  PropertyBinding<int32_t> PlayerLevel;

  void SetData(const Engine::Any& data) override;  // an AllianceWarsGenericPopupData
  DESCRIBED(AllianceWarsGenericPopupViewModel)
};

}  // namespace Quib
