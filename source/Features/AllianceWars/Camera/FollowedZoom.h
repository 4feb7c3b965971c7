#pragma once

#include "source/Features/AllianceWars/Camera/WarMapCameraController.h"

namespace Quib {

// Tells a screen over the war's map how near the camera is: at once, and after each change.
//   FollowedZoom _zoom{Engine::Bind<&ZonesViewModel::HandleZoom>(this)};  // Follow in OnShow, Leave in OnHide
class FollowedZoom {
 public:
  explicit FollowedZoom(Engine::Callback<void(EZoomLevel)> changed) : _changed(std::move(changed)) {}

  void Follow();
  void Leave();
  static Engine::Ref<WarMapCameraController> Camera();  // null: the map isn't there

 private:
  Engine::Callback<void(EZoomLevel)> _changed;
};

}  // namespace Quib
