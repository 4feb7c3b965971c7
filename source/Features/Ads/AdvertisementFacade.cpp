#include "source/Features/Ads/AdvertisementFacade.h"

#include "source/Game/Services/Collaborator.h"

namespace Quib {

AdvertisementFacade::AdvertisementFacade() : _service(Collaborator()) {}

}  // namespace Quib
