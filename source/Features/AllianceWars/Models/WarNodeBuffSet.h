#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "source/Battle/Common/CustomFloat.h"

namespace Quib {

class WarNodeStateInfo;

// A buff that a node gives itself or receives from another node.
struct BuffBonusInfo {
  Engine::Ref<WarNodeStateInfo> BuffOwner;  // the node that gives it
  std::string BuffId, AllianceId;           // "": there is no buff
  Battle::CustomFloat TotalPowerBonus;
  bool IsExhausted = false;
};

// All buffs of a node's defenders.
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
