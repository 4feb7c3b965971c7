#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

// The button that leads from an end screen to the player's characters. It works once the tutorial is over.
class EndMatchCollectionButtonViewModel : public ViewModel {
 public:
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBinding;
  PropertyBinding<bool> IsUsable;

  void OnShow() override;
  void OnClick();
  DESCRIBED(EndMatchCollectionButtonViewModel)
};

}  // namespace Quib
