#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"

#include <algorithm>

#include "protocol/stat_boost_operations.h"
#include "source/Battle/BattleUtils.h"

namespace Quib {

StatBoostPlayerInfo::StatBoostPlayerInfo(const Client::TStatBoostGetResponse& response,
                                         std::shared_ptr<const StatBoostConfig> config)
    : IsResetCounterSet(response.NextRefundCounterReset > 0),
      NextRefundCounterReset(response.NextRefundCounterReset),
      _config(std::move(config)) {
  for (const auto& [tabId, refunds] : response.RefundCounterByTab) RefundCounterByTab[tabId] = refunds;
  const Client::SortedMap<std::string, Client::SortedMap<std::string, int16_t>>& sentLevels = response.PlayerInfo;
  for (const auto& group : _config->Groups) {
    auto& levels = _levels[group->Identifier];
    const auto bought = sentLevels.find(group->Identifier);
    if (bought != sentLevels.end()) levels.insert(bought->second.begin(), bought->second.end());
    for (const std::string& character : group->AffectedCharacters) _groupByCharacter[character] = group->Identifier;
  }
  Recompute();
}

// ---- Levels

int16_t StatBoostPlayerInfo::GetLevel(const std::string& groupId, const std::string& categoryId) const {
  const auto levels = _levels.find(groupId);
  if (levels == _levels.end()) return 0;
  const auto level = levels->second.find(categoryId);
  return level == levels->second.end() ? int16_t(0) : level->second;
}

void StatBoostPlayerInfo::UpdateBoostLevel(const std::string& groupId, const std::string& categoryId, int16_t levelTo) {
  const auto levels = _levels.find(groupId);
  if (levels == _levels.end()) return;
  levels->second[categoryId] = levelTo;
  Recompute();
}

void StatBoostPlayerInfo::ClearBoostsForTab(EStatBoostTabType tabType) {
  for (auto& [groupId, levels] : _levels) {
    for (auto& [categoryId, level] : levels) {
      if (_config->GetCategoryTab(categoryId) == tabType) level = 0;
    }
  }
  Recompute();
}

// ---- The boosts of the levels

static void Add(Battle::StatBoosts& sum, const Battle::StatBoosts& boosts) {
  for (const auto& [stat, amount] : boosts) sum[stat] += amount;
}

void StatBoostPlayerInfo::Recompute() {
  _boostsByGroup.clear();
  _globalBoostsByGroup.clear();
  _totalGlobalBoosts.clear();
  _refundableTabs.clear();
  for (const auto& [groupId, levels] : _levels) {
    for (const auto& [categoryId, number] : levels) {
      const auto tab = _config->GetStatBoostTab(_config->GetCategoryTab(categoryId));
      if (number > 0 && tab && !tab->RefundCostCurve.IsEmpty()) _refundableTabs.insert(tab->StatBoostTabType);
      const auto* level = _config->GetGroup(groupId)->GetLevel(categoryId, number);
      if (!level) continue;  // the server has removed levels that the player had bought
      Add(_boostsByGroup[groupId], level->RegionalBoost);
      Add(_globalBoostsByGroup[groupId], level->GetGlobalBoostsApplied());
    }
  }
  for (const auto& [groupId, boosts] : _globalBoostsByGroup) Add(_totalGlobalBoosts, boosts);
  // What all characters gain doesn't apply to a group whose own boosts have all been refunded.
  for (const auto& [groupId, levels] : _levels) {
    const bool isRefunded =
        !levels.empty() && std::ranges::all_of(levels, [](const auto& entry) { return !entry.second; });
    if (!isRefunded) Add(_boostsByGroup[groupId], _totalGlobalBoosts);
  }
}

Battle::StatBoosts StatBoostPlayerInfo::GetCharacterBoosts(const std::string& characterId) const {
  const auto group = _groupByCharacter.find(characterId);
  if (group == _groupByCharacter.end()) return {};
  const auto boosts = _boostsByGroup.find(group->second);
  return boosts == _boostsByGroup.end() ? Battle::StatBoosts() : boosts->second;
}
Battle::CustomFloat StatBoostPlayerInfo::GetTotalGlobalBoostByCategory(Battle::EStatBoostType stat) const {
  return Battle::BattleUtils::GetBoostAmountByType(stat, _totalGlobalBoosts);
}
Battle::StatBoosts StatBoostPlayerInfo::GetAppliedGlobalBoostsByGroup(const std::string& groupId) const {
  const auto boosts = _globalBoostsByGroup.find(groupId);
  return boosts == _globalBoostsByGroup.end() ? Battle::StatBoosts() : boosts->second;
}

}  // namespace Quib
