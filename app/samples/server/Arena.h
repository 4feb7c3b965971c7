#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class RealtimeService;
struct ServerPlayer;
struct World;

// Moves the arena on with time, whether or not anybody asks: a pool is full a minute after the player has joined it,
// halfway through its battles the player is attacked, and the battles end. Tells those who listen.
void MoveArena(World& world, RealtimeService& channel, int64_t time);

bool FollowsPool(ServerPlayer& player, const std::string& channel);  // it brings news of a pool that the player is in

}  // namespace Quib::Samples
