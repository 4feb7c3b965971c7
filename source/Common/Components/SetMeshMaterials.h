#pragma once

#include "engine/ui/UiRect.h"
#include "source/Common/Bindings/IMeshImageMaterial.h"

namespace Quib {

// A mesh on the interface that is no picture: it takes no pointers and no part in the layout.
class SetMeshMaterials : public Engine::UiComponent, public IMeshImageMaterial {
 public:
  bool IsMeshMaterialEnabled() const override { return IsEnabled(); }
  Engine::Ref<Engine::Texture> Texture() const override { return m_Texture; }
  Engine::Ref<Engine::Material> Material() const override { return m_material; }
  Engine::Color Color() const { return m_Color; }
  bool Initialize(bool force) override;
  void SetEnabled(bool isEnabled) override { UiComponent::SetEnabled(isEnabled); }
  void SetMaterial(Engine::Ref<Engine::Material> material) override { m_material = material; }
  void SetMesh(Engine::Ref<Engine::Mesh> mesh) override { m_mesh = mesh; }
  void SetTexture(Engine::Ref<Engine::Texture> texture) override;
  void SetColor(Engine::Color color) override { m_Color = color; }

 private:
  Engine::Ref<Engine::Mesh> m_mesh;
  Engine::Ref<Engine::Material> m_material;
  Engine::Ref<Engine::Texture> m_Texture;
  Engine::Color m_Color;
  bool _nullSetsDefaultTexture = false;  // no texture means the first one that it had
  Engine::Ref<Engine::Texture> _defaultTexture;
  DESCRIBED(SetMeshMaterials)
};

}  // namespace Quib
