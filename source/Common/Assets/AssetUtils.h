#pragma once

#include "engine/scene/SceneObject.h"

namespace Quib {

// Gives the memory of assets back, unless somebody else still refers to them.
struct AssetUtils {
  static void UnloadAsset(const Engine::Ref<Engine::Object>& asset);  // scene objects and components are left alone
  // The meshes, materials and textures of a template that is given up in this frame.
  static void UnloadTemplate(const Engine::Ref<Engine::SceneObject>& objectTemplate);
};

}  // namespace Quib
