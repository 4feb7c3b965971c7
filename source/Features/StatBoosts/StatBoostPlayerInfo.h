#pragma once

#include <set>
#include <unordered_map>

#include "source/Features/StatBoosts/StatBoostConfig.h"

namespace Quib {

namespace Client {
struct TStatBoostGetResponse;
}

// How far the player has come in strengthening groups of his characters, and what each one gains by it.
class StatBoostPlayerInfo : public Engine::Object {
 public:
  StatBoostPlayerInfo(const Client::TStatBoostGetResponse& answer, std::shared_ptr<const StatBoostConfig> config);

  std::map<std::string, int32_t> RefundCounterByTab;  // in this period
  bool IsResetCounterSet = false;
  int64_t NextRefundCounterReset = 0;  // the server's time, in milliseconds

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
  std::map<std::string, Battle::StatBoosts> _boostsByGroup;        // what its own characters have
  std::map<std::string, Battle::StatBoosts> _globalBoostsByGroup;  // what all characters have of it
  Battle::StatBoosts _totalGlobalBoosts;
  std::set<EStatBoostTabType> _refundableTabs;
};

}  // namespace Quib
