#include "source/Features/ResourceSearch/ResourceSearchLocation.h"

#include <algorithm>

#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Rewards/RewardsFacade.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

std::multimap<int32_t, ResourceSearchLocation::Maker>& ResourceSearchLocation::Makers() {
  static std::multimap<int32_t, Maker> makers;
  return makers;
}

std::vector<Engine::Owned<ResourceSearchLocation>> ResourceSearchLocation::MakeAll() {
  std::vector<Engine::Owned<ResourceSearchLocation>> locations;
  for (const auto& [place, make] : Makers()) locations.push_back(make());
  return locations;
}

void ResourceSearchLocation::ReportPlaces(const Item& item, std::vector<Place> places, Callback callback, Kind kind) {
  RewardsFacade::Ids hashes;
  for (const Place& place : places) hashes.insert(hashes.end(), place.RewardIds.begin(), place.RewardIds.end());
  const auto rewards = The<RewardsFacade>();
  if (!rewards || hashes.empty()) return callback({});
  auto handleTables = [item, places = std::move(places), callback](const RewardsFacade::Tables& tables) {
    Sources sources;
    for (const Place& place : places) {
      const bool hasItem = std::ranges::any_of(place.RewardIds, [&](const std::string& hash) {
        const auto table = tables.find(hash);
        return table != tables.end() && table->second && table->second->IsItemInReward(item->Id());
      });
      if (hasItem) sources.push_back(place.Source);
    }
    callback(sources);
  };
  const auto request =
      kind == Kind::Rewards ? &RewardsFacade::ListRewardHashInfo : &RewardsFacade::ListGachaRewardHashInfo;
  ((*rewards).*request)(hashes, std::move(handleTables), [callback] { callback({}); });
}

}  // namespace Quib
