#pragma once

#include "source/Features/AllianceWars/Camera/DragDetector.h"
#include "source/Features/AllianceWars/Camera/TouchDetector.h"

namespace Quib {

class IWarNode;

// Detects taps and drags on the war's map while it is enabled.
class WarMapInputDetector : public Engine::Component {
 public:
  Engine::Event<IWarNode&> OnTapNode;
  Engine::Event<Engine::Vector3, Engine::Vector3> OnDragMap;  // from, to: points on the ground
  Engine::Ref<Engine::Camera> MapCamera;

  void HandleCreation() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  void HandleTouch(Engine::Vector2 position, const Engine::Ref<Engine::BoxCollider>& collider);
  void HandleDrag(Engine::Vector3 from, Engine::Vector3 to) { OnDragMap.Raise(from, to); }

  TouchDetectorConfig _touchConfig;
  DragDetectorConfig _dragConfig;
  bool _enableTouchDetector = true, _enableDragDetector = true;
  TouchDetector _touchDetector;
  DragDetector _dragDetector;
  DESCRIBED(WarMapInputDetector)
};

}  // namespace Quib
