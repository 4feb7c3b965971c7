#include "source/Game/Inventory/RegionFacade.h"

#include "engine/core/Text.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<RegionFacade> _entry(7);

RegionFacade::RegionFacade(Engine::Ref<GameItemFacade> gameItemFacade,
                           Engine::Ref<LocalizationService> localizationService,
                           Engine::Ref<InventoryFacade> inventoryFacade)
    : _gameItemFacade(std::move(gameItemFacade)),
      _localizationService(std::move(localizationService)),
      _regionUnlocker(*inventoryFacade) {}

std::shared_ptr<GIRegion> RegionFacade::GetRegion(const std::string& regionId) const {
  return _gameItemFacade->GetGameItemById<GIRegion>(regionId);
}

std::string RegionFacade::GetRegionUnlockConditionText(const std::shared_ptr<GIRegion>& region) const {
  if (!region) return "";
  return StringUtils::TryFormat(_localizationService->Localize("ui_text_region_unlock_restriction"),
                                GetRegionNameFormatted(Engine::ToLower(region->Name())));
}

std::string RegionFacade::GetRegionNameFormatted(const std::string& regionName) const {
  const bool isPremium = Engine::CompareText(regionName, "premium", true) == 0;
  return _localizationService->Localize(isPremium ? "collection_sidebutton_vx_studio"
                                                  : "gacha_sidebutton_gacha_" + regionName);
}

std::string RegionFacade::GetLocalizedRegionName(const std::string& regionName) const {
  return regionName.empty() ? "" : _localizationService->Localize(regionName + "_name");
}

std::string RegionFacade::GetLocalizedShortRegionName(const std::string& regionName, bool isLowerCase) const {
  if (regionName.empty()) return "";
  return _localizationService->Localize("region_short_name_" +
                                        (isLowerCase ? Engine::ToLower(regionName) : regionName));
}

}  // namespace Quib
