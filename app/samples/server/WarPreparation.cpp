// The preparation before the first invasion, and the buffs that members can pay for at any time.

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/WarDeeds.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Phase = EAllianceWarsPhase;

// ---- Preparing the nodes

static TWarNodeState& OwnNode(Visit& visit, War& war, const std::string& nodeId) {
  if (war.Phase != Phase::Preparation) Visit::Refuse(ERROR_ALLIANCE_WAR_NOT_PREPARATION_PHASE);
  NodeOf(war, nodeId);
  return war.Maps[OwnAlliance(visit)].BattleNodes[nodeId];
}

static void Assign(const TAllianceWarAssignTeamOnNodeRequest& asked, TAllianceWarAssignTeamOnNodeResponse& told,
                   Visit& visit) {
  War& war = OwnWar(visit);
  const std::string own = OwnAlliance(visit), player = visit.Player().Id;
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  const bool isHis = node.DefenderId == player;
  if (!isHis && !node.DefenderId.empty()) Visit::Refuse(ERROR_ALLIANCE_WAR_NODE_ALREADY_DEFENDED);
  RequireWarRole(visit, node.MinimumDefenderRoleId);
  for (const auto& [id, other] : war.Maps[own].BattleNodes) {
    if (other.DefenderId == player && id != asked.NodeId) Visit::Refuse(ERROR_ALLIANCE_WAR_MAX_NODE_ASSIGNMENT);
  }
  if (asked.DefenderTeams.empty() || int32_t(asked.DefenderTeams.size()) > NodeOf(war, asked.NodeId).WarNodeType->Hp) {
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
  DeedOf(visit, war).Tell(isHis ? "update-team" : "assign-team", own, asked.NodeId);
  if (!isHis) DeedOf(visit, war).Note(Assigned, own, asked.NodeId);
  told.UpdatedState = node;
}
static const Answer _assign("/alliancewar/assignTeamOnNode", &Assign);

static void Remove(const TAllianceWarRemoveDefendersRequest& asked, TAllianceWarRemoveDefendersResponse& told,
                   Visit& visit) {
  War& war = OwnWar(visit);
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  const std::string defender = node.DefenderId;
  if (defender.empty() || defender != asked.DefenderId) Visit::Refuse(ERROR_ALLIANCE_WAR_REMOVE_DEFENDER_FROM_NODE);
  if (defender != visit.Player().Id) RequireWarRole(visit, 1);
  TWarPlayerState& state = visit.World.Players.at(defender).Of<Warrior>().State;
  state.AssignedNodes = 0;
  state.AlreadyUsedDefenders = {};
  node.DefenderId = "";
  node.DefenderTeams = {};
  DeedOf(visit, war).Tell("remove-team", OwnAlliance(visit), asked.NodeId);
  DeedOf(visit, war).Note(Cleared, OwnAlliance(visit), asked.NodeId).OfficerId = visit.Player().Id;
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
  const bool isEachOnce = SortedSet<int32_t>(asked.TeamsOrder).size() == node.DefenderTeams.size();
  if (node.DefenderId != visit.Player().Id || teams.size() != node.DefenderTeams.size() || !isEachOnce) {
    Visit::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
  }
  node.DefenderTeams = teams;
  DeedOf(visit, war).Tell("update-team", OwnAlliance(visit), asked.NodeId);
  told.UpdatedState = node;
}
static const Answer _reorder("/alliancewar/reorderTeams", &Reorder);

static void SetLowestRole(const TAllianceWarUnlockNodeRequest& asked, TAllianceWarUnlockNodeResponse& told,
                          Visit& visit) {
  War& war = OwnWar(visit);
  TWarNodeState& node = OwnNode(visit, war, asked.NodeId);
  RequireWarRole(visit, 1);
  node.MinimumDefenderRoleId = asked.RoleId;
  DeedOf(visit, war).Tell("unlock-node", OwnAlliance(visit), asked.NodeId);
  DeedOf(visit, war).Note(Unlocked, OwnAlliance(visit), asked.NodeId).OfficerId = visit.Player().Id;
  told.UpdatedState = node;
}
static const Answer _lowestRole("/alliancewar/unlockNodeForRole", &SetLowestRole);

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
  const int32_t taken = std::min(int32_t(asked.Contribution), TotalFor(*buff) - given);  // at most the missing amount
  if (taken <= 0) Visit::Refuse(ERROR_ALLIANCE_WAR_ATTACK_BUFF_ALREADY_FULL);
  Take(visit, war.Offered.AllianceWarConfig->WarCoin, taken);
  given += taken;
  TWarPlayerState& state = visit.Player().Of<Warrior>().State;
  state.CoinsDonated = state.CoinsDonated + taken;
  PushWarNews(visit.Channel, war, "attack-contribution", visit.Time,
              {{"allianceId", own},
               {"player", visit.Player().Id},
               {"buffId", std::string(asked.BuffId)},
               {"totalContribution", given}});
  DeedOf(visit, war).Note(Donation, own).Donation = taken;
  told.BuffId = asked.BuffId;
  told.TotalContributions = given;
}
static const Answer _donate("/alliancewar/upgradeAttackBuff", &Donate);

}  // namespace Quib::Samples
