#pragma once

#include <cstdint>

namespace Quib::Samples {

class RealtimeService;
struct World;

// What happens in the arena as time goes by, whether or not anybody asks: a pool is full a minute after the player has
// joined it, halfway through its battles somebody attacks him, and they end. Tells those who listen.
void MoveArena(World& world, RealtimeService& channel, int64_t time);

}  // namespace Quib::Samples
