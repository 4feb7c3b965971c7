#pragma once

#include <memory>
#include <string>

#include "engine/core/Error.h"

namespace Quib {

class GIRegion;
class LocalizationService;

// The regions of the game as players know them.
class RegionFacade : public Engine::Object {
 public:
  RegionFacade();
  std::shared_ptr<GIRegion> GetRegion(const std::string& /*regionId*/) const {  // null: unknown
    Engine::NotBuilt("RegionFacade::GetRegion");
  }
  std::string GetRegionUnlockConditionText(const std::shared_ptr<GIRegion>& /*region*/) const {  // "": there is none
    Engine::NotBuilt("RegionFacade::GetRegionUnlockConditionText");
  }
  std::string GetRegionNameFormatted(const std::string& /*regionName*/) const {  // as a wheel's button shows it
    Engine::NotBuilt("RegionFacade::GetRegionNameFormatted");
  }
  std::string GetLocalizedRegionName(const std::string& regionName) const;
  std::string GetLocalizedShortRegionName(const std::string& /*regionName*/, bool /*isLowerCase*/) const {
    Engine::NotBuilt("RegionFacade::GetLocalizedShortRegionName");
  }
  bool IsRegionUnlocked(const std::string& regionId) const;               // for the player
  bool IsPendingUnlockAnimation(const std::string& /*regionId*/) const {  // he has yet to see it
    Engine::NotBuilt("RegionFacade::IsPendingUnlockAnimation");
  }
  void RemovePendingUnlockAnimation(const std::string& /*regionId*/) {
    Engine::NotBuilt("RegionFacade::RemovePendingUnlockAnimation");
  }

 private:
  Engine::Ref<LocalizationService> _localizationService;
};

}  // namespace Quib
