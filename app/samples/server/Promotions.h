#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class ServerCall;

void SetPromotion(ServerCall& call, const std::string& characterId, int32_t level);  // allows the player to activate it

}  // namespace Quib::Samples
