#pragma once

#include "app/samples/server/Alliances.h"

namespace Quib::Samples {

// Somebody whom nobody plays. He and his like fill the alliances of Assets/Samples/game/Alliance, and a few are looking
// for one.
struct Resident {
  bool IsOne = false;
  int32_t Trophies = 0;
};
inline bool IsResident(ServerPlayer& player) { return player.Of<Resident>().IsOne; }

void Settle(World& world);                               // all of them, before the first player comes
void ComeAsking(Visit& visit, Alliance& alliance);       // those who are in none, if it wants to be asked
void SitDown(Visit& visit, const std::string& channel);  // those of the player's alliance who are there now
void Reply(Visit& visit, const std::string& channel);    // one of them, to what he has just said

}  // namespace Quib::Samples
