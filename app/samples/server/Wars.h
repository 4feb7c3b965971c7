#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/war_battles.h"
#include "protocol/war_config.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"

namespace Quib::Samples {

// The war of four alliances, in which each one meets the three others. Places that are still free after the enlistment
// go to alliances led by residents.
struct War {
  Client::AllianceWarEvaluationResult Offered = Authored<Client::AllianceWarEvaluationResult>("war");
  EAllianceWarsPhase Phase = EAllianceWarsPhase::Enlistment;
  int64_t Opened = 0, PhaseBegan = 0;
  std::vector<std::string> Alliances;                // those that take part
  std::map<std::string, Client::TWarMapState> Maps;  // by alliance
  // Two pairs per invasion; the last pair contains the first alliance.
  std::vector<Client::TWarCurrentInvasion> Invasions;
  std::map<std::pair<std::string, std::string>, int64_t> Attacked;  // by alliance and node: the start of the attack
  std::vector<Client::TWarLog> Log;                                 // newest first
  int64_t LastNews = 0;                                             // each event gets a later time than the one before
  int32_t ResidentMoves = 0;                                        // in the current invasion
};
// A player's actions in the war.
struct Warrior {
  Client::TWarPlayerState State;
  Client::TWarPlayerInvasion Invasion;
  bool IsClaimed = false;
};

// Updates the war to this time: ends phases whose time is over, and lets residents attack.
void MoveWar(World& world, RealtimeService& channel, int64_t time);
void BeginNextWarPhase(World& world, RealtimeService& channel, int64_t time);
// Lets residents attack: each of their alliances begins an attack, or ends the one it has begun.
void MoveResidents(World& world, RealtimeService& channel, int64_t time);
void EnlistOthers(World& world);  // fills all places but one: the war begins when the next alliance enlists
// Sets the length of a phase in milliseconds; the enlistment takes a fifth of it. By default a war takes 26 minutes.
void HurryWar(World& world, int64_t phase = 5 * 60 * 1000);
// Begins the first invasion of a new war between the player's alliance and the Foxes, or the Green Star if the player
// is a Fox. A player without an alliance becomes the leader of the Owls.
void BeginWarWithFoxes(World& world, RealtimeService& channel, int64_t time, ServerPlayer& player);

}  // namespace Quib::Samples
