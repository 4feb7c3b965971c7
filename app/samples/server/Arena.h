#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class RealtimeService;
struct ServerPlayer;
struct World;

// Updates the arena to this time, even if no player sends a request: a pool is full one minute after the player has
// joined it, the player is attacked halfway through its battles, and then the battles end. Notifies the subscribers.
void MoveArena(World& world, RealtimeService& channel, int64_t time);

bool FollowsPool(ServerPlayer& player, const std::string& channel);  // true for a pool that the player is in

}  // namespace Quib::Samples
