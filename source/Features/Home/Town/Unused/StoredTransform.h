#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// The stored place of an object, to which it can be returned.
struct StoredTransform {
  Engine::Ref<Engine::SceneObject> Transform;
  bool Active = false;
  Engine::Vector3 LocalPosition, LocalRotation;  // in degrees

  void ResetValues() const {
    Transform->SetLocalPosition(LocalPosition);
    Transform->SetLocalAngles(LocalRotation);
    Transform->SetActive(Active);
  }
  bool operator==(const StoredTransform&) const = default;
};

}  // namespace Quib
