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

  std::string GetDescription() const;
  std::string GetInactiveDescription() const;
};

// The progress towards the next level. At the last level both values are the same.
struct BuffUpgradeStatus {
  int32_t CurrentValue = 0, MaxValue = 0;
  int32_t BuffIndex = -1;  // the reached level

  float Share() const { return MaxValue <= 0 ? 1 : float(CurrentValue) / float(MaxValue); }
  std::string Text() const { return std::to_string(CurrentValue) + "/" + std::to_string(MaxValue); }
};

// One alliance's donations for a buff.
class BuffPool : public Engine::Object {
 public:
  using Items = std::vector<NodeBuffItemData>;
  using Definition = std::shared_ptr<const Quib::BuffMap>;

  Definition BuffMap;
  int32_t CurrentValue = 0;                                           // donated war coins
  int32_t CurrentBuffIndex = -1;                                      // the highest unlocked level; -1: none
  Engine::Event<const std::string&, bool> OnBuffContributionChanged;  // the buff's id; whether its level has changed

  explicit BuffPool(Definition buffMap, int32_t currentValue = 0);
  void Define(Definition buffMap);  // replaces the configuration; donations stay
  void UpdateBuffPoolDonation(int32_t totalDonation);

  const Items& GetOrderedBuffItems() const { return _items; }
  const NodeBuffItemData& GetBuffByIndex(int32_t index) const;  // an index out of range gives the nearest level
  const NodeBuffItemData& GetCurrentBuff() const { return GetBuffByIndex(CurrentBuffIndex); }
  const NodeBuffItemData& GetNextBuff() const { return GetBuffByIndex(CurrentBuffIndex + 1); }
  bool IsAtMaximumBuff() const { return CurrentBuffIndex + 1 == int32_t(_items.size()); }
  // The costs of the next level and of the reached one. At the last level both are its cost; without a level the
  // reached cost is 0.
  int32_t GetLowestValueHigherThanBuff(int32_t value) const;
  int32_t GetHighestValueLowerThanBuff(int32_t value) const;
  BuffUpgradeStatus GetBuffUpgradeStatus(int32_t donation = 0) const;  // after a further donation
  std::string LevelText() const;                                       // "2/5"

 private:
  void Count(int32_t totalDonation);

  Items _items;
};

}  // namespace Quib
