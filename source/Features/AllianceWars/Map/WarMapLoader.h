#pragma once

#include <map>

#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

class AllianceWarsFacade;
class Node;
class NodeConnection;
struct WarZoneBand;

// Builds the map of a war and shows the nodes of one alliance on it. It listens to the changes of all nodes, and
// updates those concerned. An empty alliance id stands for the player's alliance.
class WarMapLoader : public Engine::Component {
 public:
  bool IsLoaded() const { return _isLoaded; }
  void LoadWarMap(const WarMapConfig& warMap);  // once for each scene
  void SetupNodes(const std::string& allianceId);
  void SetAllianceFlagAndColors(const AllianceFlagSourceAndPaletteAssetIds& flag);
  void UpdateNodeShipScale();  // mirrors the ship on the map of the player's alliance
  void DoShipZoomOut();
  void SetNodesEnabled(bool value);
  void SetActiveIslandElements(bool enable);
  void CreateShipEnlistObject();  // the ship that shows during the enlistment
  void DestroyShipEnlistObject();
  Engine::Ref<Node> GetNode(const std::string& id) const;  // null: the map has no such node

  void HandleCreation() override;

 private:
  void CreateNodes(const WarMapConfig& warMap);
  void DistributeNodes(const WarZoneBand& band);
  void ConnectNodes(const WarMapConfig& warMap);
  void ShowFlag();

  void ListenTo(const Engine::Ref<WarMapStateInfo>& map);
  void HandleWar();
  void HandleNode(WarNodeStateInfo& node);
  void HandleBuff(const std::string& buffId, bool hasOtherLevel);
  void HandleScreen(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void DrawBehind(Node& node);

  Engine::Ref<Node> _shipTemplate, _towerTemplate, _cannonTemplate;
  Engine::Ref<NodeConnection> _connectionTemplate;
  Engine::Ref<Engine::SceneObject> _nodeContainer, _connectionContainer;
  Engine::Ref<Engine::SceneObject> _shipEnlistTransform;  // where the enlistment's ship lies
  Engine::Ref<Engine::SceneObject> _islandElements;       // scenery between the nodes; may be missing

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  bool _isLoaded = false;
  std::map<std::string, Engine::Ref<Node>> _nodes;
  std::vector<Engine::Ref<NodeConnection>> _nodeConnections;
  Engine::Ref<Node> _shipNode, _shipEnlist;  // on the map; during the enlistment
  AllianceFlag _flag;

  // The objects whose events this listens to.
  Engine::Ref<WarMapStateInfo> _observedMap;
  AllianceBuffCache::Pools _observedBuffs;
  DESCRIBED(WarMapLoader)
};

}  // namespace Quib
