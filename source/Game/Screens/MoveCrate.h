#pragma once

#include "engine/animation/Animator.h"

namespace Quib {

// Flies a crate to another place, as fast as a curve says, and lands it there.
class MoveCrate : public Engine::Component {
 public:
  Engine::Curve CrateAcceleration;  // units a second, by how far it has come
  Engine::Ref<Engine::Animator> Crate;
  Engine::Ref<Engine::SceneObject> CurrentTarget;
  float PercentageToLandCrate = 0;  // the part of the way after which it turns as the target does
  float RotateSpeed = 0;
  float ScaleOverride = 1;
  Engine::Vector3 ScaleMultiplier{1, 1, 1};  // of the target's scale

  void MoveToTransform(const Engine::Ref<Engine::SceneObject>& target, bool instantly);
  void Skip();  // puts it at its target at once
  bool IsMoving() const { return _movingCrate; }
  void HandleSceneStart() override;
  void HandleFrame() override;

 private:
  void ShowMoving(bool isMoving) const;
  void Stop();

  float MinRotation = 0, MaxRotation = 0, RotateRef = 0;  // authored, but unused
  Engine::Quaternion MinRotationRot, MaxRotationRot;
  Engine::Vector3 _offsetPosition;  // from the target, in the crates' popup
  float _maxMagnitude = 0;          // how long the way is
  bool _movingCrate = false;
  Engine::Vector3 _targetPos, _targetScale;
  Engine::Quaternion _targetRot;
  DESCRIBED(MoveCrate)
};

}  // namespace Quib
