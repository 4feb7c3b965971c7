#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/tower_operations.h"

namespace Quib::Samples {

struct Towers {  // their dates are relative to `Opened`
  Client::TEvaluateEnduranceTowerResponse Offered = Authored<Client::TEvaluateEnduranceTowerResponse>("towers");
  int64_t Opened = 0;
};

// A player's progress in the endurance towers, by event. Has no entry for a tower that the player hasn't entered yet.
struct Climbs {
  std::map<std::string, Client::TEnduranceTowerState> ByEvent;
};

enum class ClimbCheat { Exhaust, Revive, Open, Close };  // the first two: all characters; the others: all stages
void CheatInTowers(ServerCall& call, ClimbCheat cheat);  // applies to all towers

}  // namespace Quib::Samples
