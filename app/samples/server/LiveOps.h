#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// Updates the player's state in the events, and adds the periodic rewards that are missing.
void UpdateLiveOps(ServerCall& call, Client::TListPlayerModelsResponse& items);

// To be called before the player spends an item of a periodic reward. If the player's stock was full, at most one
// period of the time until now counts towards the next reward.
void LimitRewardTime(ServerCall& call, const std::string& itemId);

// Returns whether the event of that campaign is running. Its time counts from the first request.
bool IsCampaignOn(ServerCall& call, const std::string& campaignId);

}  // namespace Quib::Samples
