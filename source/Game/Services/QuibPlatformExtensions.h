#pragma once

#include "client/QuibPlatformFacade.h"

namespace Quib {

// Sends a request at once, without waiting for others. The mode of the queue doesn't change.
void MakeRequestUnrestricted(Client::QuibPlatformFacade& facade, const std::shared_ptr<Client::Request>& request,
                             Client::PrioritizationQueue::RequestQueue priority);

}  // namespace Quib
