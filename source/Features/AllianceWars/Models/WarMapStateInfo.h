#pragma once

#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

namespace Client {
struct TWarMapState;
}

// The state of one alliance's map. Counts for a zone without nodes are 0.
class WarMapStateInfo : public Engine::Object {
 public:
  using Node = Engine::Ref<WarNodeStateInfo>;
  using Wins = std::map<std::string, int32_t>;  // number of wins by node id
  struct Count {
    int32_t Reached = 0, Total = 0;
    bool operator==(const Count&) const = default;
  };

  const std::string AllianceId;
  const EAllianceWarsPhase Phase;
  const bool IsEnemy;
  std::shared_ptr<WarMapConfig> Config;
  std::shared_ptr<AllianceBuffCache> BuffCache;
  std::vector<Engine::Owned<WarNodeStateInfo>> Nodes;  // in the server's order
  Engine::Event<WarNodeStateInfo&> OnNodeChanged;
  Engine::Event<int32_t> OnDefeats;  // with the number of new defeats

  // `enemyWins`: the player's wins on an enemy's map; null for the map of the player's alliance.
  WarMapStateInfo(std::string allianceId, EAllianceWarsPhase phase, const Client::TWarMapState& record,
                  int64_t serverTime, const Wins* enemyWins = nullptr);
  void SetConfiguration(std::shared_ptr<WarMapConfig> config);
  void FetchBuffContributions(std::shared_ptr<AllianceBuffCache> buffs);
  void BlockDefenders() const;  // blocks the gadgets of the player's characters on this map

  Node GetNode(const std::string& id) const;  // null if there is none
  Node GetPlayerAssignedNode() const;
  Node GetPlayerAssignedNodeByZone(EWarZone zone) const;
  bool IsMaxAssignedNodesReached() const { return GetPlayerAssignedNode() != nullptr; }
  bool HasNodeAssignmentIncomplete(EWarZone zone) const;
  Count GetTotalAndAssignedNodesCount(EWarZone zone) const;  // Reached: nodes with defenders
  Count GetTotalAssignedNodesByZone(EWarZone zone) const;    // Reached: nodes that hold a team
  Count GetTotalDefeatedTeamsByZone(EWarZone zone) const;
  Count GetTotalTowerNodes() const;  // Reached: towers that stand
  std::vector<Node> GetBuffNodesByZone(EWarZone zone) const;
  std::vector<std::string> GetBuffIdsByZone(EWarZone zone) const;  // each once

 private:
  std::vector<Node> NodesIn(EWarZone zone) const;

  AllianceBuffCache::Donations _attackDonations, _defenseDonations;
};

}  // namespace Quib
