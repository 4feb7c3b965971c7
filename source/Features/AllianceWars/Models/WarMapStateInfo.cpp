#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

#include <algorithm>

#include "protocol/player_gadgets.h"
#include "protocol/war_state.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Node = WarMapStateInfo::Node;
using Count = WarMapStateInfo::Count;

static bool IsPlayers(const WarNodeStateInfo& node) { return node.IsAssignedBy(AccountSystem::Instance().Owner()); }

WarMapStateInfo::WarMapStateInfo(std::string allianceId, EAllianceWarsPhase phase, const Client::TWarMapState& record,
                                 int64_t serverTime, const Wins* enemyWins)
    : AllianceId(std::move(allianceId)),
      Phase(phase),
      IsEnemy(enemyWins != nullptr),
      _attackDonations(record.AttackBuffsCoinDonation),
      _defenseDonations(record.DefenseBuffsCoinDonation) {
  for (const auto& [id, node] : record.BattleNodes) {
    Nodes.push_back(Engine::MakeOwned<WarNodeStateInfo>(id, *this, node, serverTime));
    if (enemyWins && enemyWins->contains(id)) Nodes.back()->PlayerWins = enemyWins->at(id);
  }
}

void WarMapStateInfo::SetConfiguration(std::shared_ptr<WarMapConfig> config) {
  Config = std::move(config);
  if (!Config) return;
  for (const auto& node : Nodes) node->SetConfiguration(Config->GetNodeConfig(node->Id));
  std::erase_if(Nodes, [](const auto& node) { return !node->Config; });  // the map's set-up doesn't know them
  for (const auto& node : Nodes) {
    for (const std::string& id : node->Config->ConnectedNodeIds) {
      if (const Node child = GetNode(id)) child->Parents.push_back(*node);
    }
  }
}

void WarMapStateInfo::FetchBuffContributions(std::shared_ptr<AllianceBuffCache> buffs) {
  BuffCache = std::move(buffs);
  BuffCache->FetchDefenseBuffContribution(_defenseDonations);
  BuffCache->FetchAttackBuffContribution(_attackDonations);
}

// The gadgets of defenders can't be changed until the war is over. Updates may be lost or arrive in any order, so the
// blocked defenders are determined again from the whole map.
void WarMapStateInfo::BlockDefenders() const {
  const Engine::Ref<GadgetService> gadgets = ServiceLookup();
  if (!gadgets) return;
  gadgets->UnblockAllToons(Client::TEBlockedReason::ALLIANCE_WARS_DEFENDERS);
  if (Phase < EAllianceWarsPhase::Preparation || Phase > EAllianceWarsPhase::Invasion3) return;
  for (const auto& node : Nodes) {
    if (!IsPlayers(*node)) continue;
    for (const auto& team : node->DefenderTeams) {
      gadgets->BlockToons(team->CharacterIds, Client::TEBlockedReason::ALLIANCE_WARS_DEFENDERS);
    }
  }
}

// ---- Looking up

template <class Nodes, class Predicate>
static Node FindNode(const Nodes& nodes, Predicate matches) {
  for (const auto& node : nodes) {
    if (matches(*node)) return *node;
  }
  return {};
}
Node WarMapStateInfo::GetNode(const std::string& id) const {
  return FindNode(Nodes, [&](const WarNodeStateInfo& node) { return node.Id == id; });
}
Node WarMapStateInfo::GetPlayerAssignedNode() const { return FindNode(Nodes, &IsPlayers); }
Node WarMapStateInfo::GetPlayerAssignedNodeByZone(EWarZone zone) const { return FindNode(NodesIn(zone), &IsPlayers); }

std::vector<Node> WarMapStateInfo::NodesIn(EWarZone zone) const {
  std::vector<Node> found;
  for (const auto& node : Nodes) {
    if (node->Config && node->Config->WarZone == zone) found.emplace_back(*node);
  }
  return found;
}

std::vector<Node> WarMapStateInfo::GetBuffNodesByZone(EWarZone zone) const {
  std::vector<Node> found = NodesIn(zone);
  std::erase_if(found, [](const Node& node) { return !node->HasDefenseBuff(); });
  return found;
}
std::vector<std::string> WarMapStateInfo::GetBuffIdsByZone(EWarZone zone) const {
  std::vector<std::string> ids;
  for (const Node& node : GetBuffNodesByZone(zone)) {
    if (std::ranges::find(ids, node->Config->DefenseBuffId) == ids.end()) ids.push_back(node->Config->DefenseBuffId);
  }
  return ids;
}

// ---- Counting

template <class Predicate>
static Count CountNodes(const std::vector<Node>& nodes, Predicate matches) {
  return {int32_t(std::ranges::count_if(nodes, [&](const Node& node) { return matches(*node); })),
          int32_t(nodes.size())};
}

bool WarMapStateInfo::HasNodeAssignmentIncomplete(EWarZone zone) const {
  return FindNode(NodesIn(zone), [](const auto& node) { return node.IsAssigned() && !node.IsAssignComplete(); }) !=
         nullptr;
}
Count WarMapStateInfo::GetTotalAndAssignedNodesCount(EWarZone zone) const {
  return CountNodes(NodesIn(zone), [](const auto& node) { return node.IsAssigned(); });
}
Count WarMapStateInfo::GetTotalAssignedNodesByZone(EWarZone zone) const {
  return CountNodes(NodesIn(zone), [](const auto& node) { return !node.DefenderTeams.empty(); });
}
Count WarMapStateInfo::GetTotalDefeatedTeamsByZone(EWarZone zone) const {
  Count count;
  for (const Node& node : NodesIn(zone)) {
    count.Reached += node->NumberOfDefeats;
    count.Total += node->Config->TotalDefeatsPerNode();
  }
  return count;
}
Count WarMapStateInfo::GetTotalTowerNodes() const {
  std::vector<Node> towers;
  for (const auto& node : Nodes) {
    if (node->Config && node->Config->NodeType == ENodeType::Tower) towers.emplace_back(*node);
  }
  return CountNodes(towers, [](const auto& node) { return !node.IsBeaten(); });
}

}  // namespace Quib
