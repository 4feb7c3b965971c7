#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace Quib {

// Moves the battle's camera to the crate that was won. Disabled until then.
class EndMatchCameraBehaviour : public Engine::Component {
 public:
  Engine::Vector3 TargetPosition{0, 1.6f, -11};
  Engine::Vector3 FinalRotation;  // in degrees, if UseRotation
  bool UseRotation = false;
  float TimeToComplete = 1, StartDelay = 1.5f;  // seconds

  void StartShowCrate(Engine::Callback<void()> callback);
  void HandleFrame() override;

 private:
  void Finish();

  Engine::Ref<Engine::SceneObject> _camera;
  Engine::Vector3 _initialPosition;
  Engine::Quaternion _initialRotation;
  float _delay = 0, _fraction = 0;
  Engine::Callback<void()> _callback;
  DESCRIBED(EndMatchCameraBehaviour)
};

}  // namespace Quib
