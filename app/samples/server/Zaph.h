#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_alliance_stages.h"

namespace Quib::Samples {

struct BossEvents {  // their dates are relative to `Opened`
  Client::TGetZaphAllianceEventsResponse Events = Authored<Client::TGetZaphAllianceEventsResponse>("zaph_events");
  Client::TGetZaphAllianceStagesResponse Stages = Authored<Client::TGetZaphAllianceStagesResponse>("zaph_stages");
  int64_t Opened = 0;
};

// Records a victory of the player on that stage. Returns true if it is the player's new highest score there.
bool BeatBossStage(ServerCall& call, const std::string& stageId, int64_t score,
                   const std::vector<std::string>& achievements = {});

}  // namespace Quib::Samples
