#include "source/Game/Inventory/RegionNameBinding.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Inventory/RegionFacade.h"

namespace Quib {

DESCRIBE(RegionNameBinding, TextBinding);

void RegionNameBinding::SetValue(const Engine::Any& value) {
  if (value.IsNone()) return TextBinding::SetValue(value);
  const auto regions = Glidan::ServiceFactory::Instance().Resolve<RegionFacade>();
  TextBinding::SetValue(regions->GetLocalizedRegionName(value.Get<GIRegion>().Name()));
}

}  // namespace Quib
