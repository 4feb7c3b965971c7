#include "engine/render/Camera.h"

#include <numbers>

#include "engine/assets/Scenes.h"
#include "engine/device/Device.h"
#include "engine/render/DrawOrder.h"

namespace Engine {

DESCRIBE(Camera, Component, FieldOfView, Near, Far, Depth, LayerMask, IsMirrored, ClearMode);

bool LayerMask::Has(int32_t layer) const {
  return layer >= 0 && layer < 32 ? (uint32_t(Bits) >> layer & 1) != 0 : Bits == -1;
}

bool ReadData(const Any& data, LayerMask& target) {
  int64_t bits = 0;
  if (data.Is<ValueList>()) {
    for (size_t i = 0; i < data.Count(); ++i) {
      const int32_t layer = Scenes::Layer(data[i].ToText());
      if (layer < 0) return false;
      bits |= int64_t(1) << layer;
    }
  } else if (!ReadInteger(data, bits)) {
    return false;
  }
  target = int32_t(bits);
  return true;
}
Any WriteData(const LayerMask& value) { return value.Bits; }

float Camera::Aspect() const { return float(Device().ScreenWidth) / float(std::max(Device().ScreenHeight, 1)); }

float Camera::HalfHeight() const { return std::tan(FieldOfView / 2 * std::numbers::pi_v<float> / 180); }

Vector3 Camera::ToViewport(Vector3 world) const {
  Vector3 seen = Owner().Rotation().Inverse() * (world - Owner().Position());
  if (IsMirrored) seen.X = -seen.X;
  if (seen.Z == 0) return {0.5f, 0.5f, 0};
  float half = HalfHeight() * seen.Z;
  return {0.5f + seen.X / (2 * half * Aspect()), 0.5f + seen.Y / (2 * half), seen.Z};
}

Vector2 Camera::ToScreen(Vector3 world) const {
  Vector3 place = ToViewport(world);
  return {place.X * float(Device().ScreenWidth), place.Y * float(Device().ScreenHeight)};
}

Ray Camera::RayThrough(Vector2 pixels) const {
  float half = HalfHeight();
  float x = (2 * pixels.X / float(Device().ScreenWidth) - 1) * half * Aspect();
  float y = (2 * pixels.Y / float(Device().ScreenHeight) - 1) * half;
  const Vector3 along = Owner().Rotation() * Vector3{IsMirrored ? -x : x, y, 1};
  return {Owner().Position() + along * NearestSeen, along.Normalized()};
}

static std::vector<const Camera*> _cameras;  // the active cameras

void Camera::HandleEnable() { _cameras.push_back(this); }
void Camera::HandleDisable() { std::erase(_cameras, this); }

static Ref<Camera> FindMain(const SceneObject& object) {
  if (!object.IsActive()) return {};
  Ref<Camera> found = object.Tag == "Main" ? object.Find<Camera>() : nullptr;
  if (found && found->IsEnabled()) return found;
  found = nullptr;
  object.ReadChildren([&](const SceneObject& child) {
    if (!found) found = FindMain(child);
  });
  return found;
}

// Hit tests call this each time while there is no main camera, so the scenes are searched only if there may be one.
Ref<Camera> Camera::Main() {
  if (std::ranges::none_of(_cameras, [](const Camera* camera) { return camera->Owner().Tag == "Main"; })) return {};
  for (const Scene* scene : World::Scenes()) {
    for (const SceneObject* root : scene->Roots()) {
      if (Ref<Camera> found = FindMain(*root)) return found;
    }
  }
  return {};
}

}  // namespace Engine
