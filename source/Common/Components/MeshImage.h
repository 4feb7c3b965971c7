#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/IMeshImageMaterial.h"

namespace Quib {

// A mesh on the interface. Without shaders, its picture is shown on its rectangle.
class MeshImage : public Engine::Graphic, public IMeshImageMaterial {
 public:
  bool IsMeshMaterialEnabled() const override { return IsEnabled(); }
  Engine::Ref<Engine::Texture> Texture() const override { return m_Texture; }
  Engine::Ref<Engine::Material> Material() const override { return Graphic::Material; }
  bool Initialize(bool) override { return true; }
  void HandleCreation() override;
  void SetEnabled(bool isEnabled) override { Graphic::SetEnabled(isEnabled); }
  void SetMaterial(Engine::Ref<Engine::Material> material) override { Graphic::Material = material; }
  void SetMesh(Engine::Ref<Engine::Mesh> mesh) override { m_Mesh = mesh; }
  void SetTexture(Engine::Ref<Engine::Texture> texture) override;  // null: keeps the old one
  void SetColor(Engine::Color color) override { Color = color; }

  Engine::Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(Engine::VertexList& mesh) override;  // nothing without a picture

  // The picture of a mesh: its own texture, else that of its material. Null if it has neither.
  static Engine::Ref<Engine::Texture> PictureOf(const Engine::Ref<Engine::Texture>& texture,
                                                const Engine::Ref<Engine::Material>& material);

 private:
  Engine::Ref<Engine::Mesh> m_Mesh;
  Engine::Ref<Engine::Texture> m_Texture;  // null: that of the material
  bool m_UseMask = true;                   // otherwise masks above don't cut it off
  DESCRIBED(MeshImage)
};

}  // namespace Quib
