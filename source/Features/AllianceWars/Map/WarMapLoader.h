#pragma once

#include <map>

#include "source/Features/Alliance/AllianceFlag.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Quib {

class AllianceWarsFacade;
class Node;
class NodeConnection;
struct WarZoneBand;

// Builds the map of a war, and shows the nodes of one alliance on it. It alone hears the war's news, and has those nodes
// drawn anew that they concern. An empty id is the player's alliance.
class WarMapLoader : public Engine::Component {
 public:
  bool IsLoaded() const { return _isLoaded; }
  void LoadWarMap(const WarMapConfig& warMap);  // once a scene
  void SetupNodes(const std::string& allianceId);
  void SetAllianceFlagAndColors(const AllianceFlagSourceAndPaletteAssetIds& flag);
  void UpdateNodeShipScale();  // the player's own ship looks the other way
  void DoShipZoomOut();
  void SetNodesEnabled(bool value);
  void SetActiveIslandElements(bool enable);
  void CreateShipEnlistObject();  // the ship that waits while alliances enlist
  void DestroyShipEnlistObject();
  Engine::Ref<Node> GetNode(const std::string& id) const;  // none: the map has no such node

  void HandleCreation() override;
  void HandleDestruction() override;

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
  Engine::Ref<Engine::SceneObject> _shipEnlistTransform;  // where the ship waits
  Engine::Ref<Engine::SceneObject> _islandElements;       // what stands between the nodes; may be missing

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;
  bool _isLoaded = false;
  std::map<std::string, Engine::Ref<Node>> _nodes;
  std::vector<Engine::Ref<NodeConnection>> _nodeConnections;
  Engine::Ref<Node> _shipNode, _shipEnlist;
  AllianceFlag _flag;

  Engine::Ref<WarMapStateInfo> _heardMap;
  AllianceBuffCache::Pools _heardBuffs;
  DESCRIBED(WarMapLoader)
};

}  // namespace Quib
