#pragma once

#include <map>

#include "source/Features/StatBoosts/StatBoostConfig.h"

namespace Quib {

// How far the player has come in strengthening groups of his characters, and what each one gains by it.
class StatBoostPlayerInfo : public Engine::Object {
 public:
  std::map<std::string, int32_t> RefundCounterByTab;  // in this period
  bool IsResetCounterSet = false;
  int64_t NextRefundCounterReset = 0;  // the server's time, in milliseconds

  int16_t GetLevel(const std::string& /*groupId*/, const std::string& /*categoryId*/) const {
    Engine::NotBuilt("StatBoostPlayerInfo::GetLevel");
  }
  void UpdateBoostLevel(const std::string& /*groupId*/, const std::string& /*categoryId*/, int16_t /*levelTo*/) {
    Engine::NotBuilt("StatBoostPlayerInfo::UpdateBoostLevel");
  }
  void ClearBoostsForTab(EStatBoostTabType /*tabType*/) { Engine::NotBuilt("StatBoostPlayerInfo::ClearBoostsForTab"); }
  Battle::StatBoosts GetCharacterBoosts(const std::string& /*characterId*/) const {
    Engine::NotBuilt("StatBoostPlayerInfo::GetCharacterBoosts");
  }
  Battle::CustomFloat GetTotalGlobalBoostByCategory(Battle::EStatBoostType /*stat*/) const {
    Engine::NotBuilt("StatBoostPlayerInfo::GetTotalGlobalBoostByCategory");
  }
  Battle::StatBoosts GetAppliedGlobalBoostsByGroup(const std::string& /*groupId*/) const {
    Engine::NotBuilt("StatBoostPlayerInfo::GetAppliedGlobalBoostsByGroup");
  }
  bool CanRefundTab(EStatBoostTabType /*tabType*/) const { Engine::NotBuilt("StatBoostPlayerInfo::CanRefundTab"); }
  void IncreaseRefundCounterByTab(const std::string& /*tabId*/) {
    Engine::NotBuilt("StatBoostPlayerInfo::IncreaseRefundCounterByTab");
  }

 protected:
  StatBoostPlayerInfo() = default;
};

}  // namespace Quib
