#pragma once

#include "app/samples/server/World.h"

namespace Quib::Samples {

using UploadedLogs = std::vector<Engine::Bytes>;  // logs of battles whose results the server has refused

// Lets another player steal a crate from the player's bank. The player can win it back until the thief opens it.
void StealCrate(ServerPlayer& player, int64_t time);

}  // namespace Quib::Samples
