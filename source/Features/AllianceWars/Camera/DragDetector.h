#pragma once

#include "engine/render/Camera.h"

namespace Quib {

struct DragDetectorConfig {
  float MinDistance = 0;                                             // pixels; authored in widths of the screen
  Engine::Ref<Engine::SceneObject> PlaneRef1, PlaneRef2, PlaneRef3;  // on the ground
  RECORD(DragDetectorConfig)
};

// Tells along which way on the ground a finger goes. A press is a way without length.
class DragDetector {
 public:
  Engine::Event<Engine::Vector3, Engine::Vector3> OnDrag;  // from, to

  void Initialize(const DragDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera);
  void Update();  // in each frame
  void Cancel() { _isDragging = false; }

 private:
  void Drag(Engine::Vector2 to);

  Engine::Ref<Engine::Camera> _camera;
  Engine::Plane _plane;
  float _minDistance = 0;  // squared, as the next one
  float _distance = 0;
  bool _isDragging = false;
  Engine::Vector2 _startPosition;
};

}  // namespace Quib
