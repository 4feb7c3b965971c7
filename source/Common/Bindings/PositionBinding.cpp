#include "source/Common/Bindings/PositionBinding.h"

namespace Quib {

DESCRIBE(PositionBinding, Binding, _localPosition, _updateX, _updateY, _updateZ, _appendPosX, _appendPosY, _appendPosZ);

static Engine::Vector3 PositionValue(const Engine::Any& value) {
  const auto* position = value.As<Engine::Vector3>();
  return position ? *position : Engine::Vector3();
}

void PositionBinding::SetValue(const Engine::Any& value) { UpdatePosition(PositionValue(value)); }

void PositionBinding::UpdatePosition(Engine::Vector3 position) {
  const Engine::Vector3 final = GetFinalPosition(GetCurrentPosition(), position);
  if (_localPosition) {
    Owner().SetLocalPosition(final);
  } else {
    Owner().SetPosition(final);
  }
}

Engine::Vector3 PositionBinding::GetCurrentPosition() const {
  return _localPosition ? Owner().LocalPosition() : Owner().Position();
}

Engine::Vector3 PositionBinding::GetFinalPosition(Engine::Vector3 current, Engine::Vector3 target) const {
  return {(_updateX ? target.X : current.X) + _appendPosX, (_updateY ? target.Y : current.Y) + _appendPosY,
          (_updateZ ? target.Z : current.Z) + _appendPosZ};
}

}  // namespace Quib
