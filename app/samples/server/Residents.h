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

// Adds all residents. To be called before the first player logs in.
void AddResidents(World& world);
// Lets residents without an alliance ask to join this one, if it accepts requests.
void SendJoinRequests(ServerCall& call, Alliance& alliance);
// Shows the player's alliance which of its residents are present on the channel.
void ShowPresentResidents(ServerCall& call, const std::string& channel);
// Lets a resident answer the player's last message.
void Reply(ServerCall& call, const std::string& channel);

}  // namespace Quib::Samples
