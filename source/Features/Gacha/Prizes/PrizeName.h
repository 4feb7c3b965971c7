#pragma once

#include <string>

namespace Quib {

class GIModel;

// What a player calls a prize: pieces are called like their character.
std::string PrizeNameOf(const GIModel& item);

}  // namespace Quib
