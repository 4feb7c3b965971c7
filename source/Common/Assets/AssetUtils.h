#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Frees the memory of assets, unless other code still refers to them.
struct AssetUtils {
  static void UnloadAsset(const Engine::Ref<Engine::Object>& asset);  // scene objects and components are left alone
  // Unloads the meshes, materials and textures of a template that is released in this frame.
  static void UnloadTemplate(const Engine::Ref<Engine::SceneObject>& objectTemplate);
};

}  // namespace Quib
