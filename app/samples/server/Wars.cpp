// The war of two alliances: they place teams on the nodes of their maps, then attack each other's.

#include "app/samples/server/Wars.h"

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/RealtimeService.h"
#include "engine/core/Json.h"
#include "protocol/war_preparation.h"
#include "protocol/war_queries.h"
#include "protocol/war_scores.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Phase = EAllianceWarsPhase;
using Engine::ValueMap;

static const std::string _groupId = "war_group";
enum LogType : int32_t { Unlocked, Assigned, Cleared, AttackStarted, AttackFinished, Exhausted, Donation };

static const TWarMap& MapOf(const War& war) { return *war.Offered.AllianceWarConfig->WarMap; }
static int32_t DefeatsOf(const TWarNode& node) { return node.WarNodeType->Hp * node.WarNodeType->AllowedDefeats; }
static const TWarNode& Find(const War& war, const std::string& nodeId) {
  const std::vector<TWarNode>& nodes = MapOf(war).WarNodesList;
  const auto node = std::ranges::find_if(nodes, [&](const TWarNode& one) { return one.Id == nodeId; });
  if (node == nodes.end()) Visit::Refuse(ERROR_ALLIANCE_WAR_NODE_NOT_FOUND, nodeId);
  return *node;
}

// ---- News

static ValueMap ToJson(const SortedMap<int32_t, int32_t>& numbers) {
  ValueMap json;
  for (const auto& [key, value] : numbers) json[std::to_string(key)] = value;
  return json;
}
template <class Records, class Write>
static Engine::ValueList ListOf(const Records& records, Write write) {
  Engine::ValueList list;
  for (const auto& record : records) list.push_back(write(record));
  return list;
}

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

// To whoever knows the map: its own alliance, and during an invasion the enemy.
static void Push(RealtimeService& channel, War& war, const std::string& event, int64_t time, ValueMap news) {
  war.LastNews = std::max(time, war.LastNews + 1);
  news["timestamp"] = war.LastNews;
  news["eventId"] = std::string(war.Offered.EventId);
  news["warGroupId"] = _groupId;
  const Engine::Any owner = news["allianceId"];
  for (const std::string& alliance : war.Alliances) {
    if (!IsInvasion(war.Phase) && !owner.IsNone() && owner.ToText() != alliance) continue;
    channel.Push(ChannelOf(alliance), "alliance-war-" + event, Engine::Json::Write(news));
  }
}
static void PushNode(Visit& visit, War& war, const std::string& event, const std::string& allianceId,
                     const std::string& nodeId) {
  Push(visit.Channel, war, event, visit.Time,
       {{"allianceId", allianceId},
        {"nodeId", nodeId},
        {"player", visit.Player().Id},
        {"playerName", visit.Player().Name},
        {"nodeState", ToJson(nodeId, war.Maps[allianceId].BattleNodes[nodeId])}});
}

static TWarLog& Note(Visit& visit, War& war, LogType type, const std::string& allianceId,
                     const std::string& nodeId = "") {
  TWarLog& entry = *war.Log.emplace(war.Log.begin());
  entry.WarGroupId = _groupId;
  entry.Invasion = int32_t(war.Phase);
  entry.Date = std::max(visit.Time, war.LastNews);
  entry.AllianceId = allianceId;
  entry.PlayerId = visit.Player().Id;
  entry.NodeId = nodeId;
  entry.LogType = type;
  return entry;
}

// ---- Phases

static void BeginPreparation(War& war) {
  for (const std::string& alliance : war.Alliances) {
    for (const TWarNode& node : MapOf(war).WarNodesList) {
      war.Maps[alliance].BattleNodes[node.Id].MinimumDefenderRoleId = node.MinimumAllianceRole;
    }
  }
}

// A place without a team counts as beaten.
static void BeginInvasion(World& world, War& war) {
  for (auto& [alliance, map] : war.Maps) {
    for (auto& [id, node] : map.BattleNodes) {
      const TWarNode& config = Find(war, id);
      node.AttackerId = "";
      node.NumberOfDefeats =
          DefeatsOf(config) - int32_t(node.DefenderTeams.size()) * config.WarNodeType->AllowedDefeats;
    }
  }
  for (auto& [id, player] : world.Players) player.Of<Warrior>().Invasion = {};
  war.Attacked.clear();
  TWarCurrentInvasion& invasion = war.Invasions.emplace_back();
  invasion.Invasion = int32_t(war.Invasions.size());
  invasion.AllianceA = war.Alliances[0];
  invasion.AllianceB = war.Alliances[1];
}

void BeginNextWarPhase(World& world, RealtimeService& channel, int64_t time) {
  War& war = world.Of<War>();
  switch (war.Phase) {
    case Phase::Enlistment:
      war.Phase = Phase::Preparation;
      BeginPreparation(war);
      Push(channel, war, "preparation-started", time, {});
      break;
    case Phase::Preparation:
    case Phase::Invasion1:
    case Phase::Invasion2:
      war.Phase = war.Phase == Phase::Preparation ? Phase::Invasion1 : Phase(int32_t(war.Phase) + 1);
      BeginInvasion(world, war);
      Push(channel, war, "invasion-started", time, {});
      break;
    case Phase::Invasion3:
      war.Phase = Phase::Celebration;
      Push(channel, war, "celebration-started", time, {});
      break;
    default:  // the next war
      war = War();
      war.Opened = time;
      for (auto& [id, player] : world.Players) player.Of<Warrior>() = {};
  }
  war.PhaseBegan = time;
}

void MoveWar(World& world, RealtimeService& channel, int64_t time) {
  War& war = world.Of<War>();
  const AllianceWarConfig& config = *war.Offered.AllianceWarConfig;
  if (war.Phase == Phase::Enlistment) {  // as long as it takes to find two
    if (time >= war.Opened + config.EnlistmentDuration) war.Opened = war.PhaseBegan = time;
    return;
  }
  const int64_t lasts = war.Phase == Phase::Preparation   ? config.PreparationDuration
                        : war.Phase == Phase::Celebration ? config.ClaimDuration
                                                          : config.InvasionDuration;
  if (time >= war.PhaseBegan + lasts) {
    BeginNextWarPhase(world, channel, war.PhaseBegan + lasts);
    MoveWar(world, channel, time);
  }
}

static void Found(World& world, const std::string& allianceId) {
  Client::TPlayerAlliance& facts = world.Of<Alliances>().ById[allianceId].Facts;
  facts.AllianceId = facts.Name = allianceId;
}

void BeginWarWithFoxes(World& world, RealtimeService& channel, int64_t time, ServerPlayer& player) {
  auto& membership = player.Of<Membership>();
  if (membership.AllianceId.empty()) {
    membership = {"Owls", "Owls", TEStateInAlliance::JOINED, time};
    Found(world, "Owls");
    TAlliancePlayer& leader = world.Of<Alliances>().ById["Owls"].Facts.Players.emplace_back();
    leader.Id = player.Id;
    leader.Name = player.Name;
    leader.Level = player.Level;
  }
  Found(world, "Foxes");
  War& war = world.Of<War>() = {};
  war.Opened = time;
  war.Alliances = {membership.AllianceId, "Foxes"};
  BeginNextWarPhase(world, channel, time);
  war.Maps["Foxes"] = Authored<TWarMapState>("foxes");
  BeginNextWarPhase(world, channel, time);
}

static War& WarOf(Visit& visit) {
  MoveWar(visit.World, visit.Channel, visit.Time);
  return visit.World.Of<War>();
}
static std::string OwnAlliance(Visit& visit) { return visit.Player().Of<Membership>().AllianceId; }
static bool TakesPart(const War& war, const std::string& allianceId) {
  return std::ranges::find(war.Alliances, allianceId) != war.Alliances.end();
}
static War& OwnWar(Visit& visit) {
  War& war = WarOf(visit);
  if (!TakesPart(war, OwnAlliance(visit))) Visit::Refuse(ERROR_ALLIANCE_WAR_PLAYER_NOT_PARTICIPATING);
  return war;
}
static std::string EnemyOf(const War& war, const std::string& allianceId) {
  return war.Alliances[0] == allianceId ? war.Alliances[1] : war.Alliances[0];
}

static int64_t EndOf(const War& war) {
  const AllianceWarConfig& config = *war.Offered.AllianceWarConfig;
  const int64_t preparing = config.PreparationDuration, invading = config.InvasionDuration;
  switch (war.Phase) {
    case Phase::Enlistment:
      return war.Opened + config.EnlistmentDuration + preparing + 3 * invading + config.ClaimDuration;
    case Phase::Preparation:
      return war.PhaseBegan + preparing + 3 * invading + config.ClaimDuration;
    case Phase::Celebration:
      return war.PhaseBegan + config.ClaimDuration;
    default:
      return war.PhaseBegan + (int32_t(Phase::Celebration) - int32_t(war.Phase)) * invading + config.ClaimDuration;
  }
}

static void Evaluate(const TEvaluateAllianceWarRequest& asked, TEvaluateAllianceWarResponse& told, Visit& visit) {
  const War& war = WarOf(visit);
  const std::string own = OwnAlliance(visit);
  if (own.empty()) return;
  const bool takesPart = TakesPart(war, own);
  const Phase phase = war.Phase == Phase::Enlistment && takesPart   ? Phase::Enlisted
                      : war.Phase == Phase::Enlistment || takesPart ? war.Phase
                                                                    : Phase::OutOfWar;
  AllianceWarEvaluationResult& result = told.EvaluationResult.emplace_back(war.Offered);
  result.StartDate = war.Opened;
  result.IsAllianceEnlisted = takesPart;
  for (const TAlliancePlayer& member : AllianceOf(visit).Facts.Players)
    result.AptPlayersInAlliance.push_back(member.Id);
  if (!asked.SendConfig) result.AllianceWarConfig = Nested<AllianceWarConfig>();
  result.AllianceWarConfig->CurrentPhase = int32_t(phase);
  result.AllianceWarConfig->CurrentPhaseStartTime = war.PhaseBegan;
  result.AllianceWarConfig->EndDate = EndOf(war);
}
static const Answer _evaluate("/alliancewar/evaluate", &Evaluate);

static void Enlist(Visit& visit) {
  War& war = WarOf(visit);
  RequireRole(visit, 1);
  const std::string own = OwnAlliance(visit);
  if (TakesPart(war, own)) Visit::Refuse(ERROR_ALLIANCE_WAR_ALLIANCE_ALREADY_ENLISTTED);
  if (war.Phase != Phase::Enlistment) Visit::Refuse(ERROR_ALLIANCE_WAR_NOT_ENLIST_PHASE);
  war.Alliances.push_back(own);
  Push(visit.Channel, war, "enlist", visit.Time, {{"allianceId", own}, {"player", visit.Player().Id}});
  if (war.Alliances.size() == 2) BeginNextWarPhase(visit.World, visit.Channel, visit.Time);
}
static const Answer _enlist("/alliancewar/enlist", &Enlist);

// ---- How it stands

static void TellState(TGetAllianceWarStateResponse& told, Visit& visit) {
  War& war = WarOf(visit);
  const std::string own = OwnAlliance(visit);
  if (war.Maps.empty() || !TakesPart(war, own)) return;
  const std::string enemy = EnemyOf(war, own);
  TAllianceWarStateEntry& entry = told.Events.emplace_back();
  entry.Identifier = _groupId;
  TWarGroupState& group = *entry.WarGroup;
  group.Identifier = _groupId;
  group.CurrentState = int32_t(war.Phase);
  group.PlayerState = visit.Player().Of<Warrior>().State;
  group.AlliancesWarMaps[own] = war.Maps[own];
  for (const std::string& id : war.Alliances) { group.Alliances.push_back(visit.World.Of<Alliances>().ById[id].Facts); }
  for (int32_t number = 1; number <= 3; ++number) {
    TWarInvasion& invasion = group.Invasions.emplace_back();
    invasion.Invasion = number;
    invasion.AllianceA = own;
    invasion.AllianceB = enemy;
  }
  if (!IsInvasion(war.Phase)) return;
  group.AlliancesWarMaps[enemy] = war.Maps[enemy];
  group.CurrentInvasion = war.Invasions.back();
  group.WarPlayerInvasion = visit.Player().Of<Warrior>().Invasion;
}
static const Answer _state("/alliancewar/getstate", &TellState);

static void TellPlayerState(TWarPlayerState& told, Visit& visit) { told = visit.Player().Of<Warrior>().State; }
static const Answer _playerState("/alliancewar/getplayerstate", &TellPlayerState);

// ---- Preparing the nodes

static TWarNodeState& OwnNode(Visit& visit, War& war, const std::string& nodeId) {
  if (war.Phase != Phase::Preparation) Visit::Refuse(ERROR_ALLIANCE_WAR_NOT_PREPARATION_PHASE);
  Find(war, nodeId);
  return war.Maps[OwnAlliance(visit)].BattleNodes[nodeId];
}

static void Assign(const TAllianceWarAssignTeamOnNodeRequest& asked, TAllianceWarAssignTeamOnNodeResponse& told,
                   Visit& visit) {
  War& war = OwnWar(visit);
  const std::string own = OwnAlliance(visit), player = visit.Player().Id;
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  const bool isHis = node.DefenderId == player;
  if (!isHis && !node.DefenderId.empty()) Visit::Refuse(ERROR_ALLIANCE_WAR_NODE_ALREADY_DEFENDED);
  RequireRole(visit, node.MinimumDefenderRoleId);
  for (const auto& [id, other] : war.Maps[own].BattleNodes) {
    if (other.DefenderId == player && id != asked.NodeId) Visit::Refuse(ERROR_ALLIANCE_WAR_MAX_NODE_ASSIGNMENT);
  }
  if (asked.DefenderTeams.empty() || int32_t(asked.DefenderTeams.size()) > Find(war, asked.NodeId).WarNodeType->Hp) {
    Visit::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
  }
  SortedSet<std::string> used;
  TWarNodeState assigned = node;
  assigned.DefenderTeams.clear();
  for (const auto& [number, ids] : asked.DefenderTeams) {
    if (ids.empty()) Visit::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
    for (const std::string& id : ids) {
      if (!used.insert(id)) Visit::Refuse(ERROR_ALLIANCE_WAR_CHARACTER_ALREADY_USED, id);
      AddFighter(visit, id, assigned.DefenderTeams[number]);
    }
  }
  assigned.DefenderId = player;
  node = assigned;
  visit.Player().Of<Warrior>().State.AssignedNodes = 1;
  visit.Player().Of<Warrior>().State.AlreadyUsedDefenders = used;
  PushNode(visit, war, isHis ? "update-team" : "assign-team", own, asked.NodeId);
  if (!isHis) Note(visit, war, Assigned, own, asked.NodeId);
  told.UpdatedState = node;
}
static const Answer _assign("/alliancewar/assignTeamOnNode", &Assign);

static void Remove(const TAllianceWarRemoveDefendersRequest& asked, TAllianceWarRemoveDefendersResponse& told,
                   Visit& visit) {
  War& war = OwnWar(visit);
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  const std::string defender = node.DefenderId;
  if (defender.empty() || defender != asked.DefenderId) Visit::Refuse(ERROR_ALLIANCE_WAR_REMOVE_DEFENDER_FROM_NODE);
  if (defender != visit.Player().Id) RequireRole(visit, 1);
  visit.World.Players.at(defender).Of<Warrior>().State = {};
  node.DefenderId = "";
  node.DefenderTeams = {};
  PushNode(visit, war, "remove-team", OwnAlliance(visit), asked.NodeId);
  Note(visit, war, Cleared, OwnAlliance(visit), asked.NodeId).OfficerId = visit.Player().Id;
  told.UpdatedState = node;
}
static const Answer _remove("/alliancewar/removeTeamOnNode", &Remove);

static void Reorder(const TAllianceWarReorderTeamsRequest& asked, TAllianceWarReorderTeamsResponse& told,
                    Visit& visit) {
  War& war = OwnWar(visit);
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  SortedMap<int32_t, std::vector<TBattleCharacter>> teams;
  for (const int32_t number : asked.TeamsOrder) {
    if (node.DefenderTeams.contains(number)) teams[int32_t(teams.size()) + 1] = node.DefenderTeams.at(number);
  }
  if (node.DefenderId != visit.Player().Id || teams.size() != node.DefenderTeams.size()) {
    Visit::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
  }
  node.DefenderTeams = teams;
  PushNode(visit, war, "update-team", OwnAlliance(visit), asked.NodeId);
  told.UpdatedState = node;
}
static const Answer _reorder("/alliancewar/reorderTeams", &Reorder);

static void Lock(const TAllianceWarUnlockNodeRequest& asked, TAllianceWarUnlockNodeResponse& told, Visit& visit) {
  War& war = OwnWar(visit);
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  RequireRole(visit, 1);
  node.MinimumDefenderRoleId = asked.RoleId;
  PushNode(visit, war, "unlock-node", OwnAlliance(visit), asked.NodeId);
  Note(visit, war, Unlocked, OwnAlliance(visit), asked.NodeId).OfficerId = visit.Player().Id;
  told.UpdatedState = node;
}
static const Answer _lock("/alliancewar/unlockNodeForRole", &Lock);

// ---- Buffs of the attackers

static int32_t TotalFor(const TBuffMap& buff) {
  return buff.SkillProgressionMap.empty() ? 0 : buff.SkillProgressionMap.Entries().back().first;
}

static void Donate(const TAllianceWarBuffRequest& asked, TAllianceWarBuffResponse& told, Visit& visit) {
  War& war = OwnWar(visit);
  const std::string own = OwnAlliance(visit);
  const std::vector<TBuffMap>& buffs = MapOf(war).IndividualBuffsList;
  const auto buff = std::ranges::find_if(buffs, [&](const TBuffMap& one) { return one.Id == asked.BuffId; });
  if (buff == buffs.end() || asked.Contribution < 1) Visit::Refuse(ERROR_ALLIANCE_WAR_INVALID_BUFF_CONTRIBUTION);
  int32_t& given = war.Maps[own].AttackBuffsCoinDonation[asked.BuffId];
  if (given >= TotalFor(*buff)) Visit::Refuse(ERROR_ALLIANCE_WAR_ATTACK_BUFF_ALREADY_FULL);
  Take(visit, war.Offered.AllianceWarConfig->WarCoin, asked.Contribution);
  given += asked.Contribution;
  TWarPlayerState& state = visit.Player().Of<Warrior>().State;
  state.CoinsDonated = state.CoinsDonated + asked.Contribution;
  Push(visit.Channel, war, "attack-contribution", visit.Time,
       {{"allianceId", own},
        {"player", visit.Player().Id},
        {"buffId", std::string(asked.BuffId)},
        {"totalContribution", given}});
  Note(visit, war, Donation, own).Donation = asked.Contribution;
  told.BuffId = asked.BuffId;
  told.TotalContributions = given;
}
static const Answer _donate("/alliancewar/upgradeAttackBuff", &Donate);

static std::vector<TInjectedSkill> SkillsOf(War& war, const std::string& allianceId) {
  std::vector<TInjectedSkill> skills;
  for (const TBuffMap& buff : MapOf(war).IndividualBuffsList) {
    const int32_t given = war.Maps[allianceId].AttackBuffsCoinDonation[buff.Id];
    std::string skill;
    for (const auto& [cost, level] : buff.SkillProgressionMap) {
      if (given >= cost) skill = level.ActiveSkill;
    }
    if (!skill.empty()) skills.emplace_back().InjectedSkill = skill;
  }
  return skills;
}

// ---- Attacks

static void CountDefeat(TWarScore& score, int64_t time) {
  score.Wins = score.Wins + 1;
  score.LastWinTimestamp = time;
}

static void EndAttack(const std::string& nodeId, const TBattleResult& result, TBattleResume& told, Visit& visit) {
  War& war = WarOf(visit);
  if (!IsInvasion(war.Phase) || !TakesPart(war, OwnAlliance(visit))) return;  // it took him too long
  const std::string own = OwnAlliance(visit), enemy = EnemyOf(war, own);
  TWarNodeState& node = war.Maps[enemy].BattleNodes[nodeId];
  TWarCurrentInvasion& invasion = war.Invasions.back();
  TWarScore& score = invasion.AllianceA == own ? *invasion.ScoreA : *invasion.ScoreB;
  Warrior& warrior = visit.Player().Of<Warrior>();
  score.TotalAttempts = score.TotalAttempts + 1;
  warrior.State.IndividualScore->TotalAttempts = warrior.State.IndividualScore->TotalAttempts + 1;
  node.AttackerId = "";
  war.Attacked.erase(nodeId);
  if (result.Stars > 0) {
    node.NumberOfDefeats = node.NumberOfDefeats + 1;
    ++warrior.Invasion.VictoriesPerNode[nodeId];
    warrior.State.CoinsCollected = warrior.State.CoinsCollected + 10;
    CountDefeat(score, visit.Time);
    CountDefeat(*warrior.State.IndividualScore, visit.Time);
  }
  PushNode(visit, war, "end-attack", enemy, nodeId);
  Note(visit, war, AttackFinished, enemy, nodeId).Stars = result.Stars;
  TAllianceWarEndNodeAttackResponse& answer = *told.BattleData->AllianceWarEndNodeAttackResponse;
  answer.UpdatedNode = node;
  answer.PlayerScore = warrior.State.CoinsCollected;
}

// Somebody who never came back from his attack stands in nobody's way for long.
static bool IsAttackedByOther(Visit& visit, const War& war, const std::string& nodeId, const TWarNodeState& node) {
  if (node.AttackerId.empty() || node.AttackerId == visit.Player().Id) return false;
  const auto since = war.Attacked.find(nodeId);
  return since != war.Attacked.end() && visit.Time < since->second + MapOf(war).BattleTimeoutInMillis;
}

static void Attack(const TAllianceWarStartNodeAttackRequest& asked, TBattleParameters& told, Visit& visit) {
  War& war = OwnWar(visit);
  if (!IsInvasion(war.Phase)) Visit::Refuse(ERROR_ALLIANCE_WAR_NOT_INVASION_PHASE);
  const std::string nodeId = asked.NodeId, own = OwnAlliance(visit), enemy = EnemyOf(war, own);
  const TWarNode& config = Find(war, nodeId);
  TWarNodeState& node = war.Maps[enemy].BattleNodes[nodeId];
  if (node.NumberOfDefeats >= DefeatsOf(config)) Visit::Refuse(ERROR_ALLIANCE_WAR_ATTACKS_LIMITS_EXCEEDED);

  OpenBattle battle;
  battle.Mode = Battle::EVadovGameMode::AllianceWars;
  battle.GoesOnAs = {TEBattleType::ALLIANCE_WARS, {{"enemyAlliance", enemy}, {"nodeId", nodeId}}};
  for (const auto& [zone, look] : MapOf(war).WarZoneVisualTemplate->ZoneVisualConfigMap) {
    if (zone == config.WarZone) battle.RegionId = look.RelatedRegion;
  }
  std::vector<TBattleCharacter> attackers;
  for (const std::string& id : asked.AttackTeam) AddFighter(visit, id, attackers);
  if (attackers.empty()) Visit::Refuse(ERROR_ALLIANCE_WAR_MISSING_PARAMETERS);
  const int32_t teams = int32_t(node.DefenderTeams.size()), perTeam = config.WarNodeType->AllowedDefeats;
  const int32_t next = (node.NumberOfDefeats + teams * perTeam - DefeatsOf(config)) / perTeam;
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = node.DefenderTeams.Entries().at(size_t(next)).second;
  battle.Parameters.AttackerInjectedSkills = SkillsOf(war, own);
  battle.Finish = [nodeId](const TBattleResult& result, TBattleResume& told, Visit& visit) {
    EndAttack(nodeId, result, told, visit);
  };
  told = Begin(visit, std::move(battle), [&] {
    if (IsAttackedByOther(visit, war, nodeId, node)) Visit::Refuse(ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE);
    auto& used = visit.Player().Of<Warrior>().Invasion.AlreadyUsedAttackers;
    for (const std::string& id : asked.AttackTeam) {
      if (used.contains(id)) Visit::Refuse(ERROR_ALLIANCE_WAR_CHARACTER_ALREADY_USED, id);
    }
    TakeEnergy(visit, war.Offered.AllianceWarConfig->EnergyId, config.AttackCost);
    for (const std::string& id : asked.AttackTeam) used.insert(id);
    node.AttackerId = visit.Player().Id;
    war.Attacked[nodeId] = visit.Time;
    PushNode(visit, war, "start-attack", enemy, nodeId);
    Note(visit, war, AttackStarted, enemy, nodeId);
  });
}
static const Answer _attack("/alliancewar/startNodeAttack", &Attack);

// ---- Scores, rewards, log

// Those with the most first.
template <class Stats>
static SortedMap<int32_t, std::string> Rank(const Stats& stats, size_t most) {
  std::vector<std::pair<int32_t, std::string>> order;
  for (const auto& [id, one] : stats) order.emplace_back(-one.BattlesWon, id);
  std::ranges::sort(order);
  order.resize(std::min(order.size(), most));
  SortedMap<int32_t, std::string> ranking;
  for (const auto& [won, id] : order) ranking[int32_t(ranking.size()) + 1] = id;
  return ranking;
}

static void TellScore(const TGetAllianceWarOverallScoreRequest& asked, TGetAllianceWarOverallScoreResponse& told,
                      Visit& visit) {
  const War& war = OwnWar(visit);
  for (const TWarCurrentInvasion& invasion : war.Invasions) {
    told.InvasionsResults[invasion.Invasion] = {invasion};
    const int32_t lead = invasion.ScoreA->Wins - invasion.ScoreB->Wins;
    for (const auto& [id, score, isAhead] : {std::tuple(invasion.AllianceA, *invasion.ScoreA, lead > 0),
                                             std::tuple(invasion.AllianceB, *invasion.ScoreB, lead < 0)}) {
      TAllianceStatsEntry& stats = told.AllianceStats[id];
      stats.AllianceId = id;
      stats.BattlesWon = stats.BattlesWon + score.Wins;
      stats.TotalAttempts = stats.TotalAttempts + score.TotalAttempts;
      stats.InvasionsWon = stats.InvasionsWon + int32_t(isAhead);
    }
  }
  for (auto& [id, player] : visit.World.Players) {
    const std::string& alliance = player.Of<Membership>().AllianceId;
    if (!TakesPart(war, alliance)) continue;
    const TWarPlayerState& state = player.Of<Warrior>().State;
    TPlayerStatsEntry& stats = told.PlayerStats[id];
    stats.PlayerId = id;
    stats.PlayerName = player.Name;
    stats.PlayerLevel = player.Level;
    stats.AllianceId = alliance;
    stats.BattlesWon = state.IndividualScore->Wins;
    stats.TotalAttempts = state.IndividualScore->TotalAttempts;
    stats.NodesDefended = state.AssignedNodes;
    stats.CoinsDonated = state.CoinsDonated;
  }
  told.AllianceRanking = Rank(told.AllianceStats, war.Alliances.size());
  told.PlayerRanking = Rank(told.PlayerStats, size_t(std::max<int32_t>(0, asked.MaxPlayers)));
}
static const Answer _score("/alliancewar/overallScore", &TellScore);

static void Claim(TAllianceWarClaimResponse& told, Visit& visit) {
  const War& war = OwnWar(visit);
  auto& isClaimed = visit.Player().Of<Warrior>().IsClaimed;
  if (war.Phase != Phase::Celebration || std::exchange(isClaimed, true))
    Visit::Refuse(ERROR_ALLIANCE_WAR_CLAIM_TIMEOUT);
  TItemDrop& drop = told.ItemDrops.emplace_back();
  drop.ItemId = "gold";
  drop.Amount = 100;
  Give(visit, drop.ItemId, drop.Amount);
}
static const Answer _claim("/alliancewar/claim", &Claim);

static void TellLog(const TAllianceWarLogRequest& asked, TAllianceWarLogResponse& told, Visit& visit) {
  static constexpr size_t page = 20;
  const War& war = OwnWar(visit);
  const std::string own = OwnAlliance(visit);
  for (const TWarLog& entry : war.Log) {
    const bool isSeen = IsInvasion(EAllianceWarsPhase(int32_t(entry.Invasion))) || entry.AllianceId == own;
    if (isSeen && entry.Date < asked.OlderThan && told.WarLogs.size() < page) told.WarLogs.push_back(entry);
  }
  for (int32_t type = 0; asked.SendActions && type <= 10; ++type) {
    TAllianceWarAction& action = told.Actions.emplace_back();
    action.ActionType = type;
    action.LocalizationMap["TITLE"] = "war_log_" + std::to_string(type);
  }
}
static const Answer _log("/alliancewar/log", &TellLog);

}  // namespace Quib::Samples
