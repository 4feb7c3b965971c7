#pragma once

#include "engine/core/Callback.h"
#include "source/Features/AllianceWars/Models/BuffMap.h"

namespace Quib {

// A level of a buff as the screens show it.
struct NodeBuffItemData {
  int32_t BuffIndex = 0, Cost = 0;
  bool BuffUnlocked = false;
  Quib::BuffMapSkill BuffMapSkill;
  bool operator==(const NodeBuffItemData&) const = default;

  std::string GetDescription(LocalizationService& texts) const;
  std::string GetInactiveDescription(LocalizationService& texts) const;
};

// How far the next level of a buff is paid. Both are the same once there is none.
struct BuffUpgradeStatus {
  int32_t CurrentValue = 0, MaxValue = 0;
  int32_t BuffIndex = -1;  // the level that is reached

  float Share() const { return MaxValue <= 0 ? 1 : float(CurrentValue) / float(MaxValue); }
  std::string Text() const { return std::to_string(CurrentValue) + "/" + std::to_string(MaxValue); }
};

// What one alliance has given for a buff.
class BuffPool : public Engine::Object {
 public:
  using Items = std::vector<NodeBuffItemData>;
  using Definition = std::shared_ptr<const Quib::BuffMap>;

  Definition BuffMap;
  int32_t CurrentValue = 0;                                           // war coins
  int32_t CurrentBuffIndex = -1;                                      // the highest unlocked level; -1: none
  Engine::Event<const std::string&, bool> OnBuffContributionChanged;  // the buff, and whether its level is another one

  explicit BuffPool(Definition buffMap, int32_t currentValue = 0);
  void Define(Definition buffMap);  // as a newer set-up tells it; what was given stays
  void UpdateBuffPoolDonation(int32_t totalDonation);

  const Items& GetOrderedBuffItems() const { return _items; }
  const NodeBuffItemData& GetBuffByIndex(int32_t index) const;  // the nearest there is
  const NodeBuffItemData& GetCurrentBuff() const { return GetBuffByIndex(CurrentBuffIndex); }
  const NodeBuffItemData& GetNextBuff() const { return GetBuffByIndex(CurrentBuffIndex + 1); }
  bool IsAtMaximumBuff() const { return CurrentBuffIndex + 1 == int32_t(_items.size()); }
  // What levels cost; without a higher one the highest there is, without a lower one 0.
  int32_t GetLowestValueHigherThanBuff(int32_t value) const;
  int32_t GetHighestValueLowerThanBuff(int32_t value) const;
  BuffUpgradeStatus GetBuffUpgradeStatus(int32_t donation = 0) const;  // once so much more was given
  std::string LevelText() const;                                       // "2/5"

 private:
  void Count(int32_t totalDonation);

  Items _items;
};

}  // namespace Quib
