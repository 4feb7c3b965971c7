#include "source/Features/AllianceWars/Camera/FollowedZoom.h"

#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"

namespace Quib {

Engine::Ref<WarMapCameraController> FollowedZoom::Camera() {
  const auto controller = AllianceWarsStateController::GetInstance();
  return controller ? controller->CameraController() : nullptr;
}

void FollowedZoom::Follow() {
  const auto camera = Camera();
  if (!camera) return;
  camera->OnZoomChanged.Add(_changed);
  _changed(camera->ZoomLevel());
}

void FollowedZoom::Leave() {
  if (const auto camera = Camera()) camera->OnZoomChanged.Remove(_changed);
}

}  // namespace Quib
