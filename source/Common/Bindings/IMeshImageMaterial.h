#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

// A component that draws a mesh on the interface, as bindings use it.
class IMeshImageMaterial {
 public:
  virtual ~IMeshImageMaterial() = default;
  virtual bool IsMeshMaterialEnabled() const = 0;
  virtual Engine::Ref<Engine::Texture> Texture() const = 0;
  virtual Engine::Ref<Engine::Material> Material() const = 0;
  virtual bool Initialize(bool force) = 0;  // shows what was set; false: there is nothing to draw
  virtual void SetEnabled(bool isEnabled) = 0;
  virtual void SetMaterial(Engine::Ref<Engine::Material> material) = 0;
  virtual void SetMesh(Engine::Ref<Engine::Mesh> mesh) = 0;
  virtual void SetTexture(Engine::Ref<Engine::Texture> texture) = 0;
  virtual void SetColor(Engine::Color color) = 0;
};

}  // namespace Quib
