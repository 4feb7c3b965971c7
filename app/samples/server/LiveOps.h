#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// Updates the player's state in the events, and the times of the last periodic rewards.
void UpdateLiveOps(Visit& visit, Client::TListPlayerModelsResponse& items);

// To be called before the player spends an item of a periodic reward. While the player's stock was full, no waiting
// time has counted.
void HoldReward(Visit& visit, const std::string& itemId);

// Returns whether the event of that campaign is running. Its time counts from the first request.
bool IsCampaignOn(Visit& visit, const std::string& campaignId);

}  // namespace Quib::Samples
