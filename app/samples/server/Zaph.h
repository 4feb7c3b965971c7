#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/zaph_alliance_events.h"
#include "protocol/zaph_alliance_stages.h"

namespace Quib::Samples {

struct BossEvents {  // their dates count from when somebody first asked
  Client::TGetZaphAllianceEventsResponse Events = Authored<Client::TGetZaphAllianceEventsResponse>("zaph_events");
  Client::TGetZaphAllianceStagesResponse Stages = Authored<Client::TGetZaphAllianceStagesResponse>("zaph_stages");
  int64_t Opened = 0;
};

// The player has won there, with that score. False: he has had more before.
bool BeatBossStage(Visit& visit, const std::string& stageId, int64_t score,
                   const std::vector<std::string>& achievements = {});

}  // namespace Quib::Samples
