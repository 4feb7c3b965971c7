#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// What messages, clips and screens call by a name in the battle's scene: a fighter, a place, a camera, a prop, an
// effect. What lies on the defenders' layer is seen mirrored, so it is not seen where it stands.
struct ISceneObject {
  virtual ~ISceneObject() = default;
  virtual const std::string& Identifier() const = 0;  // a fighter's unique id; "" until the view knows the object
  virtual void SetIdentifier(const std::string& identifier) = 0;
  virtual int32_t Layer() const = 0;
  virtual void SetLayer(int32_t layer) = 0;  // all below it moves, too
  virtual Engine::Event<int32_t>& OnChangeLayer() = 0;
  virtual Engine::SceneObject& EngineObject() const = 0;
  virtual Engine::Vector3 RenderPosition() const = 0;                                     // where it is seen
  virtual Engine::Vector3 MirrorPosition() const = 0;                                     // whatever its layer
  virtual Engine::Vector2 GetScreenPosition(Engine::Vector3 worldOffset = {}) const = 0;  // pixels from the lower left

  template <class T>
  Engine::Ref<T> GetSceneComponentOfType() const {
    return EngineObject().Find<T>();
  }
};

}  // namespace Quib
