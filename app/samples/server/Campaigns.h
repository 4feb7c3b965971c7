#pragma once

#include <map>

#include "app/samples/server/Answer.h"
#include "protocol/game_models.h"

namespace Quib::Samples {

struct Campaigns {  // all that there are
  Client::TListFixedCampaignModelsResponse Models = Authored<Client::TListFixedCampaignModelsResponse>("campaigns");
};
struct CampaignProgress {  // of a player, by stage
  struct Stage {
    int32_t Stars = 0, Wins = 0, Refreshes = 0;
  };
  std::map<std::string, Stage> Stages;
  int64_t Day = 0;  // to which the wins and refreshes belong; 0: unknown
};

}  // namespace Quib::Samples
