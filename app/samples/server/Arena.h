#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class RealtimeService;
struct ServerPlayer;
struct World;

// Updates the arena to this time: pools fill up, rivals attack the players, and finally the battles end. Notifies the
// subscribers.
void MoveArena(World& world, RealtimeService& channel, int64_t time);

// Returns true for the channel of a pool that the player is in.
bool FollowsPool(ServerPlayer& player, const std::string& channel);

}  // namespace Quib::Samples
