// Attacks on the nodes of an enemy's map: by players, who fight a battle, and by residents.

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Residents.h"
#include "app/samples/server/WarActions.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

// Added to the player's CoinsCollected in CountCoins, and given as items in EndBattle. Residents
// only get the former.
static constexpr int32_t _coinsForVictory = 10;

// EndAttack caps the count at this same limit, so a beaten node stays exactly on it.
static bool IsBeaten(const War& war, const std::string& nodeId, const TWarNodeState& node) {
  return node.NumberOfDefeats >= DefeatsOf(NodeOf(war, nodeId));
}

// ---- Buffs of both sides

static std::vector<TInjectedSkill> SkillsOfAttackers(War& war, const std::string& allianceId) {
  std::vector<TInjectedSkill> skills;
  for (const TBuffMap& buff : MapOf(war).IndividualBuffsList) {
    const int32_t given = war.Maps[allianceId].AttackBuffsCoinDonation[buff.Id];
    std::string skill;
    // The last level that the donations cover wins, which relies on the levels coming in order of
    // cost. With costs of 100, 200 and 300, a donation of 250 gives the skill of 200.
    for (const auto& [cost, level] : buff.SkillProgressionMap) {
      if (given >= cost) skill = level.ActiveSkill;
    }
    // Stays empty if the donations don't reach the first level; the buff is then left out.
    if (!skill.empty()) skills.emplace_back().InjectedSkill = skill;
  }
  return skills;
}

// Collects the buffs of a node and of all nodes on the paths to it. A beaten node gives weaker buffs, and so do the
// nodes before it on the path.
static void CollectBuffs(War& war, const std::string& allianceId, const std::string& nodeId, bool isCutOff,
                         std::map<std::string, std::string>& skills) {
  // Paths lead forwards, so the nodes before this one are found by searching all nodes for a path
  // that ends here. The recursion ends at nodes that no path leads to, so the map must not contain
  // a circle.
  const TWarNode& config = NodeOf(war, nodeId);
  // Weakness is handed on to the nodes before. If A leads to B and B to C, and only B is beaten,
  // an attack on C meets the strong buff of C but the weak ones of B and A.
  const bool isWeak = isCutOff || IsBeaten(war, nodeId, war.Maps[allianceId].BattleNodes[nodeId]);
  for (const auto& [cost, level] : config.NodeBuffId->SkillProgressionMap) {
    std::string& skill = skills[config.NodeBuffId->Id];
    // Nodes can share a buff, and a node can be reached by several paths, but each buff counts
    // once. A weak skill only fills an empty place, while a strong one replaces what is there, so
    // the order of the paths can't turn a strong buff into a weak one.
    if (skill.empty() || !isWeak) skill = isWeak ? level.InactiveSkill : level.ActiveSkill;
  }
  for (const TWarNode& parent : MapOf(war).WarNodesList) {
    const std::vector<std::string>& paths = parent.Paths;
    if (std::ranges::find(paths, nodeId) != paths.end()) CollectBuffs(war, allianceId, parent.Id, isWeak, skills);
  }
}
static std::vector<TInjectedSkill> SkillsOfDefenders(War& war, const std::string& allianceId,
                                                     const std::string& nodeId) {
  std::map<std::string, std::string> byBuff;
  CollectBuffs(war, allianceId, nodeId, false, byBuff);
  std::vector<TInjectedSkill> skills;
  for (const auto& [buff, skill] : byBuff) {
    if (!skill.empty()) skills.emplace_back().InjectedSkill = skill;
  }
  return skills;
}

// ---- Results of an attack

static void CountVictory(TWarScore& score, int32_t points, int64_t time) {
  score.Wins = score.Wins + points;
  score.LastWinTimestamp = time;
}
static void CountDefense(TWarScore& score) { score.SuccessfulDefenses = score.SuccessfulDefenses + 1; }

static void CountCoins(const WarAction& action, const std::string& own) {
  TWarPlayerState& state = action.Player.Of<Warrior>().State;
  const int32_t before = state.CoinsCollected;
  state.CoinsCollected = before + _coinsForVictory;
  for (const auto& milestone : action.War.Offered.AllianceWarConfig->Milestones) {
    // Only milestones above the old sum and up to the new one are logged, so none is logged twice.
    // Going from 40 to 50 logs a milestone at 50; going from 50 to 60 doesn't log it again.
    if (milestone.MilestoneScore <= before || milestone.MilestoneScore > state.CoinsCollected) continue;
    action.Note(Milestone, own).Milestone = milestone.MilestoneScore;
  }
}

// Ends an attack. Without stars the defence has won.
static void EndAttack(const WarAction& action, World& world, const std::string& own, const std::string& nodeId,
                      int32_t stars) {
  War& war = action.War;
  const std::string enemy = EnemyOf(war, own);
  const TWarNode& config = NodeOf(war, nodeId);
  TWarNodeState& node = war.Maps[enemy].BattleNodes[nodeId];
  TWarCurrentInvasion& pair = PairOf(war, own);
  // The pair holds both scores, and the side of the own alliance decides which one is the
  // attacker's and which the defender's.
  const bool isA = pair.AllianceA == own;
  TWarScore &score = isA ? *pair.ScoreA : *pair.ScoreB, &others = isA ? *pair.ScoreB : *pair.ScoreA;
  Warrior& warrior = action.Player.Of<Warrior>();
  score.TotalAttempts = score.TotalAttempts + 1;
  warrior.State.IndividualScore->TotalAttempts = warrior.State.IndividualScore->TotalAttempts + 1;
  // Both traces of the attack are removed before the push below, so that the news show the node as
  // free.
  node.AttackerId = "";
  war.Attacked.erase({enemy, nodeId});
  // Has to be read before the count goes up. Only the victory that reaches the limit destroys the
  // node; another one that ends later finds it beaten already and earns no bombs.
  const bool wasBeaten = IsBeaten(war, nodeId, node);
  if (stars > 0) {
    node.NumberOfDefeats = std::min(node.NumberOfDefeats + 1, DefeatsOf(config));
    ++warrior.Invasion.VictoriesPerNode[nodeId];
    CountVictory(*warrior.State.IndividualScore, 1, action.Time);
  } else {
    CountDefense(others);
    // The defender may not be among the players. The alliance's defence is counted all the same.
    const auto defender = world.Players.find(node.DefenderId);
    if (defender != world.Players.end()) CountDefense(*defender->second.Of<Warrior>().State.IndividualScore);
  }
  const bool isDestroyed = !wasBeaten && IsBeaten(war, nodeId, node);
  // The alliance gets the bombs on top of its point, the player's own score doesn't: with 3 bombs,
  // the last victory over a node counts 4 for the alliance and 1 for the player.
  if (stars > 0)
    CountVictory(score, 1 + (isDestroyed ? int32_t(config.WarNodeType->BombAmountOnDestroy) : 0), action.Time);
  // Comes after all changes to the node, since Push sends its state, and before the notes, since
  // they take their date from the last news.
  action.Push("end-attack", enemy, nodeId);
  action.Note(AttackFinished, enemy, nodeId).Stars = stars;
  if (isDestroyed) action.Note(Exhausted, enemy, nodeId);
  if (stars > 0) CountCoins(action, own);
}

// AttackerOf needs both records: the id on the node and the time in Attacked. They are set before
// the push, so that the news already name the attacker.
static void BeginAttack(const WarAction& action, const std::string& enemy, const std::string& nodeId) {
  action.War.Maps[enemy].BattleNodes[nodeId].AttackerId = action.Player.Id;
  action.War.Attacked[{enemy, nodeId}] = action.Time;
  action.Push("start-attack", enemy, nodeId);
  action.Note(AttackStarted, enemy, nodeId);
}

// ---- Players

using Invasion = std::pair<int64_t, EAllianceWarsPhase>;  // the time when the war was opened, and the phase
// The phase alone would come again in the next war; together with the opening time it identifies
// one invasion.
static Invasion InvasionOf(const War& war) { return {war.Opened, war.Phase}; }

static void EndBattle(const Invasion& invasion, const std::string& nodeId, const TBattleResult& result,
                      TBattleResume& response, ServerCall& call) {
  War& war = WarOf(call);
  const std::string own = OwnAllianceId(call);
  // WarOf may just have moved the war on, so the comparison comes after it. A result that comes
  // too late changes no score and brings no coins.
  if (InvasionOf(war) != invasion || !TakesPart(war, own)) return;  // the invasion ended during the battle
  EndAttack(ActionOf(call, war), call.World, own, nodeId, result.Stars);
  if (result.Stars > 0) Give(call, war.Offered.AllianceWarConfig->WarCoin, _coinsForVictory);
  TAllianceWarEndNodeAttackResponse& attack = *response.BattleData->AllianceWarEndNodeAttackResponse;
  // Read after EndAttack, so the response contains the new number of defeats and the new coins.
  attack.UpdatedNode = war.Maps[EnemyOf(war, own)].BattleNodes[nodeId];
  attack.PlayerScore = call.Player().Of<Warrior>().State.CoinsCollected;
}

// Prepares the whole battle first. What costs the player something or blocks the node happens in
// the function given to Begin, after its own checks.
static void Attack(const TAllianceWarStartNodeAttackRequest& request, TBattleParameters& response, ServerCall& call) {
  War& war = OwnWar(call);
  if (!IsInvasion(war.Phase)) ServerCall::Refuse(ERROR_ALLIANCE_WAR_NOT_INVASION_PHASE);
  const std::string nodeId = request.NodeId, own = OwnAllianceId(call), enemy = EnemyOf(war, own);
  const TWarNode& config = NodeOf(war, nodeId);
  TWarNodeState& node = war.Maps[enemy].BattleNodes[nodeId];
  if (IsBeaten(war, nodeId, node)) ServerCall::Refuse(ERROR_ALLIANCE_WAR_ATTACKS_LIMITS_EXCEEDED);

  OpenBattle battle;
  // In the next invasion it's a different attack.
  battle.Call = std::to_string(war.Opened) + Engine::EnumName(war.Phase);
  battle.Mode = Battle::EVadovGameMode::AllianceWars;
  battle.ResumeData = {TEBattleType::ALLIANCE_WARS, {{"enemyAlliance", enemy}, {"nodeId", nodeId}}};
  // The battle takes place in the region that belongs to the node's zone.
  for (const auto& [zone, look] : MapOf(war).WarZoneVisualTemplate->ZoneVisualConfigMap) {
    if (zone == config.WarZone) battle.RegionId = look.RelatedRegion;
  }
  std::vector<TBattleCharacter> attackers;
  for (const std::string& id : request.AttackTeam) AddFighter(call, id, attackers);
  if (attackers.empty()) ServerCall::Refuse(ERROR_ALLIANCE_WAR_MISSING_PARAMETERS);
  const int32_t teams = int32_t(node.DefenderTeams.size()), perTeam = config.WarNodeType->AllowedDefeats;
  // Finds the team whose turn it is. With 3 teams, Hp 3 and 5 defeats per team, 7 defeats give (7
  // + 15 - 15) / 5 = 1, the second team. With only 2 teams the missing one must already be counted
  // as beaten: 12 defeats give (12 + 10 - 15) / 5 = 1, the last team, and fewer than 5 would give
  // no valid place.
  const int32_t next = (node.NumberOfDefeats + teams * perTeam - DefeatsOf(config)) / perTeam;
  battle.Parameters.Attackers = std::move(attackers);
  battle.Parameters.Defenders = node.DefenderTeams.Entries().at(size_t(next)).second;
  battle.Parameters.AttackerInjectedSkills = SkillsOfAttackers(war, own);
  battle.Parameters.DefenderInjectedSkills = SkillsOfDefenders(war, enemy, nodeId);
  // The node and the invasion are captured by value, because the battle ends in a later call, when
  // the variables of this one are gone.
  battle.Finish = [nodeId, invasion = InvasionOf(war)](const TBattleResult& result, TBattleResume& response,
                                                       ServerCall& call) {
    EndBattle(invasion, nodeId, result, response, call);
  };
  // Captures by reference, so Begin has to run it before this method returns.
  response = Begin(call, std::move(battle), [&] {
    const std::string attacker = AttackerOf(war, enemy, nodeId, call.Time);
    // The player's own unfinished attack doesn't block the node.
    if (!attacker.empty() && attacker != call.Player().Id) {
      ServerCall::Refuse(ERROR_ALLIANCE_WAR_FAIL_TO_SET_ATTACKER_ON_NODE);
    }
    auto& used = call.Player().Of<Warrior>().Invasion.AlreadyUsedAttackers;
    // The whole team is checked before energy is taken or anyone is marked as used, so a refusal
    // for one character leaves the others available.
    for (const std::string& id : request.AttackTeam) {
      if (used.contains(id)) ServerCall::Refuse(ERROR_ALLIANCE_WAR_CHARACTER_ALREADY_USED, id);
    }
    TakeEnergy(call, war.Offered.AllianceWarConfig->EnergyId, config.AttackCost);
    // Marked only once the energy is paid. From here on these characters can't attack again while
    // they are in this set, whatever the result.
    for (const std::string& id : request.AttackTeam) used.insert(id);
    BeginAttack(ActionOf(call, war), enemy, nodeId);
  });
}
static const Endpoint _attack("/alliancewar/startNodeAttack", &Attack);

// ---- Residents

static std::vector<ServerPlayer*> ResidentsIn(World& world, const std::string& allianceId) {
  std::vector<ServerPlayer*> residents;
  for (const TAlliancePlayer& member : FactsIn(world, allianceId).Players) {
    // Members who aren't among the players are skipped, so the pointers are never null. They point
    // into world.Players and are meant for immediate use.
    const auto player = world.Players.find(member.Id);
    if (player != world.Players.end() && IsResident(player->second)) residents.push_back(&player->second);
  }
  return residents;
}

// Residents win two out of three attacks.
void MoveResidents(World& world, RealtimeService& channel, int64_t time) {
  War& war = world.Of<War>();
  if (!IsInvasion(war.Phase)) return;
  // Two moves make one attack: an even one begins it, the next one ends it. Moves 4 and 5 both
  // give attack 2, so the same resident is picked as long as the list of residents stays the same.
  // The counter goes up once per call, not per alliance.
  const auto move = size_t(war.ResidentMoves++), attack = move / 2;
  for (const std::string& own : war.Alliances) {
    const std::vector<ServerPlayer*> residents = ResidentsIn(world, own);
    if (residents.empty()) continue;
    const WarAction action{channel, war, time, *residents[attack % residents.size()]};
    const std::string enemy = EnemyOf(war, own);
    // The ids are collected first, because beginning or ending an attack changes the nodes.
    std::vector<std::string> open, begun;
    for (const auto& [id, node] : war.Maps[enemy].BattleNodes) {
      // Compares the id on the node and not AttackerOf, so an attack that has passed its time
      // limit is still found and ended.
      if (node.AttackerId == action.Player.Id) begun.push_back(id);
      if (AttackerOf(war, enemy, id, time).empty() && !IsBeaten(war, id, node)) open.push_back(id);
    }
    if (move % 2 == 0 && !open.empty()) BeginAttack(action, enemy, open[attack % open.size()]);
    // Attacks 0 and 1 end with 2 stars, attack 2 with none, then it starts over.
    if (move % 2 == 1 && !begun.empty()) EndAttack(action, world, own, begun[0], attack % 3 == 2 ? 0 : 2);
  }
}

}  // namespace Quib::Samples
