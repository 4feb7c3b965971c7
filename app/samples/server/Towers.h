#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/tower_operations.h"

namespace Quib::Samples {

struct Towers {  // their dates count from the first request
  Client::TEvaluateEnduranceTowerResponse Told = Authored<Client::TEvaluateEnduranceTowerResponse>("towers");
  int64_t Opened = 0;
};

// A player's progress in the endurance towers, by event. Before the player has entered a tower there is none.
struct Climbs {
  std::map<std::string, Client::TEnduranceTowerState> ByEvent;
};

enum class ClimbCheat { Exhaust, Revive, Open, Close };  // of the player's characters; of all stages
void CheatInTowers(Visit& visit, ClimbCheat cheat);      // in each tower that is open

}  // namespace Quib::Samples
