#pragma once

#include "source/Features/Goals/Cards/GoalsItemViewModel.h"

namespace Quib {

struct DailyGoalsUpdatedMessage;
struct ClaimGoalOrAchivementFinishTransitionMessage;

// The daily goal that is reached by completing all others. After its reward is claimed the card stays until the next
// day.
class GoalsHeaderViewModel : public GoalsItemViewModel {
 public:
  PropertyBinding<bool> InCooldown, IsHeaderClaimable;

  void Initialize() override;
  void OnShow() override;

 protected:
  void FillBindings() override;

 private:
  void HandleGoals(const DailyGoalsUpdatedMessage&) { Refresh(); }
  void HandleClaimed(const ClaimGoalOrAchivementFinishTransitionMessage&) { Refresh(); }
  void Refresh();
  DESCRIBED(GoalsHeaderViewModel)
};

}  // namespace Quib
