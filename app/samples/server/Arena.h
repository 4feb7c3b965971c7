#pragma once

#include <cstdint>

namespace Quib::Samples {

class RealtimeService;
struct World;

// Moves the arena on with time, whether or not anybody asks: a pool is full a minute after the player has joined it,
// halfway through its battles the player is attacked, and the battles end. Tells those who listen.
void MoveArena(World& world, RealtimeService& channel, int64_t time);

}  // namespace Quib::Samples
