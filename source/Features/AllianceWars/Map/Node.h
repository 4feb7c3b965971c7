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

// The effects with which a node comes into a state.
struct VfxInNodeState {
  ENodeState NodeState = ENodeState::None;
  std::vector<EAllianceVfxType> Type;
  RECORD(VfxInNodeState)
};

// A ship, a tower or a cannon on the war's map, with its sign. It listens to nothing: the map has it drawn anew.
class Node : public Engine::Component, public IWarNode {
 public:
  using Connections = std::vector<Engine::Ref<NodeConnection>>;

  Engine::Ref<Engine::SceneObject> ContainerAsset;  // all that is seen of it but its sign
  Engine::AuthoredEvent<> TriggerCrescentAnimation, TriggerDecrescentAnimation;

  void HandleCreation() override;

  void UpdateNodeConfig(std::shared_ptr<WarNodeConfig> config);  // once, first of all
  void UpdateAlliance(const Engine::Ref<WarMapStateInfo>& map);  // whose node it is from now on
  bool UpdateNode();                                             // whether it has fallen since, or risen
  const std::shared_ptr<WarNodeConfig>& Config() const { return _config; }
  // Its own, or one that comes over the lines.
  bool HasDefenseBuff(const std::string& buffId) const { return _defenseBuffIds.contains(buffId); }
  bool HasDefenseBuffs() const { return !_defenseBuffIds.empty(); }

  void SetPosition(Engine::Vector3 position) { Owner().SetPosition(position); }
  int32_t GetOrder() const { return _config->Order; }  // on its band
  void SetNodeEnabled(bool isAtNodesUiState);          // of a ship only the sign goes
  void SetSignEnabled(bool value);

  void SetupAllianceFlag(const Engine::Ref<Engine::Texture>& flag);
  void SetupAlliancePalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette);
  void FinishFirstTimeAnimation();  // its clip calls it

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

  Engine::Ref<Engine::SceneObject> _activeStructure;  // as long as it stands
  std::vector<Engine::Ref<Engine::SceneObject>> _availableStructures, _assignedStructures, _destroyedStructures;
  std::vector<VfxInNodeState> _vfxInNodeState;
  Engine::Ref<Engine::SceneObject> _groundPivot;
  Engine::Ref<Engine::Canvas> _canvas;
  Engine::Ref<NodeViewModel> _viewModel;
  Engine::Ref<AllianceWarsFlagMaterialSetup> _flagMaterialSetup;  // may be missing, as the next one
  Engine::Ref<Engine::Animator> _animator;

  std::shared_ptr<WarNodeConfig> _config;
  std::set<std::string> _defenseBuffIds;
  Engine::Ref<WarMapStateInfo> _map;
  Engine::Ref<WarNodeStateInfo> _nodeState;
  Connections _connections;  // that begin here

  std::string _shownAllianceId;
  ENodeState _shownState = ENodeState::None;
  int32_t _previousDefeats = -1;  // as they were shown last; -1: not yet
  bool _isBeaten = false;
  std::set<EAllianceVfxType> _playingVfxTypes;
  DESCRIBED(Node)
};

}  // namespace Quib
