#include "engine/render/Camera.h"

#include <numbers>

#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"

namespace Engine {

DESCRIBE(Camera, Component, FieldOfView, Near, Far, Depth, LayerMask, ClearMode);

float Camera::Aspect() const { return float(Device().ScreenWidth) / float(std::max(Device().ScreenHeight, 1)); }

// Half the height of the view at distance 1.
static float HalfHeight(const Camera& camera) {
  return std::tan(camera.FieldOfView / 2 * std::numbers::pi_v<float> / 180);
}

Vector3 Camera::ToViewport(Vector3 world) const {
  Vector3 seen = Owner().Rotation().Inverse() * (world - Owner().Position());
  if (seen.Z == 0) return {0.5f, 0.5f, 0};
  float half = HalfHeight(*this) * seen.Z;
  return {0.5f + seen.X / (2 * half * Aspect()), 0.5f + seen.Y / (2 * half), seen.Z};
}

Vector2 Camera::ToScreen(Vector3 world) const {
  Vector3 place = ToViewport(world);
  return {place.X * float(Device().ScreenWidth), place.Y * float(Device().ScreenHeight)};
}

Ray Camera::RayThrough(Vector2 pixels) const {
  float half = HalfHeight(*this);
  float x = (2 * pixels.X / float(Device().ScreenWidth) - 1) * half * Aspect();
  float y = (2 * pixels.Y / float(Device().ScreenHeight) - 1) * half;
  return {Owner().Position(), Owner().Rotation() * Vector3{x, y, 1}.Normalized()};
}

Ref<Camera> Camera::Main() {
  for (Camera* camera : Scenes::FindAll<Camera>()) {
    if (camera->IsActiveAndEnabled() && camera->Owner().Tag == "Main") return camera;
  }
  return {};
}

}  // namespace Engine
