#pragma once

#include "engine/render/Camera.h"

namespace Quib {

struct DragDetectorConfig {
  float MinDistance = 0;  // pixels; authored as a share of the screen's width
  Engine::Ref<Engine::SceneObject> PlaneRef1, PlaneRef2, PlaneRef3;  // three points of the ground's plane
  RECORD(DragDetectorConfig)
};

// Reports how a dragging finger moves on the ground. A press without movement counts as a drag of length zero.
class DragDetector {
 public:
  Engine::Event<Engine::Vector3, Engine::Vector3> OnDrag;  // from, to

  void Initialize(const DragDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera);
  void Update();  // call it in each frame
  void Cancel() { _isDragging = false; }

 private:
  void Drag(Engine::Vector2 to);

  Engine::Ref<Engine::Camera> _camera;
  Engine::Plane _plane;
  float _minDistance = 0, _distance = 0;  // squared
  bool _isDragging = false;
  Engine::Vector2 _startPosition;
};

}  // namespace Quib
