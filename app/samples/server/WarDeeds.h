#pragma once

#include "app/samples/server/Wars.h"
#include "engine/core/Any.h"
#include "protocol/war_preparation.h"

namespace Quib::Samples {

inline const std::string WarGroupId = "war_group";

// ---- What all calls about a war need

const Client::TWarMap& MapOf(const War& war);
const Client::TWarNode& NodeOf(const War& war, const std::string& nodeId);  // refuses an unknown one
int32_t DefeatsOf(const Client::TWarNode& node);                            // until the node is beaten
bool TakesPart(const War& war, const std::string& allianceId);
std::string EnemyOf(const War& war, const std::string& allianceId, int32_t invasion);  // from 1
std::string EnemyOf(const War& war, const std::string& allianceId);                    // in the present invasion
Client::TWarCurrentInvasion& PairOf(War& war, const std::string& allianceId);          // in the present invasion
// Who attacks that node; "": nobody. One who never comes back blocks it only for the time that a battle may take.
std::string AttackerOf(const War& war, const std::string& allianceId, const std::string& nodeId, int64_t time);
Client::TPlayerAlliance FactsIn(World& world, const std::string& allianceId);  // only its id: nobody is left in it
std::string OwnAlliance(Visit& visit);
War& WarOf(Visit& visit);                           // after what the clock has changed
War& OwnWar(Visit& visit);                          // refused: the player's alliance takes no part
void RequireWarRole(Visit& visit, int32_t lowest);  // like RequireRole, but refuses in the words of wars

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

// An action of a player in the war. All who see the map are told, and the log keeps it.
struct WarDeed {
  RealtimeService& Channel;
  Samples::War& War;
  int64_t Time;
  ServerPlayer& Player;

  void Tell(const std::string& event, const std::string& allianceId, const std::string& nodeId) const;
  Client::TWarLog& Note(WarLogType type, const std::string& allianceId, const std::string& nodeId = "") const;
};
inline WarDeed DeedOf(Visit& visit, War& war) { return {visit.Channel, war, visit.Time, visit.Player()}; }

}  // namespace Quib::Samples
