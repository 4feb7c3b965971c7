#include "source/Features/AllianceWars/Models/BuffPool.h"

#include <algorithm>

#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

std::string NodeBuffItemData::GetDescription(LocalizationService& texts) const {
  return texts.GetSkillDescription(BuffMapSkill.ActiveSkill);
}
std::string NodeBuffItemData::GetInactiveDescription(LocalizationService& texts) const {
  return texts.GetSkillDescription(BuffMapSkill.InactiveSkill);
}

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

BuffUpgradeStatus BuffPool::GetBuffUpgradeStatus() const {
  const int32_t next = GetLowestValueHigherThanBuff(CurrentValue), last = GetHighestValueLowerThanBuff(CurrentValue);
  return next == last ? BuffUpgradeStatus{next, next} : BuffUpgradeStatus{CurrentValue - last, next - last};
}

}  // namespace Quib
