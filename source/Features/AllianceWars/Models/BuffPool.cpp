#include "source/Features/AllianceWars/Models/BuffPool.h"

#include <algorithm>

#include "source/Game/BattleData/BattleTexts.h"

namespace Quib {

std::string NodeBuffItemData::GetDescription() const { return GetSkillDescription(BuffMapSkill.ActiveSkill); }
std::string NodeBuffItemData::GetInactiveDescription() const { return GetSkillDescription(BuffMapSkill.InactiveSkill); }

BuffPool::BuffPool(Definition buffMap, int32_t currentValue) : CurrentValue(currentValue) {
  Define(std::move(buffMap));
}

void BuffPool::Define(Definition buffMap) {
  BuffMap = std::move(buffMap);
  _items.clear();
  for (const Buff& level : BuffMap->OrderedBuffs) {
    _items.push_back({.BuffIndex = int32_t(_items.size()), .Cost = level.Cost, .BuffMapSkill = level.BuffMapSkill});
  }
  Count(CurrentValue);
}

void BuffPool::Count(int32_t totalDonation) {
  CurrentValue = totalDonation;
  CurrentBuffIndex = BuffMap->GetBuffIndexByValue(totalDonation);
  for (NodeBuffItemData& item : _items) item.BuffUnlocked = item.BuffIndex <= CurrentBuffIndex;
}

void BuffPool::UpdateBuffPoolDonation(int32_t totalDonation) {
  const int32_t before = CurrentBuffIndex;
  Count(totalDonation);
  OnBuffContributionChanged.Raise(BuffMap->Identifier, CurrentBuffIndex != before);
}

const NodeBuffItemData& BuffPool::GetBuffByIndex(int32_t index) const {
  static const NodeBuffItemData none;
  return _items.empty() ? none : _items[size_t(std::clamp(index, 0, int32_t(_items.size()) - 1))];
}

int32_t BuffPool::GetLowestValueHigherThanBuff(int32_t value) const {
  return GetBuffByIndex(BuffMap->GetBuffIndexByValue(value) + 1).Cost;
}
int32_t BuffPool::GetHighestValueLowerThanBuff(int32_t value) const {
  const int32_t index = BuffMap->GetBuffIndexByValue(value);
  return index < 0 ? 0 : std::max(0, GetBuffByIndex(index).Cost);
}

// At the last level the bar is full. It shows the level's whole cost or, after a further donation, only that of the
// last step.
BuffUpgradeStatus BuffPool::GetBuffUpgradeStatus(int32_t donation) const {
  const int32_t total = CurrentValue + donation, index = BuffMap->GetBuffIndexByValue(total);
  const int32_t next = GetLowestValueHigherThanBuff(total), last = GetHighestValueLowerThanBuff(total);
  if (next != last) return {total - last, next - last, index};
  const int32_t step = donation > 0 && index > 0 ? next - GetBuffByIndex(index - 1).Cost : next;
  return {step, step, index};
}

std::string BuffPool::LevelText() const {
  return std::to_string(CurrentBuffIndex + 1) + "/" + std::to_string(_items.size());
}

}  // namespace Quib
