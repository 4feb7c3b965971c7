#pragma once

#include <string>

namespace Quib {

class GIModel;

// The name of a prize in the player's language; pieces have that of their character.
std::string PrizeNameOf(const GIModel& item);

}  // namespace Quib
