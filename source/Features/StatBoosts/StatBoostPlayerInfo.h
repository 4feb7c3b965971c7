#pragma once

#include <set>
#include <unordered_map>

#include "source/Features/StatBoosts/StatBoostConfig.h"

namespace Quib {

namespace Client {
struct TStatBoostGetResponse;
}

// The boosts that the player has bought, and what each group of characters gains from them.
class StatBoostPlayerInfo : public Engine::Object {
 public:
  StatBoostPlayerInfo(const Client::TStatBoostGetResponse& response, std::shared_ptr<const StatBoostConfig> config);

  std::map<std::string, int32_t> RefundCounterByTab;  // refunds in the current period
  bool IsResetCounterSet = false;
  int64_t NextRefundCounterReset = 0;  // server time in milliseconds

  int16_t GetLevel(const std::string& groupId, const std::string& categoryId) const;  // 0: nothing yet
  void UpdateBoostLevel(const std::string& groupId, const std::string& categoryId, int16_t levelTo);
  void ClearBoostsForTab(EStatBoostTabType tabType);
  Battle::StatBoosts GetCharacterBoosts(const std::string& characterId) const;
  Battle::CustomFloat GetTotalGlobalBoostByCategory(Battle::EStatBoostType stat) const;
  Battle::StatBoosts GetAppliedGlobalBoostsByGroup(const std::string& groupId) const;
  bool CanRefundTab(EStatBoostTabType tabType) const { return _refundableTabs.contains(tabType); }
  void IncreaseRefundCounterByTab(const std::string& tabId) { ++RefundCounterByTab[tabId]; }

 private:
  void Recompute();

  std::shared_ptr<const StatBoostConfig> _config;
  std::map<std::string, std::map<std::string, int16_t>> _levels;  // by group and category
  std::unordered_map<std::string, std::string> _groupByCharacter;
  std::map<std::string, Battle::StatBoosts> _boostsByGroup;        // all that the group's own characters gain
  std::map<std::string, Battle::StatBoosts> _globalBoostsByGroup;  // for all characters, from that group's boosts
  Battle::StatBoosts _totalGlobalBoosts;
  std::set<EStatBoostTabType> _refundableTabs;
};

}  // namespace Quib
