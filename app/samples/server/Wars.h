#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/war_battles.h"
#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"

namespace Quib::Samples {

// The war between the first two alliances that enlist. Its phases end by the clock, or when a test ends them.
struct War {
  Client::AllianceWarEvaluationResult Offered = Authored<Client::AllianceWarEvaluationResult>("war");
  EAllianceWarsPhase Phase = EAllianceWarsPhase::Enlistment;
  int64_t Opened = 0, PhaseBegan = 0;
  std::vector<std::string> Alliances;                  // that take part
  std::map<std::string, Client::TWarMapState> Maps;    // by alliance
  std::vector<Client::TWarCurrentInvasion> Invasions;  // the last one is fought now, as long as there are any
  std::map<std::string, int64_t> Attacked;             // node → when
  std::vector<Client::TWarLog> Log;                    // newest first
  int64_t LastNews = 0;                                // no two have the same time
};
// What a player has done in it.
struct Warrior {
  Client::TWarPlayerState State;
  Client::TWarPlayerInvasion Invasion;
  bool IsClaimed = false;
};

void MoveWar(World& world, RealtimeService& channel, int64_t time);  // as time goes by
void BeginNextWarPhase(World& world, RealtimeService& channel, int64_t time);
// The first invasion of a new war between the player's alliance and one whom nobody plays. Who is in none leads the Owls.
void BeginWarWithFoxes(World& world, RealtimeService& channel, int64_t time, ServerPlayer& player);

}  // namespace Quib::Samples
