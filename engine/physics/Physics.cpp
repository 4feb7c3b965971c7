#include "engine/physics/Physics.h"

#include <algorithm>

#include "engine/assets/Scenes.h"

namespace Engine {

DESCRIBE(BoxCollider, Component, Center, Size, IsTrigger);
DESCRIBE(Walker, Component, Speed, AngularSpeed, Acceleration, StoppingDistance, Height, Radius);

Vector3 BoxCollider::WorldCenter() const { return Owner().ToWorld(Center); }

Vector3 BoxCollider::WorldSize() const {
  Vector3 size = Size;
  for (const SceneObject* object = &Owner(); object; object = object->Parent().Get()) {
    Vector3 scale = object->LocalScale();
    size = {size.X * std::abs(scale.X), size.Y * std::abs(scale.Y), size.Z * std::abs(scale.Z)};
  }
  return size;
}

// Returns the distance at which the ray enters the box, calculated in the box's own space, where its sides are parallel
// to the axes.
static std::optional<float> Enter(const BoxCollider& box, const Ray& ray) {
  Vector3 origin = box.Owner().ToLocal(ray.Origin) - box.Center;
  Vector3 direction = box.Owner().ToLocal(ray.Origin + ray.Direction) - box.Center - origin;
  const float from[] = {origin.X, origin.Y, origin.Z};
  const float along[] = {direction.X, direction.Y, direction.Z};
  const float half[] = {box.Size.X / 2, box.Size.Y / 2, box.Size.Z / 2};
  float enter = 0;
  float leave = INFINITY;
  for (int axis = 0; axis < 3; ++axis) {
    if (along[axis] == 0) {
      if (std::abs(from[axis]) > half[axis]) return {};
      continue;
    }
    float a = (-half[axis] - from[axis]) / along[axis];
    float b = (half[axis] - from[axis]) / along[axis];
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
  }
  return enter <= leave ? std::optional(enter) : std::nullopt;
}

std::optional<RayHit> CastRay(const Ray& ray, float distance, int32_t layerMask, bool triggersToo) {
  std::optional<RayHit> nearest;
  Ray unit{ray.Origin, ray.Direction.Normalized()};
  for (BoxCollider* box : Scenes::FindAll<BoxCollider>()) {
    SceneObject& object = box->Owner();
    bool isMasked = object.Layer >= 0 && object.Layer < 32 && !(uint32_t(layerMask) >> object.Layer & 1);
    if (!box->IsActiveAndEnabled() || isMasked || (box->IsTrigger && !triggersToo)) continue;
    auto enter = Enter(*box, unit);
    if (!enter || *enter > distance || (nearest && nearest->Distance <= *enter)) continue;
    nearest = RayHit{box, object, unit.At(*enter), *enter};
  }
  return nearest;
}

void Walker::GoTo(Vector3 target) { _target = target; }
void Walker::Stop() { _target.reset(); }

void Walker::HandleFrame() {
  if (!_target) return;
  Vector3 way = *_target - Owner().Position();
  if (Vector3 flat{way.X, 0, way.Z}; flat.Length() > 1e-4f) Owner().SetForward(flat);
  float left = std::max(way.Length() - StoppingDistance, 0.0f);
  float step = std::min(Speed * Time::Delta(), left);
  Owner().SetPosition(MoveTowards(Owner().Position(), *_target, step));
  if (step >= left) _target.reset();
}

}  // namespace Engine
