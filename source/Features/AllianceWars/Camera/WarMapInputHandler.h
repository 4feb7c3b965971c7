#pragma once

#include "engine/core/Any.h"
#include "engine/scene/Component.h"

namespace Quib {

class IWarNode;
class WarMapCameraController;
class WarMapInputDetector;

// While no other screen lies over the war's map, taps open its nodes and drags move the camera.
class WarMapInputHandler : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  void HandleScreen(const std::string& previous, const std::string& next, int32_t layer, const Engine::Any& context);
  void HandleNode(IWarNode& node);
  void HandleDrag(Engine::Vector3 from, Engine::Vector3 to);

  Engine::Ref<WarMapInputDetector> _inputDetector;
  Engine::Ref<WarMapCameraController> _cameraController;
  DESCRIBED(WarMapInputHandler)
};

}  // namespace Quib
