#pragma once

#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

namespace Quib {

// The camera that shows the town.
class HomeScreenCamera : public Engine::Component {
 public:
  static Engine::Ref<HomeScreenCamera> Instance() { return _instance; }
  Engine::Ref<Engine::Camera> GetCamera() const { return _targetCamera; }
  void SetCameraEnabled(bool isEnabled);

  void HandleCreation() override;

 private:
  static inline Engine::Ref<HomeScreenCamera> _instance;
  Engine::Ref<Engine::Camera> _targetCamera;  // null: the camera beside this component
  DESCRIBED(HomeScreenCamera)
};

}  // namespace Quib
