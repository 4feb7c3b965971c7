/*
 * Applies the card helper to a mesh image: its material is read and replaced through the assigned
 * image or the one beside it, and the alpha is set in `OnPreRenderCanvas`.
 */
#include "source/Common/Components/Unused/CardUIHelper.h"

namespace Quib {

DESCRIBE(CardUIHelper, CardMaterialHelper, _graphic, _Alpha);

// ---- In the interface

Engine::Ref<MeshImage> CardUIHelper::Card() const { return _graphic ? _graphic : Owner().Find<MeshImage>(); }
Engine::Ref<Engine::Material> CardUIHelper::Shown() const {
  const auto card = Card();
  return card ? card->Material() : nullptr;
}
void CardUIHelper::Show(const Engine::Ref<Engine::Material>& material) {
  if (auto card = Card()) card->SetMaterial(material);
}

void CardUIHelper::OnPreRenderCanvas() { Set("_Alpha", _Alpha); }

}  // namespace Quib
