#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"

#include <algorithm>

namespace Quib {

void AllianceBuffCache::AssignTo(const std::string& war, const std::string& allianceId) {
  const bool isOtherWar = std::exchange(_war, war) != war;
  if (std::exchange(_allianceId, allianceId) != allianceId || isOtherWar) ResetAllBuffLevels();
  if (!isOtherWar) return;
  _defenseBuffs.clear();
  _attackBuffs.clear();
}

void AllianceBuffCache::ResetAllBuffLevels() {
  for (const Pools& pools : {_defenseBuffs, _attackBuffs}) {
    for (const Pool& pool : pools) pool->UpdateBuffPoolDonation(0);
  }
}

AllianceBuffCache::Pool AllianceBuffCache::Find(const Pools& pools, const std::string& buffId) {
  const auto found = std::ranges::find_if(pools, [&](const Pool& pool) { return pool->BuffMap->Identifier == buffId; });
  return found == pools.end() ? nullptr : *found;
}

void AllianceBuffCache::Define(Pools& pools, BuffPool::Definition buff) {
  if (const Pool pool = Find(pools, buff->Identifier)) {
    pool->Define(std::move(buff));
  } else {
    pools.push_back(std::make_shared<BuffPool>(std::move(buff)));
  }
}

void AllianceBuffCache::Raise(const Pools& pools, const std::string& buffId, int32_t total) {
  const Pool pool = Find(pools, buffId);
  if (pool && pool->CurrentValue < total) pool->UpdateBuffPoolDonation(total);
}
void AllianceBuffCache::Raise(const Pools& pools, const Donations& donations) {
  for (const auto& [buffId, total] : donations) Raise(pools, buffId, total);
}

}  // namespace Quib
