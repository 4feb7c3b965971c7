#pragma once

#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"

namespace Quib {

// Notifies a screen over the war's map of the camera's zoom level: at once, and after each change.
//   TrackedZoom _zoom{Engine::Bind<&ZonesViewModel::HandleZoom>(this)};  // Follow in OnShow, Leave in OnHide
class TrackedZoom {
 public:
  explicit TrackedZoom(Engine::Callback<void(EZoomLevel)> changed) : _changed(std::move(changed)) {}

  void Follow();
  void Leave();
  static Engine::Ref<WarMapCameraController> Camera();  // null: the map isn't there

 private:
  Engine::Callback<void(EZoomLevel)> _changed;
};

}  // namespace Quib
