#pragma once

#include "app/samples/server/World.h"

namespace Quib::Samples {

using UploadedLogs = std::vector<Engine::Bytes>;  // logs of battles whose results the server has refused

// Another player fights for one of the player's crates in its bank, and wins. The crate is that player's until a
// revenge.
void StealCrate(ServerPlayer& player, int64_t time);

}  // namespace Quib::Samples
