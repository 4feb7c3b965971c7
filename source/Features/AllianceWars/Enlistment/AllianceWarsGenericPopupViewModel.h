#pragma once

#include "source/Game/Dialogs/GenericMessagePopupViewModel.h"

namespace Quib {

// A message or a confirmation in the style of the wars, which can show the member concerned.
class AllianceWarsGenericPopupViewModel : public GenericMessagePopupViewModel {
 public:
  PropertyBinding<bool> ShowTopMessage, ShowPlayerInfo;
  PropertyBinding<std::string> TopMessage, PlayerName, ConfirmationButtonText;
  PropertyBinding<int32_t> PlayerLevel;

  void SetData(const Engine::Any& data) override;  // an AllianceWarsGenericPopupData
  DESCRIBED(AllianceWarsGenericPopupViewModel)
};

}  // namespace Quib
