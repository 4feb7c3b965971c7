#include "source/Game/Services/QuibPlatformExtensions.h"

namespace Quib {

void MakeRequestUnrestricted(Client::QuibPlatformFacade& facade, const std::shared_ptr<Client::Request>& request,
                             Client::PrioritizationQueue::RequestQueue priority) {
  Client::ERequestQueueMode mode = facade.RequestQueueMode();
  facade.SetRequestQueueMode(Client::ERequestQueueMode::Unrestricted);
  facade.MakeRequest(request, priority);
  facade.SetRequestQueueMode(mode);
}

}  // namespace Quib
