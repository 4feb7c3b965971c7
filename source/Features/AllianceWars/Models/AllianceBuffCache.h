#pragma once

#include "client/SortedMap.h"
#include "source/Features/AllianceWars/Models/BuffPool.h"

namespace Quib {

// One alliance's donations for its buffs. This object outlives the war's other models, and so do its listeners.
class AllianceBuffCache : public Engine::Object {
 public:
  using Pool = std::shared_ptr<BuffPool>;
  using Pools = std::vector<Pool>;
  using Donations = Client::SortedMap<std::string, int32_t>;  // by buff id

  const std::string& RelatedAllianceId() const { return _allianceId; }  // the alliance whose buffs these are now
  // Resets all donations if the war or the alliance has changed.
  void AssignTo(const std::string& war, const std::string& allianceId);
  void ResetAllBuffLevels();

  // If the buff exists already, its definition is replaced.
  void CreateDefenseBuffPoolInstanceIfNotExists(BuffPool::Definition buff) { Define(_defenseBuffs, std::move(buff)); }
  void CreateAttackBuffPoolInstanceIfNotExists(BuffPool::Definition buff) { Define(_attackBuffs, std::move(buff)); }
  const Pools& GetDefenseBuffs() const { return _defenseBuffs; }
  const Pools& GetAttackBuffs() const { return _attackBuffs; }
  Pool GetDefenseBuffById(const std::string& buffId) const { return Find(_defenseBuffs, buffId); }  // null if unknown
  Pool GetAttackBuffById(const std::string& buffId) const { return Find(_attackBuffs, buffId); }

  // Updates may arrive out of order, so this never lowers a total.
  void UpdateDefenseBuffContribution(const std::string& buffId, int32_t totalContribution) {
    Raise(_defenseBuffs, buffId, totalContribution);
  }
  void UpdateAttackBuffContribution(const std::string& buffId, int32_t totalContribution) {
    Raise(_attackBuffs, buffId, totalContribution);
  }
  void FetchDefenseBuffContribution(const Donations& donations) { Raise(_defenseBuffs, donations); }
  void FetchAttackBuffContribution(const Donations& donations) { Raise(_attackBuffs, donations); }

 private:
  static Pool Find(const Pools& pools, const std::string& buffId);
  static void Define(Pools& pools, BuffPool::Definition buff);
  static void Raise(const Pools& pools, const std::string& buffId, int32_t total);
  static void Raise(const Pools& pools, const Donations& donations);

  std::string _war, _allianceId;
  Pools _defenseBuffs, _attackBuffs;
};

}  // namespace Quib
