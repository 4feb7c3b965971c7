#pragma once

#include "app/samples/server/Wars.h"
#include "engine/core/Any.h"
#include "protocol/war_preparation.h"

namespace Quib::Samples {

inline const std::string WarGroupId = "war_group";

// ---- Shared by all calls of a war

const Client::TWarMap& MapOf(const War& war);
const Client::TWarNode& NodeOf(const War& war, const std::string& nodeId);  // refuses an unknown one
int32_t DefeatsOf(const Client::TWarNode& node);                            // until the node is beaten
bool TakesPart(const War& war, const std::string& allianceId);
std::string EnemyOf(const War& war, const std::string& allianceId, int32_t invasion);  // `invasion` counts from 1
std::string EnemyOf(const War& war, const std::string& allianceId);                    // in the current invasion
Client::TWarCurrentInvasion& PairOf(War& war, const std::string& allianceId);          // in the current invasion
// Returns the id of the player who is attacking that node; "": nobody. An attack that is never finished blocks the node
// only for the maximum time of a battle.
std::string AttackerOf(const War& war, const std::string& allianceId, const std::string& nodeId, int64_t time);
Client::TPlayerAlliance FactsIn(World& world, const std::string& allianceId);  // only an id if no members are left
std::string OwnAllianceId(ServerCall& call);
War& WarOf(ServerCall& call);                           // updated to the current time
War& OwnWar(ServerCall& call);                          // refuses a player whose alliance takes no part
void RequireWarRole(ServerCall& call, int32_t lowest);  // like RequireRole, but with the error codes of wars

// ---- News

void PushWarNews(RealtimeService& channel, War& war, const std::string& event, int64_t time, Engine::ValueMap news);

enum WarLogType : int32_t {
  Unlocked,
  Assigned,
  Cleared,
  AttackStarted,
  AttackFinished,
  Exhausted,
  Donation,
  Milestone
};

// A player's action in the war. It is sent to all who see the map, and kept in the log.
struct WarAction {
  RealtimeService& Channel;
  Samples::War& War;
  int64_t Time;
  ServerPlayer& Player;

  void Push(const std::string& event, const std::string& allianceId, const std::string& nodeId) const;
  Client::TWarLog& Note(WarLogType type, const std::string& allianceId, const std::string& nodeId = "") const;
};
inline WarAction ActionOf(ServerCall& call, War& war) { return {call.Channel, war, call.Time, call.Player()}; }

}  // namespace Quib::Samples
