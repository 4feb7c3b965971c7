#pragma once

#include <cmath>
#include <optional>

#include "engine/scene/Component.h"

namespace Engine {

// Only boxes, rays and a walker; there is no simulation.
struct BoxCollider : Component {
  Vector3 Center, Size{1, 1, 1};
  bool IsTrigger = false;
  Vector3 WorldCenter() const, WorldSize() const;
  DESCRIBED(BoxCollider)
};
struct RayHit {
  Ref<BoxCollider> Collider;
  Ref<SceneObject> Object;
  Vector3 Point;
  float Distance = 0;
};
// Returns the nearest hit at the current positions.
std::optional<RayHit> CastRay(const Ray& ray, float distance = INFINITY, int32_t layerMask = -1,
                              bool triggersToo = true);

ENUM(Contact, CollisionBegin, CollisionEnd, TriggerEnter, TriggerLeave);
struct ContactHandler {  // called by tests
  virtual ~ContactHandler() = default;
  virtual void HandleContact(Contact kind, BoxCollider& other) = 0;
};

// Moves its object straight to the target. Only Speed and StoppingDistance have an effect.
struct Walker : Component {
  float Speed = 1, AngularSpeed = 360, Acceleration = 10, StoppingDistance = 0, Height = 1, Radius = 0.5f;
  void GoTo(Vector3 target);
  void Stop();
  bool HasPath() const { return _target.has_value(); }
  void HandleFrame() override;

 private:
  std::optional<Vector3> _target;
  DESCRIBED(Walker)
};

}  // namespace Engine
