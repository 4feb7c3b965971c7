#pragma once

#include <memory>

#include "engine/core/Type.h"

namespace Quib {

class EnduranceTowerFloorInfo;
class EnduranceTowerStageInfo;
class EnduranceTowerState;

ENUM(EnduranceTowerStageStatus, Won = 0, Enabled = 1, Locked = 2);

// What the card of a stage shows.
struct EnduranceTowerStageContext {
  std::shared_ptr<Quib::EnduranceTowerStageInfo> EnduranceTowerStageInfo;
  EnduranceTowerStageStatus Status = EnduranceTowerStageStatus::Locked;
  bool StagePendingClaim = false;  // the stash behind this stage, or one below it on its floor, is still to be claimed
};

// ---- The player's progress. Floors and stages count from the entrance upwards

int32_t WonStages(const EnduranceTowerState& state, const EnduranceTowerFloorInfo& floor);
EnduranceTowerStageStatus StatusOf(const EnduranceTowerState& state, int32_t floor, int32_t stage);
bool IsPendingClaim(const EnduranceTowerState& state, int32_t floor, int32_t stage);

}  // namespace Quib
