#pragma once

#include "source/Game/Dialogs/GenericMessagePopupViewModel.h"

namespace Quib {

// The war's own message, which may be about a member.
class AllianceWarsGenericPopupViewModel : public GenericMessagePopupViewModel {
 public:
  PropertyBinding<bool> ShowTopMessage, ShowPlayerInfo;
  PropertyBinding<std::string> TopMessage, PlayerName, ConfirmationButtonText;
  PropertyBinding<int32_t> PlayerLevel;

  void SetData(const Engine::Any& data) override;  // an AllianceWarsGenericPopupData
  DESCRIBED(AllianceWarsGenericPopupViewModel)
};

}  // namespace Quib
