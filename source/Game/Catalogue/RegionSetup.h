#pragma once

#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"

namespace Quib {

struct IAssetHandle;

struct RegionAsset : Engine::DataAsset {
  std::string RegionName, RegionId;
  DESCRIBED(RegionAsset)
};
struct VadovRegionAsset : Engine::DataAsset {  // where battles in these regions take place
  std::string BackgroundSceneName;
  std::vector<Engine::Ref<RegionAsset>> RelatedRegions;
  DESCRIBED(VadovRegionAsset)
};
class BankRegionAsset : public Engine::DataAsset {
 public:
  const std::string& RegionId() const { return _regionId; }
  int32_t BankOrder() const { return _bankOrder; }

 private:
  std::string _regionId;
  int32_t _bankOrder = 0;
  DESCRIBED(BankRegionAsset)
};

// The looks of the game's regions. An unknown region gets the name of the first one.
class RegionSetup : public Engine::DataAsset {
 public:
  static constexpr const char* Path = "Assets/data/RegionSetup.asset";
  static Engine::Ref<RegionSetup> Instance() { return _instance; }  // null until the bundle is loaded
  static void Preload();

  std::string GetRegionName(const std::string& regionId) const;
  std::string GetVadovSceneName(const std::string& regionId) const;  // unknown: the first region's name, not a scene's
  int32_t GetBanksOrderForRegion(const std::string& regionId) const;
  const std::vector<Engine::Ref<RegionAsset>>& GetRegions() const { return _regions; }

 private:
  static inline Engine::Ref<RegionSetup> _instance;
  static inline std::shared_ptr<IAssetHandle> _handle;  // keeps it loaded

  std::vector<Engine::Ref<RegionAsset>> _regions;
  std::vector<Engine::Ref<VadovRegionAsset>> _vadovRegions;
  std::vector<Engine::Ref<BankRegionAsset>> _bankRegions;
  DESCRIBED(RegionSetup)
};

}  // namespace Quib
