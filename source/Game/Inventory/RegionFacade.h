#pragma once

#include <memory>

#include "source/Game/Inventory/RegionUnlocker.h"

namespace Quib {

class GameItemFacade;
class GIRegion;
class LocalizationService;

// The regions of the game as players know them.
class RegionFacade : public Engine::Object {
 public:
  RegionFacade(Engine::Ref<GameItemFacade> gameItemFacade, Engine::Ref<LocalizationService> localizationService,
               Engine::Ref<InventoryFacade> inventoryFacade);

  std::shared_ptr<GIRegion> GetRegion(const std::string& regionId) const;                   // null if unknown
  std::string GetRegionUnlockConditionText(const std::shared_ptr<GIRegion>& region) const;  // "" if there is none
  std::string GetRegionFormattedLevel(const std::string& regionId) const {
    return GetRegionUnlockConditionText(GetRegion(regionId));
  }
  std::string GetRegionNameFormatted(const std::string& regionName) const;  // as a wheel's button shows it
  std::string GetLocalizedRegionName(const std::string& regionName) const;
  std::string GetLocalizedShortRegionName(const std::string& regionName, bool isLowerCase) const;

  // ---- The player's regions

  bool IsRegionUnlocked(const std::string& regionId) const { return _regionUnlocker.IsRegionUnlocked(regionId); }
  bool IsPendingUnlockAnimation(const std::string& regionId) const {  // the player hasn't seen it yet
    return _regionUnlocker.IsPendingUnlockAnimation(regionId);
  }
  void RemovePendingUnlockAnimation(const std::string& regionId) {
    _regionUnlocker.RemovePendingUnlockAnimation(regionId);
  }

 private:
  Engine::Ref<GameItemFacade> _gameItemFacade;
  Engine::Ref<LocalizationService> _localizationService;
  RegionUnlocker _regionUnlocker;
};

}  // namespace Quib
