#include "source/Features/AllianceWars/Camera/TrackedZoom.h"

#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"

namespace Quib {

Engine::Ref<WarMapCameraController> TrackedZoom::Camera() {
  const auto controller = AllianceWarsStateController::GetInstance();
  return controller ? controller->CameraController() : nullptr;
}

void TrackedZoom::Follow() {
  const auto camera = Camera();
  if (!camera) return;
  camera->OnZoomChanged.Add(_changed);
  _changed(camera->ZoomLevel());
}

void TrackedZoom::Leave() {
  if (const auto camera = Camera()) camera->OnZoomChanged.Remove(_changed);
}

}  // namespace Quib
