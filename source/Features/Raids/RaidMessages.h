#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace Quib {

class GIItemDropEntity;
enum class EPlayerRaidState : int32_t;
struct TownRaidStatusMessage {
  EPlayerRaidState Status = {};
  bool Success = false;
  std::vector<std::shared_ptr<GIItemDropEntity>> ItemDrops;
  int32_t TrophiesEarned = 0;
  bool AtRewardLimit = false;
  int64_t NextRewardReset = 0;  // by the server's clock
};

}  // namespace Quib
