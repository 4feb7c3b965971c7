#pragma once

#include "app/samples/server/Alliances.h"

namespace Quib::Samples {

// Marks an invented player. Residents are the members of the alliances in Assets/Samples/game/Alliance; a few are
// looking for one.
struct Resident {
  bool IsOne = false;
  int32_t Trophies = 0;
};
inline bool IsResident(ServerPlayer& player) { return player.Of<Resident>().IsOne; }

void Settle(World& world);  // adds all residents; to be called before the first player logs in
void SendJoinRequests(ServerCall& call,
                      Alliance& alliance);  // if it accepts requests, residents without an alliance ask to join
void SitDown(ServerCall& call,
             const std::string& channel);  // shows the residents of the player's alliance who are present
void Reply(ServerCall& call, const std::string& channel);  // lets a resident answer the player's last message

}  // namespace Quib::Samples
