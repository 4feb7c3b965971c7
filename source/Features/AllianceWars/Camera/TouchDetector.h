#pragma once

#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"

namespace Quib {

struct TouchDetectorConfig {
  float MaxTime = 0;            // seconds
  float MaxDistance = 0;        // pixels; authored as a share of the screen's width
  Engine::LayerMask LayerMask;  // the layers of what can be tapped
  RECORD(TouchDetectorConfig)
};

// Detects short taps on objects of the world.
class TouchDetector {
 public:
  Engine::Event<Engine::Vector2, const Engine::Ref<Engine::BoxCollider>&> OnTouch;

  void Initialize(const TouchDetectorConfig& config, const Engine::Ref<Engine::Camera>& camera);
  void Update();  // call it in each frame
  void Cancel() { _isTapping = false; }

 private:
  void Begin();

  TouchDetectorConfig _config;
  Engine::Ref<Engine::Camera> _camera;
  bool _isTapping = false;
  Engine::Vector2 _startPosition;
  Engine::Ref<Engine::BoxCollider> _collider;  // what was pressed
  float _time = 0;
  // Distances from the pressed point, added up over all frames: a finger that stays elsewhere is no tap.
  float _distance = 0;
};

}  // namespace Quib
