#include "source/Features/Tower/Screen/EnduranceTowerStageContext.h"

#include "source/Features/Tower/EnduranceTowerInfo.h"
#include "source/Features/Tower/EnduranceTowerState.h"

namespace Quib {

// The player has won the current stage, but hasn't moved on to the next one yet.
static bool HasWonStage(const EnduranceTowerState& state) {
  return state.BattleState == Client::TEEnduranceTowerBattleState::COMPLETED;
}

int32_t WonStages(const EnduranceTowerState& state, const EnduranceTowerFloorInfo& floor) {
  const int32_t index = floor.Index();
  if (index == state.CurrentFloorIndex) return state.CurrentStageIndex + (HasWonStage(state) ? 1 : 0);
  return index < state.CurrentFloorIndex ? int32_t(floor.Stages.size()) : 0;
}

EnduranceTowerStageStatus StatusOf(const EnduranceTowerState& state, int32_t floor, int32_t stage) {
  using enum EnduranceTowerStageStatus;
  if (state.AllStagesAvailable) return Enabled;
  const auto order = std::pair(floor, stage) <=> std::pair(state.CurrentFloorIndex, state.CurrentStageIndex);
  if (order == 0) return HasWonStage(state) ? Won : Enabled;
  return order < 0 ? Won : Locked;
}

bool IsPendingClaim(const EnduranceTowerState& state, int32_t floor, int32_t stage) {
  return HasWonStage(state) && !state.AllStagesAvailable && floor == state.CurrentFloorIndex &&
         stage >= state.CurrentStageIndex;
}

}  // namespace Quib
