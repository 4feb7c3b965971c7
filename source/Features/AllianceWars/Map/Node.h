#pragma once

#include <set>

#include "engine/ui/Controls.h"
#include "source/Features/AllianceWars/Map/AllianceVfxPooler.h"
#include "source/Features/AllianceWars/Map/IWarNode.h"
#include "source/Features/AllianceWars/Models/WarMapStateInfo.h"

namespace Engine {
struct Animator;
}

namespace Quib {

struct AllianceFlagPaletteAsset;
class AllianceWarsFlagMaterialSetup;
class NodeConnection;
class NodeViewModel;

// The effects that play when a node changes to a state.
struct VfxInNodeState {
  ENodeState NodeState = ENodeState::None;
  std::vector<EAllianceVfxType> Type;
  RECORD(VfxInNodeState)
};

// A ship, a tower or a cannon on the war's map, with its sign. It listens to no events: the map updates it.
class Node : public Engine::Component, public IWarNode {
 public:
  using Connections = std::vector<Engine::Ref<NodeConnection>>;

  Engine::Ref<Engine::SceneObject> ContainerAsset;  // all of its objects except the sign
  Engine::AuthoredEvent<> TriggerCrescentAnimation, TriggerDecrescentAnimation;

  void HandleCreation() override;

  void UpdateNodeConfig(std::shared_ptr<WarNodeConfig> config);  // call it once, before anything else
  void UpdateAlliance(const Engine::Ref<WarMapStateInfo>& map);  // switches to another alliance's node
  bool UpdateNode();  // returns whether it was beaten or restored since the last call
  const std::shared_ptr<WarNodeConfig>& Config() const { return _config; }
  // The node's own buff, or one that it receives from others.
  bool HasDefenseBuff(const std::string& buffId) const { return _defenseBuffIds.contains(buffId); }
  bool HasDefenseBuffs() const { return !_defenseBuffIds.empty(); }

  void SetPosition(Engine::Vector3 position) { Owner().SetPosition(position); }
  int32_t GetOrder() const { return _config->Order; }  // its place on the band
  void SetNodeEnabled(bool isAtNodesUiState);          // a ship loses only its sign
  void SetSignEnabled(bool value);

  void SetupAllianceFlag(const Engine::Ref<Engine::Texture>& flag);
  void SetupAlliancePalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette);
  void FinishFirstTimeAnimation();  // called by the clip

  const std::string& Id() const override { return _config->Id; }
  Engine::Vector3 GroundPivotPosition() const override;
  Engine::Ref<WarNodeStateInfo> NodeState() const override { return _nodeState; }
  Engine::SceneObject& SceneObject() const override { return Owner(); }
  void OnNodeClick() override;
  void AddConnection(NodeConnection& connection);
  const Connections& GetConnections() const { return _connections; }

 private:
  void Enter(ENodeState state, bool isLive);
  void ShowVfxByNodeState(ENodeState state);
  void HandleVfxEnd(EAllianceVfxType type) { _playingVfxTypes.erase(type); }
  void UpdateShipBuffAnimation();

  Engine::Ref<Engine::SceneObject> _activeStructure;  // shown while the node stands
  std::vector<Engine::Ref<Engine::SceneObject>> _availableStructures, _assignedStructures, _destroyedStructures;
  std::vector<VfxInNodeState> _vfxInNodeState;
  Engine::Ref<Engine::SceneObject> _groundPivot;
  Engine::Ref<Engine::Canvas> _canvas;
  Engine::Ref<NodeViewModel> _viewModel;
  Engine::Ref<AllianceWarsFlagMaterialSetup> _flagMaterialSetup;  // may be missing
  Engine::Ref<Engine::Animator> _animator;                        // may be missing

  std::shared_ptr<WarNodeConfig> _config;
  std::set<std::string> _defenseBuffIds;
  Engine::Ref<WarMapStateInfo> _map;
  Engine::Ref<WarNodeStateInfo> _nodeState;
  Connections _connections;  // those that begin at this node

  // The last shown state. `UpdateNode` plays effects for what has changed since.
  std::string _shownAllianceId;
  ENodeState _shownState = ENodeState::None;
  int32_t _shownDefeats = -1;  // -1: none yet
  bool _isShownBeaten = false;
  std::set<EAllianceVfxType> _playingVfxTypes;
  DESCRIBED(Node)
};

}  // namespace Quib
