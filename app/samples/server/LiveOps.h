#pragma once

#include "app/samples/server/Endpoint.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// Updates the player's state in the events, and the times of the last periodic rewards.
void UpdateLiveOps(ServerCall& call, Client::TListPlayerModelsResponse& items);

// To be called before the player spends an item of a periodic reward. Of the time during which the player's stock was
// full, at most one period counts.
void HoldReward(ServerCall& call, const std::string& itemId);

// Returns whether the event of that campaign is running. Its time counts from the first request.
bool IsCampaignOn(ServerCall& call, const std::string& campaignId);

}  // namespace Quib::Samples
