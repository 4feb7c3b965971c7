#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

class WarNodeStateInfo;

// A buff that a node has by itself or over the map's ways.
struct BuffBonusInfo {
  Engine::Ref<WarNodeStateInfo> BuffOwner;  // which gives it
  std::string BuffId, AllianceId;           // "": it gives none
  Battle::CustomFloat TotalPowerBonus;
  bool IsExhausted = false;
};

// All that strengthens a node's defenders.
struct WarNodeBuffSet {
  BuffBonusInfo GeneratedBuff;
  std::vector<BuffBonusInfo> ReceivedBuffs;

  Battle::CustomFloat TotalPowerBonus() const {
    Battle::CustomFloat sum = GeneratedBuff.TotalPowerBonus;
    for (const BuffBonusInfo& buff : ReceivedBuffs) sum += buff.TotalPowerBonus;
    return sum;
  }
};

}  // namespace Quib
