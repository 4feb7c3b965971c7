#include "source/Common/Components/SetMeshMaterials.h"

namespace Quib {

DESCRIBE(SetMeshMaterials, Engine::UiComponent, m_mesh, m_material, m_Texture, m_Color, _nullSetsDefaultTexture);

bool SetMeshMaterials::Initialize(bool) { return m_mesh && m_mesh->VertexCount > 0; }

void SetMeshMaterials::SetTexture(Engine::Ref<Engine::Texture> texture) {
  if (_nullSetsDefaultTexture) {
    if (!_defaultTexture) _defaultTexture = m_Texture;
    if (!texture) texture = _defaultTexture;
  }
  m_Texture = texture;
}

}  // namespace Quib
