#pragma once

#include "app/samples/server/World.h"

namespace Quib::Samples {

using UploadedLogs = std::vector<Engine::Bytes>;  // of the player's battles that the server has not believed

// Somebody else fights for one of the player's crates in its bank, and wins: it is his until the player takes revenge.
void StealCrate(ServerPlayer& player, int64_t time);

}  // namespace Quib::Samples
