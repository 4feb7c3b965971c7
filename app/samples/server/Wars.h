#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/war_battles.h"
#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"

namespace Quib::Samples {

// The war of four alliances, in which each meets the three others. Its phases end by the clock, or when a test ends them.
// Places that are left when the enlistment ends go to alliances whom nobody plays.
struct War {
  Client::AllianceWarEvaluationResult Offered = Authored<Client::AllianceWarEvaluationResult>("war");
  EAllianceWarsPhase Phase = EAllianceWarsPhase::Enlistment;
  int64_t Opened = 0, PhaseBegan = 0;
  std::vector<std::string> Alliances;                  // that take part
  std::map<std::string, Client::TWarMapState> Maps;    // by alliance
  std::vector<Client::TWarCurrentInvasion> Invasions;  // two pairs for each; the last one is that of the first alliance
  std::map<std::pair<std::string, std::string>, int64_t> Attacked;  // alliance and node → since when
  std::vector<Client::TWarLog> Log;                                 // newest first
  int64_t LastNews = 0;                                             // no two have the same time
  int32_t ResidentMoves = 0;                                        // in this invasion
};
// What a player has done in it.
struct Warrior {
  Client::TWarPlayerState State;
  Client::TWarPlayerInvasion Invasion;
  bool IsClaimed = false;
};

void MoveWar(World& world, RealtimeService& channel, int64_t time);  // as time goes by
void BeginNextWarPhase(World& world, RealtimeService& channel, int64_t time);
// Those whom nobody plays attack: each of their alliances begins one, or ends the one that it has begun. In an invasion
// they do so sixty times by the clock, and whenever a test wants it.
void MoveResidents(World& world, RealtimeService& channel, int64_t time);
void EnlistOthers(World& world);             // all places but one are taken: the war begins with who enlists next
void HurryWar(World& world, int64_t phase);  // a phase lasts so many milliseconds, the enlistment a fifth of it
// The first invasion of a new war between the player's alliance and the Foxes, or if he is one the Green Star. Who is in
// none leads the Owls.
void BeginWarWithFoxes(World& world, RealtimeService& channel, int64_t time, ServerPlayer& player);

}  // namespace Quib::Samples
