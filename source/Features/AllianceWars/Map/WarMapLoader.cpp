#include "source/Features/AllianceWars/Map/WarMapLoader.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"
#include "source/Features/AllianceWars/Map/LinePointDistributor.h"
#include "source/Features/AllianceWars/Map/Node.h"
#include "source/Features/AllianceWars/Map/NodeConnection.h"
#include "source/Features/AllianceWars/Map/OrderedObjectComparer.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/AllianceWars/Models/WarZoneDistributionTemplateData.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(WarMapLoader, Engine::Component, _shipTemplate, _towerTemplate, _cannonTemplate, _connectionTemplate,
         _nodeContainer, _connectionContainer, _shipEnlistTransform, _islandElements);

using UI = UIStateConstants;

void WarMapLoader::HandleCreation() {
  _allianceWarsFacade = The<AllianceWarsFacade>();
  _allianceWarsFacade->OnAllianceStateSuccess.Add(Engine::Bind<&WarMapLoader::HandleWar>(this));
  Morvent::UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&WarMapLoader::HandleScreen>(this));
}

Engine::Ref<Node> WarMapLoader::GetNode(const std::string& id) const {
  const auto found = _nodes.find(id);
  return found == _nodes.end() ? nullptr : found->second;
}

// ---- Building the map

static std::vector<WarZoneBand> BandsOf(const WarMapConfig& warMap) {
  std::vector<WarZoneBand> bands;
  std::vector<WarZoneBand> authoredBands = warMap.GetDistributionTemplate()->Bands;
  std::ranges::stable_sort(authoredBands, OrderedObjectComparer());
  for (WarZoneBand& band : authoredBands) {
    if (std::ranges::find(bands, band.Identifier, &WarZoneBand::Identifier) != bands.end()) {
      QuibDebug::LogError("[WarMapLoader] Duplicate band: " + band.Identifier);
    } else {
      bands.push_back(std::move(band));
    }
  }
  return bands;
}

void WarMapLoader::LoadWarMap(const WarMapConfig& warMap) {
  _isLoaded = true;
  CreateNodes(warMap);
  for (const WarZoneBand& band : BandsOf(warMap)) DistributeNodes(band);
  ConnectNodes(warMap);
}

void WarMapLoader::CreateNodes(const WarMapConfig& warMap) {
  const std::map<ENodeType, Engine::Ref<Node>> templates{
      {ENodeType::Ship, _shipTemplate}, {ENodeType::Tower, _towerTemplate}, {ENodeType::Cannon, _cannonTemplate}};
  for (const auto& config : warMap.Nodes) {
    const auto original = templates.find(config->NodeType);
    if (original == templates.end() || !original->second) {
      QuibDebug::LogError("[WarMapLoader] There is no template for a node like " + config->Id);
      continue;
    }
    Node& node = Engine::Copy(original->second, _nodeContainer);
    node.UpdateNodeConfig(config);
    if (config->NodeType == ENodeType::Ship) _shipNode = node;
    _nodes[config->Id] = node;
  }
}

// Nodes with the same parent are a family. The family without a parent comes first.
void WarMapLoader::DistributeNodes(const WarZoneBand& band) {
  std::map<int32_t, std::vector<Engine::Ref<Node>>> families;
  for (const auto& [id, node] : _nodes) {
    if (node->Config()->WarNodeBandId != band.Identifier) continue;
    const auto parent = GetNode(node->Config()->AnchorDistributionParent);
    families[parent ? parent->GetOrder() : -1].push_back(node);
  }
  std::vector<BandPointData> points = band.BandPoints;
  std::ranges::stable_sort(points, OrderedObjectComparer());
  std::vector<Engine::Vector3> line;
  for (const BandPointData& point : points) line.push_back(point.Position);
  int32_t index = 0;
  for (auto& [parentOrder, siblings] : families) {
    std::ranges::stable_sort(siblings, OrderedObjectComparer());
    std::vector<Engine::Vector3> positions(siblings.size());
    LinePointDistributor::Distribute(positions, line, band.MinDistanceBetweenFamilies, band.MaxDistanceBetweenNodes,
                                     index++, int32_t(families.size()));
    for (size_t i = 0; i < siblings.size(); ++i) siblings[i]->SetPosition(positions[i]);
  }
}

void WarMapLoader::ConnectNodes(const WarMapConfig& warMap) {
  const auto find = [this](const std::string& id) {
    const auto node = GetNode(id);
    if (!node) QuibDebug::LogError("[WarMapLoader] Node not found: " + id);
    return node;
  };
  for (const auto& config : warMap.Nodes) {
    const auto origin = find(config->Id);
    if (!origin) continue;
    for (const std::string& id : config->ConnectedNodeIds) {
      const auto destination = find(id);
      if (!destination || !_connectionTemplate) continue;
      NodeConnection& line = Engine::Copy(_connectionTemplate, _connectionContainer);
      line.SetData(*origin, *destination);
      origin->AddConnection(line);
      _nodeConnections.emplace_back(line);
    }
  }
}

// ---- Whose nodes are shown

void WarMapLoader::SetupNodes(const std::string& allianceId) {
  const auto war = _allianceWarsFacade->GetWarGroupStateInfo();
  const auto map = war ? war->GetMapData(allianceId) : nullptr;
  ListenTo(map);
  for (const auto& [id, node] : _nodes) node->UpdateAlliance(map);
  for (const auto& line : _nodeConnections) line->SetConnectionColors();
}

void WarMapLoader::ListenTo(const Engine::Ref<WarMapStateInfo>& map) {
  if (_observedMap) _observedMap->OnNodeChanged.Remove(Engine::Bind<&WarMapLoader::HandleNode>(this));
  for (const auto& buff : _observedBuffs) {
    buff->OnBuffContributionChanged.Remove(Engine::Bind<&WarMapLoader::HandleBuff>(this));
  }
  _observedMap = map;
  _observedBuffs = map && map->BuffCache ? map->BuffCache->GetDefenseBuffs() : AllianceBuffCache::Pools();
  if (_observedMap) _observedMap->OnNodeChanged.Add(Engine::Bind<&WarMapLoader::HandleNode>(this));
  for (const auto& buff : _observedBuffs) {
    buff->OnBuffContributionChanged.Add(Engine::Bind<&WarMapLoader::HandleBuff>(this));
  }
}

// Called after a reload of the war, which creates new objects for all nodes.
void WarMapLoader::HandleWar() {
  const auto war = _allianceWarsFacade->GetCurrentEventData();
  const auto controller = AllianceWarsStateController::GetInstance();
  const bool showsOpponent = war && war->IsInvasionPhase() && controller && !controller->IsWarMapPlayerView();
  SetupNodes(showsOpponent ? war->GetCurrentOpponentId() : "");
}

void WarMapLoader::HandleNode(WarNodeStateInfo& newState) {
  const auto node = GetNode(newState.Id);
  if (node && node->UpdateNode()) DrawBehind(*node);
}

// A beaten node no longer passes buffs to the nodes behind it, and a beaten tower no longer shields the ship.
void WarMapLoader::DrawBehind(Node& node) {
  std::vector<Engine::Ref<Node>> behind{node};
  for (size_t i = 0; i < behind.size(); ++i) {
    const Node::Connections lines = behind[i]->GetConnections();
    for (const auto& line : lines) {
      line->SetConnectionColors();
      if (std::ranges::find(behind, line->Destination()) == behind.end()) behind.push_back(line->Destination());
    }
    if (i > 0) behind[i]->UpdateNode();
  }
  if (_shipNode) _shipNode->UpdateNode();
}

void WarMapLoader::HandleBuff(const std::string& buffId, bool hasOtherLevel) {
  if (!hasOtherLevel) return;
  for (const auto& [id, node] : _nodes) {
    if (node->HasDefenseBuff(buffId)) node->UpdateNode();
  }
}

// ---- Flags

void WarMapLoader::SetAllianceFlagAndColors(const AllianceFlagSourceAndPaletteAssetIds& flag) {
  _flag.Load(flag, Engine::Bind<&WarMapLoader::ShowFlag>(this));
}

void WarMapLoader::ShowFlag() {
  const auto show = [this](const Engine::Ref<Node>& node) {
    if (!node) return;
    node->SetupAllianceFlag(_flag.Emblem);
    node->SetupAlliancePalette(_flag.Palette);
  };
  for (const auto& [id, node] : _nodes) show(node);
  show(_shipEnlist);
}

// ---- The ship

void WarMapLoader::UpdateNodeShipScale() {
  const auto controller = AllianceWarsStateController::GetInstance();
  if (!_shipNode || !_shipNode->ContainerAsset || !controller) return;
  Engine::Vector3 scale = _shipNode->ContainerAsset->LocalScale();
  scale.X = std::abs(scale.X) * (controller->IsWarMapPlayerView() ? -1.0f : 1.0f);
  _shipNode->ContainerAsset->SetLocalScale(scale);
}

void WarMapLoader::DoShipZoomOut() {
  if (_shipNode) _shipNode->TriggerDecrescentAnimation.Raise();
}

void WarMapLoader::CreateShipEnlistObject() {
  if (_shipEnlist || !_shipTemplate || !_shipEnlistTransform || !_allianceWarsFacade->IsEnlistmentPhase()) return;
  Node& ship = Engine::Copy(_shipTemplate, _nodeContainer);
  _shipEnlist = ship;
  ship.SetSignEnabled(false);
  ship.SetPosition(_shipEnlistTransform->Position());
  ship.Owner().SetRotation(_shipEnlistTransform->Rotation());
  ship.Owner().SetLocalScale(_shipEnlistTransform->LocalScale());
  if (const auto alliance = The<AllianceFacade>()->PlayerItemAlliance) {
    SetAllianceFlagAndColors(alliance->AllianceFlagSourceAndPaletteAssetIds());
  }
}

void WarMapLoader::DestroyShipEnlistObject() {
  if (const auto ship = std::exchange(_shipEnlist, nullptr)) Engine::Destroy(ship->Owner());
}

// ---- Visibility

void WarMapLoader::SetNodesEnabled(bool value) {
  for (const auto& [id, node] : _nodes) node->SetNodeEnabled(value);
  for (const auto& line : _nodeConnections) line->Owner().SetActive(value);
}

void WarMapLoader::SetActiveIslandElements(bool enable) {
  if (_islandElements) _islandElements->SetActive(enable);
}

void WarMapLoader::HandleScreen(const std::string&, const std::string& next, int32_t layer, const Engine::Any&) {
  if (layer != UILayerConstants::LAYER_ZERO) return;
  const bool showsMap = next == UI::ALLIANCE_WARS_INVASION || next == UI::ALLIANCE_WARS_PREPARATION;
  for (const auto& [id, node] : _nodes) node->SetSignEnabled(showsMap);
}

}  // namespace Quib
