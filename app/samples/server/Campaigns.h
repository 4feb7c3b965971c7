#pragma once

#include <map>

#include "app/samples/server/Endpoint.h"
#include "protocol/game_models.h"

namespace Quib::Samples {

struct Campaigns {  // all of the game
  Client::TListFixedCampaignModelsResponse Models = Authored<Client::TListFixedCampaignModelsResponse>("campaigns");
};
struct CampaignProgress {  // per player and stage
  struct Stage {
    int32_t Stars = 0, Wins = 0, Refreshes = 0;
  };
  std::map<std::string, Stage> Stages;
  int64_t Day = 0;  // the day to which the wins and refreshes belong; 0: unknown
};

}  // namespace Quib::Samples
