#pragma once

#include "app/samples/server/Answer.h"

namespace Quib::Client {
struct TListPlayerModelsResponse;
}

namespace Quib::Samples {

// Updates the player's state in the events, and when the player last had each reward that comes once a while.
void UpdateLiveOps(Visit& visit, Client::TListPlayerModelsResponse& items);

// To be called before the player spends an item that comes once a while: as long as he had enough, no time has counted.
void HoldReward(Visit& visit, const std::string& itemId);

// Whether the event of that campaign runs. Its time counts from the first request.
bool IsCampaignOn(Visit& visit, const std::string& campaignId);

}  // namespace Quib::Samples
