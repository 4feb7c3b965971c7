#include "source/Features/AllianceWars/Camera/DragDetector.h"

#include "engine/ui/Pointer.h"
#include "source/Common/Util/EventSystemUtils.h"

namespace Quib {

DESCRIBE(DragDetectorConfig, void, MinDistance, PlaneRef1, PlaneRef2, PlaneRef3);

using Engine::Input;

void DragDetector::Initialize(const DragDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera) {
  _camera = camera;
  _minDistance = config.MinDistance * config.MinDistance;
  _plane =
      Engine::Plane::Through(config.PlaneRef1->Position(), config.PlaneRef2->Position(), config.PlaneRef3->Position());
}

void DragDetector::Update() {
  const Engine::Vector2 position = Input::PointerPosition();
  if (!_isDragging) {
    if (!Input::WentDown() || EventSystemUtils::IsPointerOverUIObject(position, false)) return;
    _isDragging = true;
    _startPosition = position;
    _distance = 0;
    return Drag(position);
  }
  if (!Input::IsHeld()) return Cancel();
  const Engine::Vector2 way = position - _startPosition;
  _distance += Engine::Dot(way, way);
  if (_distance > _minDistance) Drag(position);
}

void DragDetector::Drag(Engine::Vector2 to) {
  const Engine::Vector2 from = std::exchange(_startPosition, to);
  const Engine::Ray start = _camera->RayThrough(from), end = _camera->RayThrough(to);
  const auto startDistance = _plane.Hit(start), endDistance = _plane.Hit(end);
  if (startDistance > 0 && endDistance > 0) OnDrag.Raise(start.At(*startDistance), end.At(*endDistance));
}

}  // namespace Quib
