#include "source/Common/Components/CardMaterials.h"

#include "source/Common/Components/MeshImage.h"

namespace Quib {

DESCRIBE(CardMaterialHelper, Engine::Component, _referenceMaterial);
DESCRIBE(CardBendHelper, CardMaterialHelper, _graphic, _Color, _bendPower, _bendPosition, _smearStrength,
         _smearInfluence, _smearPosition, _smearRotation);

// ---- The copy

void CardMaterialHelper::ReAssignMaterial() {
  if (!_referenceMaterial) _referenceMaterial = Shown();
  if (!_materialInstance && _referenceMaterial) ReAssignMaterial(_referenceMaterial);
}

void CardMaterialHelper::ReAssignMaterial(const Engine::Ref<Engine::Material>& newMaterial) {
  _referenceMaterial = newMaterial;
  _materialInstance = Engine::CopyAsset(newMaterial);
  _materialInstance->Name = newMaterial->Name + " (Instanced)";
  Show(_materialInstance);
}

void CardMaterialHelper::HandleEnable() {
  ReAssignMaterial();
  Engine::Canvas::WillDraw().Add(Engine::Bind<&CardMaterialHelper::OnPreRenderCanvas>(this));
}

void CardMaterialHelper::HandleDisable() {
  Engine::Canvas::WillDraw().Remove(Engine::Bind<&CardMaterialHelper::OnPreRenderCanvas>(this));
  if (_materialInstance) Show(_referenceMaterial);
  _materialInstance = nullptr;
}

void CardMaterialHelper::Set(Engine::NameId property, Engine::Any value) const {
  if (_materialInstance) _materialInstance->Set(property, std::move(value));
}

// ---- In the world

Engine::Ref<Engine::MeshRenderer> CardBendHelper::Card() const {
  return _graphic ? _graphic : Owner().Find<Engine::MeshRenderer>();
}
Engine::Ref<Engine::Material> CardBendHelper::Shown() const {
  const auto card = Card();
  return card && !card->SharedMaterials.empty() ? card->SharedMaterials[0] : nullptr;
}
void CardBendHelper::Show(const Engine::Ref<Engine::Material>& material) {
  if (auto card = Card()) card->SharedMaterials = {material};
}

void CardBendHelper::OnPreRenderCanvas() {
  Set("_Color", _Color);
  Set("_BendPower", _bendPower);
  Set("_BendPos", _bendPosition);
  Set("_SmearStrength", _smearStrength);
  Set("_SmearInfluence", _smearInfluence);
  Set("_SmearPosition", _smearPosition);
  Set("_SmearRotation", _smearRotation);
}

}  // namespace Quib
