#pragma once

#include "source/Features/AllianceWars/Models/BuffPool.h"

namespace Quib {

// All that one alliance has given for its buffs. It outlives the war's other models.
class AllianceBuffCache : public Engine::Object {
 public:
  using Pool = std::shared_ptr<BuffPool>;
  using Donations = std::map<std::string, int32_t>;  // by buff

  std::string RelatedAllianceId;  // whose it is now

  void CreateDefenseBuffPoolInstanceIfNotExists(const Client::TBuffMap& /*record*/) {
    Engine::NotBuilt("AllianceBuffCache::CreateDefenseBuffPoolInstanceIfNotExists");
  }
  void CreateAttackBuffPoolInstanceIfNotExists(const Client::TBuffMap& /*record*/) {
    Engine::NotBuilt("AllianceBuffCache::CreateAttackBuffPoolInstanceIfNotExists");
  }
  const std::vector<Pool>& GetDefenseBuffs() const { Engine::NotBuilt("AllianceBuffCache::GetDefenseBuffs"); }
  const std::vector<Pool>& GetAttackBuffs() const { Engine::NotBuilt("AllianceBuffCache::GetAttackBuffs"); }
  Pool GetDefenseBuffById(const std::string& /*buffId*/) const {  // none: unknown; so is the next
    Engine::NotBuilt("AllianceBuffCache::GetDefenseBuffById");
  }
  Pool GetAttackBuffById(const std::string& /*buffId*/) const {
    Engine::NotBuilt("AllianceBuffCache::GetAttackBuffById");
  }
  // News may come out of order, so a total never falls by them.
  void UpdateDefenseBuffContribution(const std::string& /*buffId*/, int32_t /*totalContribution*/) {
    Engine::NotBuilt("AllianceBuffCache::UpdateDefenseBuffContribution");
  }
  void UpdateAttackBuffContribution(const std::string& /*buffId*/, int32_t /*totalContribution*/) {
    Engine::NotBuilt("AllianceBuffCache::UpdateAttackBuffContribution");
  }
  void FetchDefenseBuffContribution(const Donations& /*donations*/) {
    Engine::NotBuilt("AllianceBuffCache::FetchDefenseBuffContribution");
  }
  void FetchAttackBuffContribution(const Donations& /*donations*/) {
    Engine::NotBuilt("AllianceBuffCache::FetchAttackBuffContribution");
  }
  void ResetAllBuffLevels() { Engine::NotBuilt("AllianceBuffCache::ResetAllBuffLevels"); }
};

}  // namespace Quib
