#pragma once

#include "engine/scene/Component.h"

namespace Engine {

// no simulation: boxes, rays, a walker
struct BoxCollider : Component {
  Vector3 Center, Size{1, 1, 1};
  bool IsTrigger = false;
  Vector3 WorldCenter() const, WorldSize() const;
};
struct RayHit {
  Ref<BoxCollider> Collider;
  Ref<SceneObject> Object;
  Vector3 Point;
  float Distance = 0;
};
std::optional<RayHit> CastRay(const Ray& ray, float distance = INFINITY, int32_t layerMask = -1,
                              bool triggersToo = true);  // nearest; places as they are now
ENUM(Contact, CollisionBegin, CollisionEnd, TriggerEnter, TriggerLeave);
struct ContactHandler {
  virtual ~ContactHandler() = default;
  virtual void HandleContact(Contact kind, BoxCollider& other) = 0;
};                           // a test calls it
struct Walker : Component {  // moves its object straight to the target, in step 4
  float Speed = 1, AngularSpeed = 360, Acceleration = 10, StoppingDistance = 0, Height = 1, Radius = 0.5f;
  void GoTo(Vector3 target);
  void Stop();
  void Warp(Vector3 position);
  bool HasPath() const;
  float RemainingDistance() const;
};

}  // namespace Engine
