#include "source/Features/AllianceWars/AllianceWarsRewardsLoader.h"

#include <algorithm>

#include "source/Features/AllianceWars/Models/AllianceWarsConfigurationData.h"
#include "source/Features/Rewards/RewardInfoList.h"

namespace Quib {

static RewardsFacade::Ids HashesOf(const AllianceWarsConfigurationData& war) {
  RewardsFacade::Ids hashes;
  const auto add = [&hashes](const std::vector<Client::TRankedReward>& rewards) {
    for (const Client::TRankedReward& reward : rewards) {
      const std::string& hash = reward.RewardHashIdentifier;
      if (std::ranges::find(hashes, hash) == hashes.end()) hashes.push_back(hash);
    }
  };
  for (const auto& preview : war.WarMapPreviews) add(preview.AllianceRankPlayerRewards);
  add(war.AllianceRankReward);
  add(war.IndividualRewards);
  return hashes;
}

void AllianceWarsRewardsLoader::LoadRewardsInfo(const AllianceWarsConfigurationData& war) {
  const auto mark = _calls.Begin();
  if (!mark) return;
  _hasFailed = false;
  auto handleTables = [this, mark](const RewardsFacade::Tables& tables) {
    mark.Release();
    Apply(tables);
  };
  const auto handleFailure = [this, mark] {  // listeners must not wait for ever
    mark.Release();
    _hasFailed = true;
    OnRewardInfoLoaded.Raise();
  };
  _rewards->ListRewardHashInfo(HashesOf(war), Engine::Bind(this, std::move(handleTables)),
                               Engine::Bind(this, handleFailure));
}

// Sorts copies, because other features use the same tables.
void AllianceWarsRewardsLoader::Apply(const RewardsFacade::Tables& tables) {
  _tables.clear();
  for (const auto& [hash, table] : tables) {
    if (!table) continue;
    auto sorted = std::make_shared<RewardInfoList>(*table);
    std::ranges::stable_sort(sorted->Guaranteed, {}, [](const auto& item) { return item->Weight; });
    _tables[hash] = std::move(sorted);
  }
  _isLoaded = true;
  OnRewardInfoLoaded.Raise();
}

RewardsFacade::Table AllianceWarsRewardsLoader::GetRewardInfoFromHash(const std::string& hash) const {
  const auto table = _tables.find(hash);
  return table == _tables.end() ? nullptr : table->second;
}

}  // namespace Quib
