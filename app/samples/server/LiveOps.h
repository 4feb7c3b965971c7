#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// How he stands in the events, and when he last had each reward that comes once a while.
void UpdateLiveOps(Visit& visit, Client::TListPlayerModelsResponse& items);

// Whether the event of that campaign runs. It does for a while from when somebody first asked.
bool IsCampaignOn(Visit& visit, const std::string& campaignId);

}  // namespace Quib::Samples
