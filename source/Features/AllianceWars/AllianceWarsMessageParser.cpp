#include "source/Features/AllianceWars/AllianceWarsMessageParser.h"

#include <algorithm>

#include "engine/core/Json.h"
#include "protocol/war_state.h"

namespace Quib {

using Engine::Any;
using enum EAllianceWarsPusherMessage;

const std::vector<AllianceWarsMessageParser>& AllianceWarsMessageParser::All() {
  static const std::vector<AllianceWarsMessageParser> all{
      {"alliance-war-assign-team", AssignTeamMessage},
      {"alliance-war-update-team", UpdateTeamMessage},
      {"client-alliance-war-update-viewers", UpdateViewersMessage},
      {"alliance-war-end-attack", EndAttackMessage},
      {"alliance-war-defense-contribution", DefenseBuffContributionMessage},
      {"alliance-war-enlist", TeamEnlistMessage},
      {"alliance-war-unlock-node", UnlockNodeMessage},
      {"alliance-war-start-attack", StartAttackMessage},
      {"alliance-war-preparation-started", PreparationStartedMessage},
      {"alliance-war-pre-invasion-started", PreInvasionStartedMessage},
      {"alliance-war-invasion-started", InvasionStartedMessage},
      {"alliance-war-celebration-started", CelebrationStartedMessage},
      {"alliance-war-attack-contribution", AttackBuffContributionMessage},
      {"alliance-war-remove-team", RemoveTeamMessage},
      {"client-alliance-war-force-update-viewers", ForceUpdateViewersMessage}};
  return all;
}
const AllianceWarsMessageParser& AllianceWarsMessageParser::Of(EAllianceWarsPusherMessage kind) {
  return *std::ranges::find(All(), kind, &AllianceWarsMessageParser::Kind);
}

// ---- Reading

static int32_t Number(const Any& json, const char* key) { return int32_t(json[key].ToInt()); }
static int32_t NumberIn(const std::string& key) { return int32_t(Any(key).ToInt()); }

template <class Read>
static void ForEach(const Any& list, Read read) {
  for (size_t i = 0; i < list.Count(); ++i) read(list[i]);
}
static std::map<int32_t, int32_t> NumbersOf(const Any& json) {
  std::map<int32_t, int32_t> numbers;
  if (!json.Is<Engine::ValueMap>()) return numbers;
  for (const auto& [key, value] : json.Get<Engine::ValueMap>()) numbers[NumberIn(key)] = int32_t(value.ToInt());
  return numbers;
}

static Client::TBattleGadget GadgetOf(const Any& json) {
  Client::TBattleGadget gadget;
  gadget.RarityId = json["rarityId"].ToText();
  gadget.SetId = json["setId"].ToText();
  gadget.Level = Number(json, "level");
  gadget.Stats = NumbersOf(json["stats"]);
  gadget.PrimaryStatType = Number(json, "primaryStatType");
  return gadget;
}
static Client::TBattleGadgetSet GadgetSetOf(const Any& json) {
  Client::TBattleGadgetSet set;
  set.SetId = json["setId"].ToText();
  set.Quantity = Number(json, "quantity");
  ForEach(json["activatedInjectedSkills"],
          [&](const Any& skill) { set.ActivatedInjectableSkills.push_back(skill.ToText()); });
  set.ActivatedStats = NumbersOf(json["activatedStats"]);
  return set;
}

static Client::TBattleCharacter CharacterOf(const Any& json) {
  Client::TBattleCharacter character;
  character.Identifier = json["identifier"].ToText();
  character.Level = Number(json, "level");
  character.Quality = Number(json, "quality");
  character.Evolution = Number(json, "evolution");
  character.Promotion = Number(json, "promotion");
  character.Priority = Number(json, "priority");
  character.Power = Number(json, "power");
  character.LostHp = Number(json, "lostHp");
  character.IsAlive = json["isAlive"].ToBool();
  character.Boss = json["boss"].ToBool();
  ForEach(json["boostMapList"],
          [&](const Any& boost) { character.BoostMap[Number(boost, "stat")] = Number(boost, "value"); });
  ForEach(json["gadgets"], [&](const Any& gadget) { character.Gadgets.push_back(GadgetOf(gadget)); });
  ForEach(json["gadgetSets"], [&](const Any& set) { character.GadgetSets.push_back(GadgetSetOf(set)); });
  return character;
}

static std::shared_ptr<Client::TWarNodeState> NodeOf(const Any& json) {
  if (json.IsNone()) return nullptr;
  auto node = std::make_shared<Client::TWarNodeState>();
  node->DefenderId = json["defenderId"].ToText();
  node->AttackerId = json["attackerId"].ToText();
  node->MinimumDefenderRoleId = Number(json, "minimumDefenderRole");
  node->NumberOfDefeats = Number(json, "numberOfDefeats");
  const Any teams = json["defenderTeamsToPusher"];
  if (teams.IsNone()) return node;
  std::map<int32_t, std::vector<Client::TBattleCharacter>> teamsByNode;
  for (const auto& [priority, team] : teams.Get<Engine::ValueMap>()) {
    auto& characters = teamsByNode[NumberIn(priority)];
    ForEach(team, [&](const Any& character) { characters.push_back(CharacterOf(character)); });
  }
  node->DefenderTeams = teamsByNode;
  return node;
}

// A member's message names its author itself, so a member could pretend to be another one. Some channels add `user_id`,
// which can be trusted.
AllianceWarsMessage AllianceWarsMessageParser::ParseMessage(const std::string& data) const {
  const Any json = Engine::Json::Parse(data);
  const std::string player = json["player"].ToText();
  const std::string author = json["user_id"].ToText();
  if (PusherEventName.starts_with("client-") && !author.empty() && author != player) {
    throw Engine::ArgumentError("The sender of a message isn't its author: " + data);
  }
  return {.MessageType = Kind,
          .Timestamp = json["timestamp"].ToInt(),
          .EventId = json["eventId"].ToText(),
          .WarGroupId = json["warGroupId"].ToText(),
          .AllianceId = json["allianceId"].ToText(),
          .NodeId = json["nodeId"].ToText(),
          .Player = player,
          .PlayerName = json["playerName"].ToText(),
          .NodeState = NodeOf(json["nodeState"]),
          .IsViewing = json["isViewing"].ToBool(),
          .BuffId = json["buffId"].ToText(),
          .TotalContributions = Number(json, "totalContribution")};
}

// ---- Writing

Engine::ValueMap AllianceWarsMessageParser::Write(const AllianceWarsMessage& message) {
  Engine::ValueMap json{{"timestamp", message.Timestamp},   {"eventId", message.EventId},
                        {"warGroupId", message.WarGroupId}, {"allianceId", message.AllianceId},
                        {"nodeId", message.NodeId},         {"player", message.Player},
                        {"playerName", message.PlayerName}, {"isViewing", message.IsViewing}};
  if (!message.NodeState) return json;
  json["nodeState"] = Engine::ValueMap{{"identifier", message.NodeId},
                                       {"defenderId", std::string(message.NodeState->DefenderId)},
                                       {"minimumDefenderRole", int32_t(message.NodeState->MinimumDefenderRoleId)},
                                       {"numberOfDefeats", int32_t(message.NodeState->NumberOfDefeats)}};
  return json;
}

}  // namespace Quib
