#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

namespace Morvent {

struct GameObjectUtils {
  static void SetLayerRecursive(Engine::SceneObject& object, std::string_view layerName);
  static void SetLayerRecursive(Engine::SceneObject& object, int32_t layer);

  template <class T>
  static T& AddRequiredComponent(Engine::SceneObject& target) {
    return target.Require<T>();
  }
  // Adds the first T of every object in the loaded scenes, including inactive objects.
  template <class T>
  static void FindObjectsOfTypeIncludeDisabled(std::vector<T*>& result) {
    VisitLoadedObjects([&](Engine::SceneObject& object) {
      if (Engine::Ref<T> found = object.Find<T>()) result.push_back(found.Get());
    });
  }

 private:
  static void VisitLoadedObjects(const std::function<void(Engine::SceneObject&)>& visit);  // parents first
};

}  // namespace Morvent
