#include "source/Game/Screens/MoveCrate.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(MoveCrate, Engine::Component, CrateAcceleration, Crate, CurrentTarget, PercentageToLandCrate, RotateSpeed,
         MinRotation, MaxRotation, RotateRef, MinRotationRot, MaxRotationRot, ScaleOverride, ScaleMultiplier,
         _offsetPosition);

void MoveCrate::HandleSceneStart() { Owner().SetLocalScale(Owner().LocalScale() * ScaleOverride); }

void MoveCrate::ShowMoving(bool isMoving) const {
  if (Crate) Crate->SetBool("Moving", isMoving);
}

void MoveCrate::MoveToTransform(const Engine::Ref<Engine::SceneObject>& target, bool instantly) {
  const bool isInPopup =
      std::ranges::count(Morvent::UIManager::Instance().OrderedStates(), UIStateConstants::CRATES_POPUP) > 0;
  const Engine::Vector3 scale = target->LocalScale();
  CurrentTarget = target;
  _targetPos = target->Position() + (isInPopup ? _offsetPosition : Engine::Vector3());
  _targetRot = target->Rotation();
  _targetScale = {scale.X * ScaleMultiplier.X, scale.Y * ScaleMultiplier.Y, scale.Z * ScaleMultiplier.Z};
  _maxMagnitude = (target->Position() - Owner().Position()).Length();
  if (instantly || _maxMagnitude <= 0) return Skip();
  _movingCrate = true;
  SetEnabled(true);
  ShowMoving(true);
}

void MoveCrate::Stop() {
  _movingCrate = false;
  SetEnabled(false);
}

void MoveCrate::Skip() {
  Stop();
  Owner().SetPosition(_targetPos);
  Owner().SetRotation(_targetRot);
  Owner().SetLocalScale(_targetScale);
  ShowMoving(false);
  if (Crate) Crate->Speed = 1;
}

void MoveCrate::HandleFrame() {
  if (!_movingCrate) return;
  const float delta = Engine::Time::Delta();
  const float progress = 1 - (_targetPos - Owner().Position()).Length() / _maxMagnitude;
  const float speed = CrateAcceleration.At(progress);
  Owner().SetPosition(Engine::MoveTowards(Owner().Position(), _targetPos, speed * delta));
  Owner().SetLocalScale(Engine::Lerp(Owner().LocalScale(), _targetScale, speed * delta));
  if (Crate) Crate->Speed = speed * 0.5f;
  if (progress >= PercentageToLandCrate) {
    ShowMoving(false);
    Owner().SetRotation(Engine::Slerp(Owner().Rotation(), _targetRot, delta * RotateSpeed));
    if (Crate) Crate->Speed = 1;
  }
  if (progress >= 0.999f) Stop();
}

}  // namespace Quib
