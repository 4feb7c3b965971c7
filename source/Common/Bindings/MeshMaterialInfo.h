#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// What a thing in 3D looks like. Any of it may be missing.
struct MeshMaterialInfo {
  Engine::Ref<Engine::Mesh> Mesh;
  Engine::Ref<Engine::Material> Material;
  Engine::Ref<Engine::Texture> Texture;
  bool operator==(const MeshMaterialInfo&) const = default;
  RECORD(MeshMaterialInfo)
};

}  // namespace Quib
