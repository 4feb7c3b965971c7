#include "source/Features/AllianceWars/Models/WarMapConfig.h"

#include <algorithm>
#include <set>

#include "protocol/war_maps.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/RoleInAllianceMethods.h"
#include "source/Features/AllianceWars/Models/AllianceBuffCache.h"
#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"
#include "source/Features/Teams/StageRestrictions.h"

namespace Quib {

// ---- Nodes

static std::shared_ptr<StageRestrictions> RestrictionsOf(const Client::TBrawlCharacterRestrictions& record) {
  return record.CharacterRestrictionList.empty() ? nullptr : std::make_shared<StageRestrictions>(record);
}

WarNodeConfig::WarNodeConfig(const Client::TWarNode& record, Quib::WarMapConfig& map)
    : Id(record.Id),
      WarZone(EWarZone(int32_t(record.WarZone))),
      Order(record.Order),
      WarNodeBandId(record.WarNodeBandId),
      AnchorDistributionParent(record.AnchorDistributionParent),
      ConnectedNodeIds(record.Paths),
      DefenderRestrictions(RestrictionsOf(record.DefenseRestrictions)),
      AttackerRestrictions(RestrictionsOf(record.AttackRestrictions)),
      MaxAllowedTeams(record.WarNodeType->Hp),
      DefeatsPerTeam(record.WarNodeType->AllowedDefeats),
      BonusBombsOnDestroy(record.WarNodeType->BombAmountOnDestroy),
      AttackCost(record.AttackCost),
      NodeType(ENodeType(int32_t(record.WarNodeType->NodeVisualType))),
      MinimumRole(RoleInAllianceMethods::FromTPlayerAllianceRoleIndex(record.MinimumAllianceRole)),
      DefenseBuffId(record.NodeBuffId->Id),
      WarMapConfig(map) {
  const auto title = record.LocalizationKeysMap.find("TITLE");
  if (title != record.LocalizationKeysMap.end()) Title = title->second;
}

void WarNodeConfig::UpdateNodeConnections() {
  for (const std::string& id : ConnectedNodeIds) {
    const auto child = WarMapConfig->GetNodeConfig(id);
    if (!child || std::ranges::find(_childrenNodes, Engine::Ref(*child)) != _childrenNodes.end()) continue;
    _childrenNodes.push_back(*child);
    child->_parentNodes.push_back(*this);
  }
}

bool WarNodeConfig::IsNodeConnected(const std::string& nodeId) const {
  return std::ranges::find(ConnectedNodeIds, nodeId) != ConnectedNodeIds.end();
}

WarNodeConfig::Nodes WarNodeConfig::BuffNodesAlong(Nodes WarNodeConfig::* ways) const {
  Nodes found, waiting = this->*ways;
  std::set<const WarNodeConfig*> visited{this};
  for (size_t i = 0; i < waiting.size(); ++i) {
    WarNodeConfig& node = *waiting[i];
    if (!visited.insert(&node).second) continue;
    if (node.HasDefenseBuff()) found.push_back(node);
    waiting.insert(waiting.end(), (node.*ways).begin(), (node.*ways).end());
  }
  std::ranges::reverse(found);
  return found;
}

// ---- The map

WarMapConfig::WarMapConfig(const Client::TWarMap& record)
    : Id(record.Id),
      BattleTimeoutInMillis(record.BattleTimeoutInMillis),
      AllowedPerPlayerDefenses(record.AllowedDefensesPerPlayer),
      _distribution(std::make_shared<WarZoneDistributionTemplateData>(record.WarZoneDistributionTemplate)) {
  for (const Client::TBuffMap& buff : record.IndividualBuffsList) {
    _attackBuffs.push_back(std::make_shared<BuffMap>(buff));
  }
  for (const Client::TWarNode& node : record.WarNodesList) {
    Nodes.push_back(std::make_shared<WarNodeConfig>(node, *this));
    if (Nodes.back()->HasDefenseBuff()) _defenseBuffs.push_back(std::make_shared<BuffMap>(*node.NodeBuffId));
  }
  for (const Node& node : Nodes) node->UpdateNodeConnections();
  SetupTerrain(record.WarZoneVisualTemplate);
}

void WarMapConfig::SetupTerrain(const Client::TWarZoneVisualTemplate& visuals) {
  for (const auto& [number, visual] : visuals.ZoneVisualConfigMap) {
    const auto zone = EWarZone(number);
    if (std::ranges::find(Nodes, zone, [](const Node& node) { return node->WarZone; }) == Nodes.end()) continue;
    RegionIdsByZone[zone] = visual.RelatedRegion;
    const auto terrain = visual.AssetsMap.find(Client::TEAssetType::ICON);
    if (terrain != visual.AssetsMap.end()) {
      Terrains[terrain->second].push_back(zone);
    } else if (zone != EWarZone::Center) {
      QuibDebug::LogErrorFormat("[WarMapConfig] - Could not find terrain asset for zone {0}!", Engine::EnumName(zone));
    }
  }
}

void WarMapConfig::InitializeBuffCaches(AllianceBuffCache& player, AllianceBuffCache& enemy) const {
  for (AllianceBuffCache* buffs : {&player, &enemy}) {
    for (const auto& buff : _attackBuffs) buffs->CreateAttackBuffPoolInstanceIfNotExists(buff);
    for (const auto& buff : _defenseBuffs) buffs->CreateDefenseBuffPoolInstanceIfNotExists(buff);
  }
}

WarMapConfig::Node WarMapConfig::GetNodeConfig(const std::string& nodeId) const {
  const auto found = std::ranges::find_if(Nodes, [&](const Node& node) { return node->Id == nodeId; });
  if (found != Nodes.end()) return *found;
  QuibDebug::LogError("[WarMapStateInfo] Node does not exist: " + nodeId);
  return nullptr;
}

std::vector<std::shared_ptr<BuffPool>> WarMapConfig::GetBuffsByZone(EWarZone zone,
                                                                    const AllianceBuffCache& buffs) const {
  std::vector<std::shared_ptr<BuffPool>> found;
  for (const Node& node : Nodes) {
    if (node->WarZone != zone || !node->HasDefenseBuff()) continue;
    if (auto pool = buffs.GetDefenseBuffById(node->DefenseBuffId)) found.push_back(std::move(pool));
  }
  return found;
}

}  // namespace Quib
