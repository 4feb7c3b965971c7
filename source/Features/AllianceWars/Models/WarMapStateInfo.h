#pragma once

#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

namespace Client {
struct TWarMapState;
}

// One alliance's map as it is now. Counts of a zone without nodes are 0.
class WarMapStateInfo : public Engine::Object {
 public:
  using Node = Engine::Ref<WarNodeStateInfo>;
  struct Count {
    int32_t Reached = 0, Total = 0;
  };

  const std::string AllianceId;
  std::shared_ptr<WarMapConfig> Config;
  std::shared_ptr<AllianceBuffCache> BuffCache;
  std::vector<Engine::Owned<WarNodeStateInfo>> Nodes;  // in the server's order
  Engine::Event<WarNodeStateInfo&> OnNodeChanged;

  // `winsPerNode`: the player's own, on an enemy's map.
  WarMapStateInfo(std::string /*allianceId*/, EAllianceWarsPhase /*phase*/, const Client::TWarMapState& /*record*/,
                  int64_t /*serverTime*/, const std::map<std::string, int32_t>& /*winsPerNode*/ = {}) {
    Engine::NotBuilt("WarMapStateInfo");
  }
  void SetConfiguration(std::shared_ptr<WarMapConfig> /*config*/) {
    Engine::NotBuilt("WarMapStateInfo::SetConfiguration");
  }
  void FetchBuffContributions(std::shared_ptr<AllianceBuffCache> /*buffs*/) {
    Engine::NotBuilt("WarMapStateInfo::FetchBuffContributions");
  }

  Node GetNode(const std::string& /*id*/) const { Engine::NotBuilt("WarMapStateInfo::GetNode"); }  // none: not here
  Node GetPlayerAssignedNode() const { Engine::NotBuilt("WarMapStateInfo::GetPlayerAssignedNode"); }
  Node GetPlayerAssignedNodeByZone(EWarZone /*zone*/) const {
    Engine::NotBuilt("WarMapStateInfo::GetPlayerAssignedNodeByZone");
  }
  bool IsMaxAssignedNodesReached() const { return GetPlayerAssignedNode() != nullptr; }
  bool HasNodeAssignmentIncomplete(EWarZone /*zone*/) const {
    Engine::NotBuilt("WarMapStateInfo::HasNodeAssignmentIncomplete");
  }
  Count GetTotalAndAssignedNodesCount(EWarZone /*zone*/) const {  // that somebody defends
    Engine::NotBuilt("WarMapStateInfo::GetTotalAndAssignedNodesCount");
  }
  Count GetTotalAssignedNodesByZone(EWarZone /*zone*/) const {  // that hold a team
    Engine::NotBuilt("WarMapStateInfo::GetTotalAssignedNodesByZone");
  }
  Count GetTotalDefeatedTeamsByZone(EWarZone /*zone*/) const {
    Engine::NotBuilt("WarMapStateInfo::GetTotalDefeatedTeamsByZone");
  }
  Count GetTotalTowerNodes() const { Engine::NotBuilt("WarMapStateInfo::GetTotalTowerNodes"); }  // that stand
  std::vector<Node> GetBuffNodesByZone(EWarZone /*zone*/) const {
    Engine::NotBuilt("WarMapStateInfo::GetBuffNodesByZone");
  }
  std::vector<std::string> GetBuffIdsByZone(EWarZone /*zone*/) const {  // each once
    Engine::NotBuilt("WarMapStateInfo::GetBuffIdsByZone");
  }
};

}  // namespace Quib
