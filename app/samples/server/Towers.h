#pragma once

#include "protocol/tower_state.h"

namespace Quib::Samples {

// How a player stands in the endurance towers, by event. Whoever is missing has yet to enter.
struct Climbs {
  std::map<std::string, Client::TEnduranceTowerState> ByEvent;
};

}  // namespace Quib::Samples
