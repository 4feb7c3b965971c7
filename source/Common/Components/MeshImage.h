#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/IMeshImageMaterial.h"

namespace Quib {

// A mesh among the pictures of the interface. Without shaders its picture is seen, on its rectangle.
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
  void SetTexture(Engine::Ref<Engine::Texture> texture) override;  // none: the old one stays
  void SetColor(Engine::Color color) override { Color = color; }

  Engine::Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(Engine::VertexList& mesh) override;  // nothing without a picture

  // What a mesh shows: its own texture, else that of its material. None: neither has one.
  static Engine::Ref<Engine::Texture> PictureOf(const Engine::Ref<Engine::Texture>& texture,
                                                const Engine::Ref<Engine::Material>& material);

 private:
  Engine::Ref<Engine::Mesh> m_Mesh;
  Engine::Ref<Engine::Texture> m_Texture;  // none: that of the material
  bool m_UseMask = true;                   // else it is seen whole, whatever it lies in
  DESCRIBED(MeshImage)
};

}  // namespace Quib
