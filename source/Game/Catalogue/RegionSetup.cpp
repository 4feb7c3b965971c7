#include "source/Game/Catalogue/RegionSetup.h"

#include <algorithm>

#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/IAssetLoader.h"
#include "source/Common/Logging/DebugLogHelper.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(RegionAsset, Engine::DataAsset, RegionName, RegionId);
DESCRIBE(VadovRegionAsset, Engine::DataAsset, BackgroundSceneName, RelatedRegions);
DESCRIBE(BankRegionAsset, Engine::DataAsset, _regionId, _bankOrder);
DESCRIBE(RegionSetup, Engine::DataAsset, _regions, _vadovRegions, _bankRegions);

void RegionSetup::Preload() {
  _handle = AssetBundleLoadFacade::AssetLoader().LoadAsset(
      Path, [](const AssetHandleRef& handle) { _instance = handle->Asset().As<RegionSetup>(); });
}

std::string RegionSetup::GetRegionName(const std::string& regionId) const {
  auto region = std::ranges::find_if(_regions, [&](const auto& known) { return known->RegionId == regionId; });
  if (region != _regions.end()) return (*region)->RegionName;
  return _regions.empty() ? "" : _regions.front()->RegionName;
}

std::string RegionSetup::GetVadovSceneName(const std::string& regionId) const {
  for (const auto& place : _vadovRegions) {
    bool isThere = std::ranges::any_of(place->RelatedRegions,
                                       [&](const auto& region) { return region && region->RegionId == regionId; });
    if (isThere) return place->BackgroundSceneName;
  }
  const std::string first = _regions.empty() ? "" : _regions.front()->RegionName;
  QuibDebug::LogError(DebugLogHelper::FormatWithCallerInfo(
      "Region " + regionId + " not found in vadov region, defaulting to region '" + first));
  return first;
}

int32_t RegionSetup::GetBanksOrderForRegion(const std::string& regionId) const {
  auto bank = std::ranges::find_if(_bankRegions, [&](const auto& known) { return known->RegionId() == regionId; });
  return bank == _bankRegions.end() ? 0 : (*bank)->BankOrder();
}

}  // namespace Quib
