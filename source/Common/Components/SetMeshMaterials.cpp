#include "source/Common/Components/SetMeshMaterials.h"

#include <algorithm>

#include "engine/ui/UiRect.h"
#include "source/Common/Components/MeshImage.h"

namespace Quib {

DESCRIBE(SetMeshMaterials, Engine::Graphic, m_mesh, m_material, m_Texture, m_Color, _nullSetsDefaultTexture, CustomMask,
         useRectClipping, _zSortingAmount);

bool SetMeshMaterials::Initialize(bool) {
  if (_zSortingAmount != 0 && m_material) OwnMaterial()->Set("_ZSorting", _zSortingAmount);
  return m_mesh && m_mesh->VertexCount > 0;
}
void SetMeshMaterials::HandleEnable() {
  Graphic::HandleEnable();
  Initialize(true);
  if (!useRectClipping || CustomMask) LeaveMasksAbove();
}

// Gives the object a canvas with OverrideSorting, to which the masks above don't apply. It is drawn in the order of the
// canvas above.
void SetMeshMaterials::LeaveMasksAbove() {
  const auto above = Owner().FindAbove<Engine::Canvas>();
  if (!above || Owner().Find<Engine::Canvas>()) return;
  const int32_t order = std::get<int32_t>(above->DrawOrder());
  auto& own = Owner().Add<Engine::Canvas>();
  own.SortingOrder = order;
  own.OverrideSorting = true;
}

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
  if (!MeshImage::PictureOf(m_Texture, m_material)) return;
  Graphic::BuildMesh(mesh);
  if (CustomMask) CutToMask(mesh);
}

void SetMeshMaterials::CutToMask(Engine::VertexList& mesh) const {
  const Engine::Rect whole = GetRect().Local();
  const auto corners = CustomMask->GetRect().WorldCorners();
  const Engine::Vector3 from = Owner().ToLocal(corners[0]), to = Owner().ToLocal(corners[2]);
  const auto [left, right] = std::minmax(from.X, to.X);
  const auto [lower, upper] = std::minmax(from.Y, to.Y);
  if (!(whole.Width > 0 && whole.Height > 0)) return;
  for (Engine::Vertex& vertex : mesh.Quads) {
    auto& at = vertex.Position;
    at = {std::clamp(at.X, left, right), std::clamp(at.Y, lower, upper), at.Z};
    vertex.Uv[0] = {(at.X - whole.X) / whole.Width, (at.Y - whole.Y) / whole.Height, 0, 0};
  }
}

}  // namespace Quib
