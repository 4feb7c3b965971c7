#include "source/Features/Goals/Cards/GoalsHeaderViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Goals/GoalMessages.h"

namespace Quib {

DESCRIBE(GoalsHeaderViewModel, GoalsItemViewModel, InCooldown, IsHeaderClaimable);

void GoalsHeaderViewModel::Initialize() {
  GoalsItemViewModel::Initialize();
  ListenWhileShown<&GoalsHeaderViewModel::HandleGoals, &GoalsHeaderViewModel::HandleClaimed>(this);
}

void GoalsHeaderViewModel::OnShow() {
  GoalsItemViewModel::OnShow();
  Refresh();
}

// Gets the object again, since each response of the server replaces it.
void GoalsHeaderViewModel::Refresh() {
  if (IsClaiming()) return;
  _data = _goals->HeaderDailyGoal();
  ShowQuest();
}

void GoalsHeaderViewModel::FillBindings() {
  GoalsItemViewModel::FillBindings();
  InCooldown = _data->State == EGoalQuestState::Claimed;
  IsHeaderClaimable = _data->State == EGoalQuestState::Claiming || _data->State == EGoalQuestState::Claimable;
}

}  // namespace Quib
