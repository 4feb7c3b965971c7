#pragma once

#include "engine/core/Callback.h"
#include "source/Features/AllianceWars/Models/BuffMap.h"

namespace Quib {

// A level of a buff as the screens show it.
struct NodeBuffItemData {
  int32_t BuffIndex = 0, Cost = 0;
  bool BuffUnlocked = false;
  Quib::BuffMapSkill BuffMapSkill;

  std::string GetDescription(const LocalizationService& /*texts*/) const {
    Engine::NotBuilt("NodeBuffItemData::GetDescription");
  }
  std::string GetInactiveDescription(const LocalizationService& /*texts*/) const {
    Engine::NotBuilt("NodeBuffItemData::GetInactiveDescription");
  }
};

// How far the next level of a buff is paid. Both are the same once there is none.
struct BuffUpgradeStatus {
  int32_t CurrentValue = 0, MaxValue = 0;
};

// What one alliance has given for a buff.
class BuffPool : public Engine::Object {
 public:
  using Items = std::vector<NodeBuffItemData>;

  const std::shared_ptr<Quib::BuffMap> BuffMap;
  int32_t CurrentValue = 0;                                           // war coins
  int32_t CurrentBuffIndex = 0;                                       // the highest unlocked level; -1: none
  Engine::Event<const std::string&, bool> OnBuffContributionChanged;  // the buff, and whether its level is another one

  BuffPool(std::shared_ptr<Quib::BuffMap> /*buffMap*/, int32_t /*currentValue*/) { Engine::NotBuilt("BuffPool"); }
  void UpdateBuffPoolDonation(int32_t /*totalDonation*/) { Engine::NotBuilt("BuffPool::UpdateBuffPoolDonation"); }
  bool IsAtMaximumBuff() const { Engine::NotBuilt("BuffPool::IsAtMaximumBuff"); }
  const Items& GetOrderedBuffItems() const { Engine::NotBuilt("BuffPool::GetOrderedBuffItems"); }
  BuffUpgradeStatus GetBuffUpgradeStatus() const { Engine::NotBuilt("BuffPool::GetBuffUpgradeStatus"); }
  int32_t GetLowestValueHigherThanBuff(int32_t /*value*/) const {
    Engine::NotBuilt("BuffPool::GetLowestValueHigherThanBuff");
  }
  int32_t GetHighestValueLowerThanBuff(int32_t /*value*/) const {
    Engine::NotBuilt("BuffPool::GetHighestValueLowerThanBuff");
  }
  const NodeBuffItemData& GetBuffByIndex(int32_t /*index*/) const {  // the nearest there is
    Engine::NotBuilt("BuffPool::GetBuffByIndex");
  }
  const NodeBuffItemData& GetCurrentBuff() const { return GetBuffByIndex(CurrentBuffIndex); }
  const NodeBuffItemData& GetNextBuff() const { return GetBuffByIndex(CurrentBuffIndex + 1); }
};

}  // namespace Quib
