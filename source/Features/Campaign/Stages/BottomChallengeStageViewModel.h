#pragma once

#include "source/Features/Campaign/Stages/BaseBottomStageViewModel.h"
#include "source/Game/Badges/InGameNotificationUtils.h"

namespace Quib {

// The lower part for a daily challenge, which costs one of the day's tries.
class BottomChallengeStageViewModel : public BaseBottomStageViewModel {
 public:
  PropertyBinding<InGameNotificationUtils::Badge> NotificationBadge;
  PropertyBinding<bool> AttackAvailableBinding;

  void UpdateStageEnabled(const Stage& stage) override;
  void SelectStage(const Stage& stage) override;
  DESCRIBED(BottomChallengeStageViewModel)
};

}  // namespace Quib
