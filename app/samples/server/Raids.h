#pragma once

#include "app/samples/server/World.h"

namespace Quib::Samples {

using UploadedLogs = std::vector<Engine::Bytes>;  // logs of battles whose results the server has refused

// Lets another player steal a crate from the player's bank. The thief owns the crate until a successful revenge.
void StealCrate(ServerPlayer& player, int64_t time);

}  // namespace Quib::Samples
