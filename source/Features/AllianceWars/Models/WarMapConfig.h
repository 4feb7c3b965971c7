#pragma once

#include <map>

#include "source/Features/Alliance/AllianceEnumerations.h"
#include "source/Features/AllianceWars/AllianceWarsMessages.h"

namespace Quib {

namespace Client {
struct TWarMap;
struct TWarNode;
struct TWarZoneVisualTemplate;
}  // namespace Client
class AllianceBuffCache;
class BuffMap;
class BuffPool;
class StageRestrictions;
class WarMapConfig;
class WarZoneDistributionTemplateData;

ENUM(ENodeType, Ship = 0, Tower = 1, Cannon = 2);

// A node of a war's map as it was set up.
class WarNodeConfig : public Engine::Object {
 public:
  using Nodes = std::vector<Engine::Ref<WarNodeConfig>>;

  std::string Id, Title;  // the title is a key
  EWarZone WarZone = EWarZone::Center;
  int32_t Order = 0;                                    // its place on the band
  std::string WarNodeBandId, AnchorDistributionParent;  // where the node is drawn
  std::vector<std::string> ConnectedNodeIds;            // the nodes to which lines lead from here
  std::shared_ptr<StageRestrictions> DefenderRestrictions, AttackerRestrictions;  // null if there is none
  int32_t MaxAllowedTeams = 0, DefeatsPerTeam = 0;
  int32_t BonusBombsOnDestroy = 0, AttackCost = 0;  // AttackCost is in war energy
  ENodeType NodeType = ENodeType::Ship;
  ERoleInAlliance MinimumRole = ERoleInAlliance::Member;  // who may defend the node until it is unlocked
  std::string DefenseBuffId;                              // "" if there is none
  const Engine::Ref<Quib::WarMapConfig> WarMapConfig;

  WarNodeConfig(const Client::TWarNode& record, Quib::WarMapConfig& map);
  void UpdateNodeConnections();  // call it once the map has all its nodes
  bool HasDefenseBuff() const { return !DefenseBuffId.empty(); }
  int32_t TotalDefeatsPerNode() const { return MaxAllowedTeams * DefeatsPerTeam; }
  float PartsOfBar() const { return float(TotalDefeatsPerNode()) / 255; }  // one for each defeat; see BarMarksBinding
  bool IsRoleRestricted() const { return MinimumRole < ERoleInAlliance::Member; }
  bool IsNodeConnected(const std::string& nodeId) const;
  // All nodes with a buff on the paths to this node, or on the paths from it, the farthest first.
  Nodes GetParentBuffNodes() const { return BuffNodesAlong(&WarNodeConfig::_parentNodes); }
  Nodes GetChildrenBuffNodes() const { return BuffNodesAlong(&WarNodeConfig::_childrenNodes); }

 private:
  Nodes BuffNodesAlong(Nodes WarNodeConfig::* ways) const;

  Nodes _parentNodes, _childrenNodes;
};

// The map on which a war is fought; each alliance has the same one.
class WarMapConfig : public Engine::Object {
 public:
  using Node = std::shared_ptr<WarNodeConfig>;

  std::string Id;
  int64_t BattleTimeoutInMillis = 0;
  int32_t AllowedPerPlayerDefenses = 0;
  std::vector<Node> Nodes;
  std::map<std::string, std::vector<EWarZone>> Terrains;  // by the id of the terrain's asset
  std::map<EWarZone, std::string> RegionIdsByZone;

  explicit WarMapConfig(const Client::TWarMap& record);
  void InitializeBuffCaches(AllianceBuffCache& player, AllianceBuffCache& enemy) const;
  Node GetNodeConfig(const std::string& nodeId) const;  // null, and logged: none
  std::vector<std::shared_ptr<BuffPool>> GetBuffsByZone(EWarZone zone, const AllianceBuffCache& buffs) const;
  const std::shared_ptr<WarZoneDistributionTemplateData>& GetDistributionTemplate() const { return _distribution; }

 private:
  void SetupTerrain(const Client::TWarZoneVisualTemplate& visuals);

  std::vector<std::shared_ptr<const BuffMap>> _attackBuffs, _defenseBuffs;
  std::shared_ptr<WarZoneDistributionTemplateData> _distribution;
};

}  // namespace Quib
