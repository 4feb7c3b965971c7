#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Type.h"

namespace Quib {

class GIItemDropEntity;

// How far a raid has come.
ENUM(EPlayerRaidState, AttackedLose = 0, AttackedWin = 1, Ended = 2, PreBattle = 3, Started = 4);

struct TownRaidStatusMessage {
  EPlayerRaidState Status = EPlayerRaidState::AttackedLose;
  bool Success = false;
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  int32_t TrophiesEarned = 0;
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // by the server's clock
};

}  // namespace Quib
