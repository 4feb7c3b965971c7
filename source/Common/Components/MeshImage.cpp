#include "source/Common/Components/MeshImage.h"

namespace Quib {

DESCRIBE(MeshImage, Engine::Graphic, m_Mesh, m_Texture);

void MeshImage::SetTexture(Engine::Ref<Engine::Texture> texture) {
  if (texture) m_Texture = texture;
}

Engine::Ref<Engine::Texture> MeshImage::MainTexture() const {
  auto texture = m_Texture;
  if (!texture && Graphic::Material) texture = Graphic::Material->Get<Engine::Ref<Engine::Texture>>("_MainTex");
  return texture ? texture : Graphic::MainTexture();
}

}  // namespace Quib
