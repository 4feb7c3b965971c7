#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// How he stands in the events, and when he last had each reward that comes once a while.
void UpdateLiveOps(Visit& visit, Client::TListPlayerModelsResponse& items);

}  // namespace Quib::Samples
