#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

// Leads from an end screen to the player's characters, as soon as he has learnt how to play.
class EndMatchCollectionButtonViewModel : public ViewModel {
 public:
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBinding;

  void OnShow() override;
  void OnClick();
  DESCRIBED(EndMatchCollectionButtonViewModel)
};

}  // namespace Quib
