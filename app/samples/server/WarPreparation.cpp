// The preparation before the first invasion, and the buffs that members can pay for at any time.

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/Battles.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/WarActions.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;
using Phase = EAllianceWarsPhase;

// ---- Preparing the nodes

static TWarNodeState& OwnNode(ServerCall& call, War& war, const std::string& nodeId) {
  if (war.Phase != Phase::Preparation) ServerCall::Refuse(ERROR_ALLIANCE_WAR_NOT_PREPARATION_PHASE);
  NodeOf(war, nodeId);
  return war.Maps[OwnAllianceId(call)].BattleNodes[nodeId];
}

static void Assign(const TAllianceWarAssignTeamOnNodeRequest& request, TAllianceWarAssignTeamOnNodeResponse& response,
                   ServerCall& call) {
  War& war = OwnWar(call);
  const std::string own = OwnAllianceId(call), player = call.Player().Id;
  TWarNodeState& node = OwnNode(call, war, request.NodeId);
  const bool isOwn = node.DefenderId == player;
  if (!isOwn && !node.DefenderId.empty()) ServerCall::Refuse(ERROR_ALLIANCE_WAR_NODE_ALREADY_DEFENDED);
  RequireWarRole(call, node.MinimumDefenderRoleId);
  for (const auto& [id, other] : war.Maps[own].BattleNodes) {
    if (other.DefenderId == player && id != request.NodeId) ServerCall::Refuse(ERROR_ALLIANCE_WAR_MAX_NODE_ASSIGNMENT);
  }
  if (request.DefenderTeams.empty() ||
      int32_t(request.DefenderTeams.size()) > NodeOf(war, request.NodeId).WarNodeType->Hp) {
    ServerCall::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
  }
  SortedSet<std::string> used;
  TWarNodeState assigned = node;
  assigned.DefenderTeams.clear();
  for (const auto& [number, ids] : request.DefenderTeams) {
    if (ids.empty()) ServerCall::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
    for (const std::string& id : ids) {
      if (!used.insert(id)) ServerCall::Refuse(ERROR_ALLIANCE_WAR_CHARACTER_ALREADY_USED, id);
      AddFighter(call, id, assigned.DefenderTeams[number]);
    }
  }
  assigned.DefenderId = player;
  node = assigned;
  call.Player().Of<Warrior>().State.AssignedNodes = 1;
  call.Player().Of<Warrior>().State.AlreadyUsedDefenders = used;
  ActionOf(call, war).Push(isOwn ? "update-team" : "assign-team", own, request.NodeId);
  if (!isOwn) ActionOf(call, war).Note(Assigned, own, request.NodeId);
  response.UpdatedState = node;
}
static const Endpoint _assign("/alliancewar/assignTeamOnNode", &Assign);

static void Remove(const TAllianceWarRemoveDefendersRequest& request, TAllianceWarRemoveDefendersResponse& response,
                   ServerCall& call) {
  War& war = OwnWar(call);
  TWarNodeState& node = OwnNode(call, war, request.NodeId);
  const std::string defender = node.DefenderId;
  if (defender.empty() || defender != request.DefenderId)
    ServerCall::Refuse(ERROR_ALLIANCE_WAR_REMOVE_DEFENDER_FROM_NODE);
  if (defender != call.Player().Id) RequireWarRole(call, Role::Officer);
  TWarPlayerState& state = call.World.Players.at(defender).Of<Warrior>().State;
  state.AssignedNodes = 0;
  state.AlreadyUsedDefenders = {};
  node.DefenderId = "";
  node.DefenderTeams = {};
  ActionOf(call, war).Push("remove-team", OwnAllianceId(call), request.NodeId);
  ActionOf(call, war).Note(Cleared, OwnAllianceId(call), request.NodeId).OfficerId = call.Player().Id;
  response.UpdatedState = node;
}
static const Endpoint _remove("/alliancewar/removeTeamOnNode", &Remove);

static void Reorder(const TAllianceWarReorderTeamsRequest& request, TAllianceWarReorderTeamsResponse& response,
                    ServerCall& call) {
  War& war = OwnWar(call);
  TWarNodeState& node = OwnNode(call, war, request.NodeId);
  SortedMap<int32_t, std::vector<TBattleCharacter>> teams;
  for (const int32_t number : request.TeamsOrder) {
    if (node.DefenderTeams.contains(number)) teams[int32_t(teams.size()) + 1] = node.DefenderTeams.at(number);
  }
  const bool isEachOnce = SortedSet<int32_t>(request.TeamsOrder).size() == node.DefenderTeams.size();
  if (node.DefenderId != call.Player().Id || teams.size() != node.DefenderTeams.size() || !isEachOnce) {
    ServerCall::Refuse(ERROR_ALLIANCE_WAR_INVALID_NODE_ASSIGNMENT);
  }
  node.DefenderTeams = teams;
  ActionOf(call, war).Push("update-team", OwnAllianceId(call), request.NodeId);
  response.UpdatedState = node;
}
static const Endpoint _reorder("/alliancewar/reorderTeams", &Reorder);

static void SetLowestRole(const TAllianceWarUnlockNodeRequest& request, TAllianceWarUnlockNodeResponse& response,
                          ServerCall& call) {
  War& war = OwnWar(call);
  TWarNodeState& node = OwnNode(call, war, request.NodeId);
  RequireWarRole(call, Role::Officer);
  node.MinimumDefenderRoleId = request.RoleId;
  ActionOf(call, war).Push("unlock-node", OwnAllianceId(call), request.NodeId);
  ActionOf(call, war).Note(Unlocked, OwnAllianceId(call), request.NodeId).OfficerId = call.Player().Id;
  response.UpdatedState = node;
}
static const Endpoint _lowestRole("/alliancewar/unlockNodeForRole", &SetLowestRole);

// ---- Buffs of the attackers

static int32_t TotalFor(const TBuffMap& buff) {
  return buff.SkillProgressionMap.empty() ? 0 : buff.SkillProgressionMap.Entries().back().first;
}

static void Donate(const TAllianceWarBuffRequest& request, TAllianceWarBuffResponse& response, ServerCall& call) {
  War& war = OwnWar(call);
  const std::string own = OwnAllianceId(call);
  const std::vector<TBuffMap>& buffs = MapOf(war).IndividualBuffsList;
  const auto buff = std::ranges::find_if(buffs, [&](const TBuffMap& one) { return one.Id == request.BuffId; });
  if (buff == buffs.end() || request.Contribution < 1) ServerCall::Refuse(ERROR_ALLIANCE_WAR_INVALID_BUFF_CONTRIBUTION);
  int32_t& given = war.Maps[own].AttackBuffsCoinDonation[request.BuffId];
  const int32_t taken = std::min(int32_t(request.Contribution), TotalFor(*buff) - given);  // at most the missing amount
  if (taken <= 0) ServerCall::Refuse(ERROR_ALLIANCE_WAR_ATTACK_BUFF_ALREADY_FULL);
  Take(call, war.Offered.AllianceWarConfig->WarCoin, taken);
  given += taken;
  TWarPlayerState& state = call.Player().Of<Warrior>().State;
  state.CoinsDonated = state.CoinsDonated + taken;
  PushWarNews(call.Channel, war, "attack-contribution", call.Time,
              {{"allianceId", own},
               {"player", call.Player().Id},
               {"buffId", std::string(request.BuffId)},
               {"totalContribution", given}});
  ActionOf(call, war).Note(Donation, own).Donation = taken;
  response.BuffId = request.BuffId;
  response.TotalContributions = given;
}
static const Endpoint _donate("/alliancewar/upgradeAttackBuff", &Donate);

}  // namespace Quib::Samples
