#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/tower_operations.h"

namespace Quib::Samples {

struct Towers {  // their dates count from when somebody first asked
  Client::TEvaluateEnduranceTowerResponse Told = Authored<Client::TEvaluateEnduranceTowerResponse>("towers");
  int64_t Opened = 0;
};

// How a player stands in the endurance towers, by event. Whoever is missing has yet to enter.
struct Climbs {
  std::map<std::string, Client::TEnduranceTowerState> ByEvent;
};

enum class ClimbCheat { Exhaust, Revive, Open, Close };  // his characters; all stages
void CheatInTowers(Visit& visit, ClimbCheat cheat);      // in each that is open

}  // namespace Quib::Samples
