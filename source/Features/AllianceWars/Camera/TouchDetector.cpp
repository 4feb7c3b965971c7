#include "source/Features/AllianceWars/Camera/TouchDetector.h"

#include "engine/ui/Pointer.h"
#include "source/Common/Util/EventSystemUtils.h"

namespace Quib {

DESCRIBE(TouchDetectorConfig, void, MaxTime, MaxDistance, LayerMask);

using Engine::Input;

void TouchDetector::Initialize(const TouchDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera) {
  _config = config;
  _camera = camera;
}

void TouchDetector::Update() {
  if (!_isTapping) return Begin();
  if (!Input::IsHeld()) {
    _isTapping = false;
    return OnTouch.Raise(Input::PointerPosition(), _collider);
  }
  _time += Engine::Time::UnscaledDelta();
  _distance += (Input::PointerPosition() - _startPosition).Length();
  if (_time > _config.MaxTime || _distance > _config.MaxDistance) _isTapping = false;
}

void TouchDetector::Begin() {
  const Engine::Vector2 position = Input::PointerPosition();
  if (!Input::WentDown() || EventSystemUtils::IsPointerOverUIObject(position, false)) return;
  const auto hit = Engine::CastRay(_camera->RayThrough(position), INFINITY, _config.LayerMask.Bits);
  if (!hit) return;
  _isTapping = true;
  _startPosition = position;
  _collider = hit->Collider;
  _time = _distance = 0;
}

}  // namespace Quib
