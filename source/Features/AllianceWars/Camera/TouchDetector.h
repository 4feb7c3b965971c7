#pragma once

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace Quib {

struct TouchDetectorConfig {
  float MaxTime = 0;            // seconds
  float MaxDistance = 0;        // pixels; authored in widths of the screen
  Engine::LayerMask LayerMask;  // of what can be tapped
  RECORD(TouchDetectorConfig)
};

// Tells of a short tap on a thing in the world.
class TouchDetector {
 public:
  Engine::Event<Engine::Vector2, const Engine::Ref<Engine::BoxCollider>&> OnTouch;

  void Initialize(const TouchDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera);
  void Update();  // in each frame
  void Cancel() { _isTapping = false; }

 private:
  void Begin();

  TouchDetectorConfig _config;
  Engine::Ref<Engine::Camera> _camera;
  bool _isTapping = false;
  Engine::Vector2 _startPosition;
  Engine::Ref<Engine::BoxCollider> _collider;  // that was pressed
  float _time = 0;
  float _distance = 0;  // from where it was pressed, of all frames together: who lingers elsewhere doesn't tap
};

}  // namespace Quib
