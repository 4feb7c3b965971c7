#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// An object of the battle's scene that messages, clips and screens find by name: a fighter, a place, a camera, a prop,
// an effect. Objects on the defenders' layer are seen mirrored, so not at their own position.
struct ISceneObject {
  virtual ~ISceneObject() = default;
  virtual const std::string& Identifier() const = 0;  // a fighter's unique id; "" until the view knows the object
  virtual void SetIdentifier(const std::string& identifier) = 0;
  virtual int32_t Layer() const = 0;
  virtual void SetLayer(int32_t layer) = 0;  // also changes the layer of all objects below
  virtual Engine::Event<int32_t>& OnChangeLayer() = 0;
  virtual Engine::SceneObject& EngineObject() const = 0;
  virtual Engine::Vector3 RenderPosition() const = 0;  // the position at which the player sees it
  virtual Engine::Vector3 MirrorPosition() const = 0;  // its mirror image, whatever its layer
  virtual Engine::Vector2 GetScreenPosition(Engine::Vector3 worldOffset = {}) const = 0;  // pixels from the lower left

  template <class T>
  Engine::Ref<T> GetSceneComponentOfType() const {
    return EngineObject().Find<T>();
  }
};

}  // namespace Quib
