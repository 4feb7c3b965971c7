#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// The look of a 3D object. Any part may be missing.
struct MeshMaterialInfo {
  Engine::Ref<Engine::Mesh> Mesh;
  Engine::Ref<Engine::Material> Material;
  Engine::Ref<Engine::Texture> Texture;
  bool operator==(const MeshMaterialInfo&) const = default;
  RECORD(MeshMaterialInfo)
};

}  // namespace Quib
