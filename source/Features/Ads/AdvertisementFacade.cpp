#include "source/Features/Ads/AdvertisementFacade.h"

#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

AdvertisementFacade::AdvertisementFacade() : _service(ServiceLookup()) {}

}  // namespace Quib
