#include "source/Common/Components/MeshImage.h"

namespace Quib {

DESCRIBE(MeshImage, Engine::Graphic, m_Mesh, m_Texture, m_UseMask);

void MeshImage::HandleCreation() {
  Graphic::HandleCreation();
  if (m_UseMask) return;
  int32_t order = 0;
  for (const Engine::Canvas* canvas : Owner().FindAllAbove<Engine::Canvas>()) {
    order = canvas->SortingOrder;
    if (canvas->OverrideSorting) break;
  }
  auto& own = Owner().Require<Engine::Canvas>();  // no mask cuts off what has an order of its own
  own.OverrideSorting = true;
  own.SortingOrder = order;
}

void MeshImage::SetTexture(Engine::Ref<Engine::Texture> texture) {
  if (texture) m_Texture = texture;
}

Engine::Ref<Engine::Texture> MeshImage::PictureOf(const Engine::Ref<Engine::Texture>& texture,
                                                  const Engine::Ref<Engine::Material>& material) {
  return texture || !material ? texture : material->Get<Engine::Ref<Engine::Texture>>("_MainTex");
}

Engine::Ref<Engine::Texture> MeshImage::MainTexture() const {
  const auto picture = PictureOf(m_Texture, Graphic::Material);
  return picture ? picture : Graphic::MainTexture();
}

void MeshImage::BuildMesh(Engine::VertexList& mesh) {
  if (PictureOf(m_Texture, Graphic::Material)) Graphic::BuildMesh(mesh);
}

}  // namespace Quib
