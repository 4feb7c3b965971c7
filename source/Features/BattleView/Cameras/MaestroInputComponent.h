#pragma once

#include <memory>

#include "source/Common/Util/ObjectPool.h"
#include "source/Features/BattleView/BattleInputMessages.h"
#include "source/Features/BattleView/Cameras/VadovMarkers.h"

namespace Quib {

struct EnterVadovCameraMessage;

// The marks on the stage during the player's turn: on the active fighter, the selected target, and all targets of the
// skill.
class MaestroInputComponent : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleEnable() override { Listen(true); }
  void HandleDisable() override { Listen(false); }

 private:
  void Listen(bool isOn);
  void PlaceAttacker(const SetSelectedAttacker& selection);
  void ShowAttacker(const ShowAttackerSelection&);
  void HideAttacker(const HideAttackerSelection&);
  void PlaceDefender(const SetSelectedDefender& selection);
  void ShowDefender(const ShowDefenderSelection&);
  void HideDefender(const HideDefenderSelection&);
  void RefuseDefender(const InvalidDefenderSelection& selection);
  void PingTargets(const PingVadovTargets& targets);
  void EndPings(const EnterVadovCameraMessage&);  // in the close-up the fighters stand elsewhere

  using Targets = std::vector<Engine::Ref<ISceneObject>>;
  void Ping(const Targets& targets, VadovTarget::ECharacterType type);
  Engine::Ref<VadovTarget> MakePingMarker();
  static void Deactivate(VadovMarker& marker);

  float _targetMoveSpeed = 0.3f, _invalidTargetMoveSpeed = 0.7f;  // seconds
  float _invalidTargetMoveScale = 3;  // how far the mark moves towards a target that can't be chosen
  Engine::Curve _targetTransitionCurve, _invalidTargetTransitionCurve;
  Engine::Ref<VadovSource> _attackerSelectorTemplate;
  Engine::Ref<VadovTarget> _defenderSelectorTemplate, _targetPingTemplate;

  Engine::Ref<VadovSource> _newAttackerSelector;
  Engine::Ref<VadovTarget> _newDefenderSelector;
  std::unique_ptr<ObjectPool<Engine::Ref<VadovTarget>>> _vadovTargetPool;
  int32_t _vadovTargetCount = 0;
  DESCRIBED(MaestroInputComponent)
};

}  // namespace Quib
