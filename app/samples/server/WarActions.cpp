// What all events of a war have in common: their place, their receivers and their log entries.

#include "app/samples/server/WarActions.h"

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/RealtimeService.h"
#include "engine/core/Json.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Engine::ValueMap;

// ---- The map and the opponents

const TWarMap& MapOf(const War& war) { return *war.Offered.AllianceWarConfig->WarMap; }
// A node with Hp 3 and 5 allowed defeats is beaten after 15. Attack divides by AllowedDefeats
// again to find the team whose turn it is.
int32_t DefeatsOf(const TWarNode& node) { return node.WarNodeType->Hp * node.WarNodeType->AllowedDefeats; }
// The result refers to the war's own configuration, so it must not be kept longer than the war.
const TWarNode& NodeOf(const War& war, const std::string& nodeId) {
  const std::vector<TWarNode>& nodes = MapOf(war).WarNodesList;
  const auto node = std::ranges::find_if(nodes, [&](const TWarNode& one) { return one.Id == nodeId; });
  if (node == nodes.end()) ServerCall::Refuse(ERROR_ALLIANCE_WAR_NODE_NOT_FOUND, nodeId);
  return *node;
}

bool TakesPart(const War& war, const std::string& allianceId) {
  return std::ranges::find(war.Alliances, allianceId) != war.Alliances.end();
}
// Returns the opponent in an invasion. In three invasions each alliance meets each other one: first 0 and 1, then 0 and
// 2, then 0 and 3; the other two also meet.
std::string EnemyOf(const War& war, const std::string& allianceId, int32_t invasion) {
  // The exclusive or gives pairs that agree from both sides: in invasion 2, place 1 meets 1 ^ 2 =
  // 3, and place 3 meets 3 ^ 2 = 1. An alliance that isn't in the list gets the place after the
  // last, which leads at() out of range with four alliances, so check TakesPart first.
  const auto place = size_t(std::ranges::find(war.Alliances, allianceId) - war.Alliances.begin());
  return war.Alliances.at(place ^ size_t(invasion));
}
std::string EnemyOf(const War& war, const std::string& allianceId) {
  // Needs at least one invasion in the list, because the last entry tells which one is current.
  return EnemyOf(war, allianceId, war.Invasions.back().Invasion);
}
// The two pairs of the current invasion are the last two entries. If the alliance isn't in the
// last one, the one before is returned without a check, so the alliance must take part in the war.
TWarCurrentInvasion& PairOf(War& war, const std::string& allianceId) {
  TWarCurrentInvasion& last = war.Invasions.back();
  return last.AllianceA == allianceId || last.AllianceB == allianceId ? last : war.Invasions.end()[-2];
}

// An attack that began at 1000 with a timeout of 500 counts until 1499; at 1500 the node is free.
// The node's AttackerId isn't cleared by that, so ask here and not the node whether it is blocked.
std::string AttackerOf(const War& war, const std::string& allianceId, const std::string& nodeId, int64_t time) {
  const auto since = war.Attacked.find({allianceId, nodeId});
  const bool isOn = since != war.Attacked.end() && time < since->second + MapOf(war).BattleTimeoutInMillis;
  // The lookups have no check of their own: they rely on BeginAttack, which writes the node's
  // state together with the entry in Attacked.
  return isOn ? war.Maps.at(allianceId).BattleNodes.find(nodeId)->second.AttackerId : "";
}

// A war can outlast an alliance. The substitute uses the id as its name too, so that there is
// something to show.
TPlayerAlliance FactsIn(World& world, const std::string& allianceId) {
  const auto& all = world.Of<Alliances>().ById;
  if (const auto alliance = all.find(allianceId); alliance != all.end()) return alliance->second.Facts;
  TPlayerAlliance gone;
  gone.AllianceId = gone.Name = allianceId;
  return gone;
}

std::string OwnAllianceId(ServerCall& call) { return call.Player().Of<Membership>().AllianceId; }
// The war is moved on before it is handed out, so decisions about its phase belong after this
// call.
War& WarOf(ServerCall& call) {
  MoveWar(call.World, call.Channel, call.Time);
  return call.World.Of<War>();
}
War& OwnWar(ServerCall& call) {
  War& war = WarOf(call);
  if (!TakesPart(war, OwnAllianceId(call))) ServerCall::Refuse(ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING);
  return war;
}

void RequireWarRole(ServerCall& call, int32_t lowest) {
  RequireRole(call, lowest, ERROR_ALLIANCE_WAR_PLAYER_NOT_ALLOWED);
}

// ---- News

static ValueMap ToJson(const SortedMap<int32_t, int32_t>& numbers) {
  // Keys in JSON are texts, so {3: 10} becomes {"3": 10}.
  ValueMap json;
  for (const auto& [key, value] : numbers) json[std::to_string(key)] = value;
  return json;
}
// Applies `write` to each record and keeps their order; std::identity passes the records on as
// they are.
template <class Records, class Write>
static Engine::ValueList ListOf(const Records& records, Write write) {
  Engine::ValueList list;
  for (const auto& record : records) list.push_back(write(record));
  return list;
}

// Boosts become a list of stat and value pairs, while the stats of gadgets and sets become objects
// with the stat's number as the key.
static ValueMap ToJson(const TBattleCharacter& fighter) {
  return {{"identifier", std::string(fighter.Identifier)},
          {"level", int32_t(fighter.Level)},
          {"quality", int32_t(fighter.Quality)},
          {"evolution", int32_t(fighter.Evolution)},
          {"promotion", int32_t(fighter.Promotion)},
          {"priority", int32_t(fighter.Priority)},
          {"power", int32_t(fighter.Power)},
          {"lostHp", int32_t(fighter.LostHp)},
          {"isAlive", bool(fighter.IsAlive)},
          {"boss", bool(fighter.Boss)},
          {"boostMapList",
           ListOf(fighter.BoostMap,
                  [](const auto& boost) { return ValueMap{{"stat", boost.first}, {"value", boost.second}}; })},
          {"gadgets", ListOf(fighter.Gadgets,
                             [](const TBattleGadget& gadget) {
                               return ValueMap{{"rarityId", std::string(gadget.RarityId)},
                                               {"setId", std::string(gadget.SetId)},
                                               {"level", int32_t(gadget.Level)},
                                               {"stats", ToJson(gadget.Stats)},
                                               {"primaryStatType", int32_t(gadget.PrimaryStatType)}};
                             })},
          {"gadgetSets", ListOf(fighter.GadgetSets, [](const TBattleGadgetSet& set) {
             return ValueMap{{"setId", std::string(set.SetId)},
                             {"quantity", int32_t(set.Quantity)},
                             {"activatedInjectedSkills", ListOf(set.ActivatedInjectableSkills, std::identity())},
                             {"activatedStats", ToJson(set.ActivatedStats)}};
           })}};
}
// The state doesn't contain the node's own id, so the caller passes it in. Teams are filed under
// their number as text.
static ValueMap ToJson(const std::string& nodeId, const TWarNodeState& node) {
  ValueMap teams;
  for (const auto& [number, team] : node.DefenderTeams) {
    teams[std::to_string(number)] = ListOf(team, [](const TBattleCharacter& fighter) { return ToJson(fighter); });
  }
  return {{"identifier", nodeId},
          {"defenderId", std::string(node.DefenderId)},
          {"attackerId", std::string(node.AttackerId)},
          {"minimumDefenderRole", int32_t(node.MinimumDefenderRoleId)},
          {"numberOfDefeats", int32_t(node.NumberOfDefeats)},
          {"defenderTeamsToPusher", teams}};
}

// Sends an alliance's event to that alliance, and during an invasion also to its enemy. Events without an alliance go
// to all.
void PushWarNews(RealtimeService& channel, War& war, const std::string& event, int64_t time, ValueMap news) {
  // Each event gets a later timestamp than the one before, even within the same millisecond: if
  // the last was 1000 and the time is still 1000, this one gets 1001.
  war.LastNews = std::max(time, war.LastNews + 1);
  news["timestamp"] = war.LastNews;
  news["eventId"] = std::string(war.Offered.EventId);
  news["warGroupId"] = WarGroupId;
  const Engine::Any owner = news["allianceId"];
  for (const std::string& alliance : war.Alliances) {
    // The phase is tested before EnemyOf, which reads the current invasion and therefore must not
    // be asked while there may be none.
    const bool knows = owner.IsNone() || owner.ToText() == alliance ||
                       (IsInvasion(war.Phase) && owner.ToText() == EnemyOf(war, alliance));
    if (knows) channel.Push(ChannelOf(alliance), "alliance-war-" + event, Engine::Json::Write(news));
  }
}

// The node's state is read at this moment, so change the node first and push afterwards.
void WarAction::Push(const std::string& event, const std::string& allianceId, const std::string& nodeId) const {
  PushWarNews(Channel, War, event, Time,
              {{"allianceId", allianceId},
               {"nodeId", nodeId},
               {"player", Player.Id},
               {"playerName", Player.Name},
               {"nodeState", ToJson(nodeId, War.Maps[allianceId].BattleNodes[nodeId])}});
}

// New entries go to the front, so the log starts with the latest. Callers add details such as
// stars or a milestone through the returned reference.
TWarLog& WarAction::Note(WarLogType type, const std::string& allianceId, const std::string& nodeId) const {
  TWarLog& entry = *War.Log.emplace(War.Log.begin());
  entry.WarGroupId = WarGroupId;
  entry.Invasion = int32_t(War.Phase);
  // Timestamps of news can run ahead of the clock. Taking the later of both keeps an entry from
  // being dated before the event that was pushed just ahead of it.
  entry.Date = std::max(Time, War.LastNews);
  entry.AllianceId = allianceId;
  entry.PlayerId = Player.Id;
  entry.NodeId = nodeId;
  entry.LogType = type;
  return entry;
}

}  // namespace Quib::Samples
