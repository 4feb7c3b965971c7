#include "source/Common/Components/SetMeshMaterials.h"

#include "source/Common/Components/MeshImage.h"

namespace Quib {

DESCRIBE(SetMeshMaterials, Engine::Graphic, m_mesh, m_material, m_Texture, m_Color, _nullSetsDefaultTexture);

bool SetMeshMaterials::Initialize(bool) { return m_mesh && m_mesh->VertexCount > 0; }

void SetMeshMaterials::SetTexture(Engine::Ref<Engine::Texture> texture) {
  if (_nullSetsDefaultTexture) {
    if (!_defaultTexture) _defaultTexture = m_Texture;
    if (!texture) texture = _defaultTexture;
  }
  m_Texture = texture;
}

Engine::Ref<Engine::Material> SetMeshMaterials::OwnMaterial() {
  Graphic::Material = m_material;
  return m_material = Graphic::OwnMaterial();
}

Engine::Ref<Engine::Texture> SetMeshMaterials::MainTexture() const {
  const auto picture = MeshImage::PictureOf(m_Texture, m_material);
  return picture ? picture : Graphic::MainTexture();
}

void SetMeshMaterials::BuildMesh(Engine::VertexList& mesh) {
  Graphic::Color = m_Color;
  if (MeshImage::PictureOf(m_Texture, m_material)) Graphic::BuildMesh(mesh);
}

}  // namespace Quib
