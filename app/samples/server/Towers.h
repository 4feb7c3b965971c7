#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/tower_state.h"

namespace Quib::Samples {

// How a player stands in the endurance towers, by event. Whoever is missing has yet to enter.
struct Climbs {
  std::map<std::string, Client::TEnduranceTowerState> ByEvent;
};

enum class ClimbCheat { Exhaust, Revive, Open, Close };  // his characters; all stages
void CheatInTowers(Visit& visit, ClimbCheat cheat);      // in each that is open

}  // namespace Quib::Samples
