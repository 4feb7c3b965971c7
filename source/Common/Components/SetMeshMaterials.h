#pragma once

#include "engine/ui/Graphic.h"
#include "source/Common/Bindings/IMeshImageMaterial.h"

namespace Quib {

// A mesh on the interface that ignores taps. Without shaders, its picture is shown on its rectangle.
class SetMeshMaterials : public Engine::Graphic, public IMeshImageMaterial {
 public:
  SetMeshMaterials() { ReceivesPointer = false; }
  bool IsMeshMaterialEnabled() const override { return IsEnabled(); }
  Engine::Ref<Engine::Texture> Texture() const override { return m_Texture; }
  Engine::Ref<Engine::Material> Material() const override { return m_material; }
  Engine::Color Color() const { return m_Color; }
  Engine::Ref<Engine::Material> OwnMaterial();  // the first call makes a copy, which only this mesh uses
  bool Initialize(bool force) override;
  void SetEnabled(bool isEnabled) override { Graphic::SetEnabled(isEnabled); }
  void SetMaterial(Engine::Ref<Engine::Material> material) override { m_material = material; }
  void SetMesh(Engine::Ref<Engine::Mesh> mesh) override { m_mesh = mesh; }
  void SetTexture(Engine::Ref<Engine::Texture> texture) override;
  void SetColor(Engine::Color color) override { m_Color = color; }
  Engine::Ref<Engine::Texture> MainTexture() const override;
  void BuildMesh(Engine::VertexList& mesh) override;
  void HandleEnable() override;

 private:
  void CutToMask(Engine::VertexList& mesh) const;
  void LeaveMasksAbove();

  Engine::Ref<Engine::Mesh> m_mesh;
  Engine::Ref<Engine::Material> m_material;
  Engine::Ref<Engine::Texture> m_Texture;
  Engine::Color m_Color;
  bool _nullSetsDefaultTexture = false;  // SetTexture(null) restores the first texture
  Engine::Ref<Engine::Texture> _defaultTexture;
  Engine::Ref<Engine::Mask> CustomMask;  // replaces the masks above it, and may be anywhere
  bool useRectClipping = true;           // without a CustomMask, the masks above apply
  float _zSortingAmount = 0;             // not 0: "_ZSorting" of a material of its own
  DESCRIBED(SetMeshMaterials)
};

}  // namespace Quib
