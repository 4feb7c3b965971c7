#pragma once

#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/EAllianceWarsPhase.h"
#include "source/Features/AllianceWars/Models/WarNodeStateInfo.h"

namespace Quib {

namespace Client {
struct TWarMapState;
}

// One alliance's map as it is now. Counts of a zone without nodes are 0.
class WarMapStateInfo : public Engine::Object {
 public:
  using Node = Engine::Ref<WarNodeStateInfo>;
  using Wins = std::map<std::string, int32_t>;  // by node
  struct Count {
    int32_t Reached = 0, Total = 0;
    bool operator==(const Count&) const = default;
  };

  const std::string AllianceId;
  const EAllianceWarsPhase Phase;
  const bool IsEnemy;
  std::shared_ptr<WarMapConfig> Config;
  std::shared_ptr<AllianceBuffCache> BuffCache;
  std::vector<Engine::Owned<WarNodeStateInfo>> Nodes;  // by id
  Engine::Event<WarNodeStateInfo&> OnNodeChanged;

  // `enemyWins`: the player's own, on an enemy's map; none: it is his alliance's.
  WarMapStateInfo(std::string allianceId, EAllianceWarsPhase phase, const Client::TWarMapState& record,
                  int64_t serverTime, const Wins* enemyWins = nullptr);
  void SetConfiguration(std::shared_ptr<WarMapConfig> config);
  void FetchBuffContributions(std::shared_ptr<AllianceBuffCache> buffs);
  void BlockDefenders() const;  // the player's characters, as they stand here now

  Node GetNode(const std::string& id) const;  // none: not here
  Node GetPlayerAssignedNode() const;
  Node GetPlayerAssignedNodeByZone(EWarZone zone) const;
  bool IsMaxAssignedNodesReached() const { return GetPlayerAssignedNode() != nullptr; }
  bool HasNodeAssignmentIncomplete(EWarZone zone) const;
  Count GetTotalAndAssignedNodesCount(EWarZone zone) const;  // nodes with defenders
  Count GetTotalAssignedNodesByZone(EWarZone zone) const;    // that hold a team
  Count GetTotalDefeatedTeamsByZone(EWarZone zone) const;
  Count GetTotalTowerNodes() const;  // that stand
  std::vector<Node> GetBuffNodesByZone(EWarZone zone) const;
  std::vector<std::string> GetBuffIdsByZone(EWarZone zone) const;  // each once

 private:
  std::vector<Node> NodesIn(EWarZone zone) const;

  AllianceBuffCache::Donations _attackDonations, _defenseDonations;
};

}  // namespace Quib
