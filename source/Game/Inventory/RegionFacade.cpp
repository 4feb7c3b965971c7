#include "source/Game/Inventory/RegionFacade.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Localization/LocalizationService.h"

namespace Quib {

RegionFacade::RegionFacade()
    : _localizationService(Glidan::ServiceFactory::Instance().Resolve<LocalizationService>()) {}

std::string RegionFacade::GetLocalizedRegionName(const std::string& regionName) const {
  return regionName.empty() ? "" : _localizationService->Localize(regionName + "_name");
}

bool RegionFacade::IsRegionUnlocked(const std::string&) const { Engine::NotBuilt("RegionFacade::IsRegionUnlocked"); }

}  // namespace Quib
