#pragma once

#include "app/samples/server/Alliances.h"

namespace Quib::Samples {

// An invented player. Residents fill the alliances of Assets/Samples/game/Alliance, and a few are looking for one.
struct Resident {
  bool IsOne = false;
  int32_t Trophies = 0;
};
inline bool IsResident(ServerPlayer& player) { return player.Of<Resident>().IsOne; }

void Settle(World& world);                          // adds all residents, before the first player comes
void ComeAsking(Visit& visit, Alliance& alliance);  // residents without an alliance ask to join, if it takes requests
void SitDown(Visit& visit, const std::string& channel);  // shows residents of the player's alliance who are there now
void Reply(Visit& visit, const std::string& channel);    // a resident answers what the player has just said

}  // namespace Quib::Samples
