#include "source/Features/AllianceWars/Map/Node.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Bindings/SpamBlocker.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/Map/AllianceWarsFlagMaterialSetup.h"
#include "source/Features/AllianceWars/Map/NodeConnection.h"
#include "source/Features/AllianceWars/Map/NodeViewModel.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VfxInNodeState, void, NodeState, Type);
DESCRIBE(Node, Engine::Component, ContainerAsset, TriggerCrescentAnimation, TriggerDecrescentAnimation,
         FinishFirstTimeAnimation, _activeStructure, _availableStructures, _assignedStructures, _destroyedStructures,
         _vfxInNodeState, _groundPivot, _canvas, _viewModel, _flagMaterialSetup);

using enum ENodeState;

// Parameters of the node's animator.
static const Engine::NameId FIRST_TIME_ID = "firstTime", STATE_HASH_ID = "state", GET_DAMAGE_HASH_ID = "get_damage",
                            SHIP_BUFF_HASH_ID = "shield_level";

ENUM(EShieldStrength, None = 0, Weak = 1, Medium = 2, Strong = 3);

void Node::HandleCreation() { _animator = Owner().Find<Engine::Animator>(); }

// ---- What the node shows

void Node::UpdateNodeConfig(std::shared_ptr<WarNodeConfig> config) {
  _config = std::move(config);
  Owner().Name = _config->Id + " (node)";
  for (const auto& parent : _config->GetParentBuffNodes()) _defenseBuffIds.insert(parent->DefenseBuffId);
  if (_config->HasDefenseBuff()) _defenseBuffIds.insert(_config->DefenseBuffId);
}

void Node::UpdateAlliance(const Engine::Ref<WarMapStateInfo>& map) {
  _map = map;
  _nodeState = map ? map->GetNode(_config->Id) : nullptr;
  UpdateNode();
}

bool Node::UpdateNode() {
  if (!_nodeState || !_nodeState->Config) return false;
  // After a switch to another alliance's map, the differences aren't changes, so they play no effects.
  const bool isLive = std::exchange(_shownAllianceId, _nodeState->AllianceId) == _nodeState->AllianceId;
  if (!isLive) _shownDefeats = -1;
  const ENodeState state = _nodeState->GetCurrentState();
  if (std::exchange(_shownState, state) != state) Enter(state, isLive);
  int32_t before = -1;
  if (state == AvailableToAttack) {
    before = std::exchange(_shownDefeats, _nodeState->NumberOfDefeats);
    if (before >= 0 && before < _shownDefeats) {
      if (_animator) _animator->SetTrigger(GET_DAMAGE_HASH_ID);
      ShowVfxByNodeState(state);
    }
  }
  if (_viewModel) _viewModel->Show(*_nodeState, state, before);
  UpdateShipBuffAnimation();
  const bool isBeaten = _nodeState->IsBeaten();
  return std::exchange(_isShownBeaten, isBeaten) != isBeaten;
}

void Node::Enter(ENodeState state, bool isLive) {
  const auto activate = [](const Engine::Ref<Engine::SceneObject>& object, bool isActive) {
    if (object) object->SetActive(isActive);
  };
  activate(_activeStructure, NodeViewModel::HasStructure(state));
  for (const auto& object : _availableStructures) activate(object, state == Available);
  for (const auto& object : _assignedStructures) activate(object, state == Assigned);
  for (const auto& object : _destroyedStructures) activate(object, state == Defeated);
  if (_animator) _animator->SetInt(STATE_HASH_ID, int32_t(state));
  if (state == AvailableToAttack) return;  // entering the normal state plays no effects
  const bool isFirstTime = std::exchange(_nodeState->LastState, state) != state;
  if (_animator) _animator->SetBool(FIRST_TIME_ID, isLive && isFirstTime);
  if (isLive) ShowVfxByNodeState(state);
}

void Node::FinishFirstTimeAnimation() {
  if (_animator) _animator->SetBool(FIRST_TIME_ID, false);
}

void Node::ShowVfxByNodeState(ENodeState state) {
  const auto effects = std::ranges::find(_vfxInNodeState, state, &VfxInNodeState::NodeState);
  const auto pool = AllianceVfxPooler::SharedInstance();
  if (effects == _vfxInNodeState.end() || !pool) return;
  for (const EAllianceVfxType type : effects->Type) {
    const auto effect = _playingVfxTypes.contains(type) ? nullptr : pool->GetVfxByType(type);
    if (!effect) continue;
    _playingVfxTypes.insert(type);
    effect->Owner().SetPosition(Owner().Position());
    effect->Owner().SetRotation(Owner().Rotation());
    effect->Play(type, Engine::Bind<&Node::HandleVfxEnd>(this));
  }
}

// The more towers stand, the stronger is the ship's shield during an invasion.
static EShieldStrength ShieldBy(const WarMapStateInfo::Count& towers) {
  if (towers.Reached <= 0) return EShieldStrength::None;
  const float share = float(towers.Reached) / float(towers.Total);
  if (share < 0.25f) return EShieldStrength::Weak;
  return share < 0.5f ? EShieldStrength::Medium : EShieldStrength::Strong;
}

void Node::UpdateShipBuffAnimation() {
  if (!_animator || _config->NodeType != ENodeType::Ship) return;
  const auto shield = _nodeState->IsInvasionPhase() ? ShieldBy(_map->GetTotalTowerNodes()) : EShieldStrength::None;
  _animator->SetInt(SHIP_BUFF_HASH_ID, int32_t(shield));
}

// ---- On the map

void Node::SetNodeEnabled(bool isAtNodesUiState) {
  if (_config->NodeType != ENodeType::Ship) return Owner().SetActive(isAtNodesUiState);
  if (isAtNodesUiState) TriggerCrescentAnimation.Raise();
  if (_canvas) _canvas->Owner().SetActive(isAtNodesUiState);
}

void Node::AddConnection(NodeConnection& connection) { _connections.emplace_back(connection); }

void Node::SetSignEnabled(bool value) {
  if (_canvas) _canvas->SetEnabled(value);
}

Engine::Vector3 Node::GroundPivotPosition() const { return (_groundPivot ? *_groundPivot : Owner()).Position(); }

void Node::SetupAllianceFlag(const Engine::Ref<Engine::Texture>& flag) {
  if (_flagMaterialSetup) _flagMaterialSetup->SetFlag(flag);
}
void Node::SetupAlliancePalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette) {
  if (_flagMaterialSetup) _flagMaterialSetup->SetPalette(palette);
}

void Node::OnNodeClick() {
  if (!_nodeState) return;
  SpamBlocker::BlockSpam();
  const bool isOwn = The<AllianceFacade>()->GetCurrentAllianceId() == _nodeState->AllianceId;
  Morvent::UIManager::Instance().ChangeState(
      isOwn ? AllianceWarsStates::ALLIANCE_WARS_PLAYER_NODE_POPUP : AllianceWarsStates::ALLIANCE_WARS_ENEMY_NODE_POPUP,
      _nodeState);
}

}  // namespace Quib
