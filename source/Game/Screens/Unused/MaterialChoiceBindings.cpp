/*
 * Turns bound values into materials, textures and colours on components of the binding's own
 * object, or on a graphic assigned to it. The component is looked up in HandleCreation or, in some
 * bindings, not until SetValue, which then writes to it. The rarity binding only picks a material
 * and leaves the rest to GraphicMaterialBinding. Where a binding needs a material or component
 * that it couldn't find, the value has no visible effect.
 */
#include "source/Game/Screens/Unused/MaterialChoiceBindings.h"

#include "source/Common/Components/MeshImage.h"
#include "source/Common/Components/SetMeshMaterials.h"
#include "source/Common/Util/SpriteHelper.h"
#include "source/Game/Catalogue/Models/GICharacter.h"

namespace Quib {

DESCRIBE(GraphicMaterialBinding, Binding, _disableGraphicWhenNullValue, _graphic);
DESCRIBE(CharacterRarityMaterialSetup, Engine::DataAsset, _materialsByRarity);
DESCRIBE(CharacterRarityGraphicMaterialBinding, GraphicMaterialBinding, _setup);
DESCRIBE(MaterialCopyAndShaderParameterBinding, Binding, _shaderProperty);
DESCRIBE(SetMeshMaterialBinding, Binding, _isSetMesh);
DESCRIBE(TextureMaterialImageBinding, Binding, _textureVar, _material);
DESCRIBE(TextureSetMeshMaterialsBinding, Binding);
DESCRIBE(ToggleGraphicColorBinding, Binding, ColorToSet, Inverse);
DESCRIBE(MaskableGraphicColorSwapper, Binding, _maskableGraphic, _activated, _deactivated);

// ---- Materials

void GraphicMaterialBinding::HandleCreation() {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
}

void GraphicMaterialBinding::SetValue(const Engine::Any& value) {
  if (!_graphic) return;
  _graphic->Material = value.As<Engine::Material>();
  // A material switches the graphic on. Without one, _disableGraphicWhenNullValue switches it off;
  // if that is false, the graphic stays on or off as it was.
  if (_graphic->Material || _disableGraphicWhenNullValue) _graphic->SetEnabled(bool(_graphic->Material));
}

Engine::Ref<Engine::Material> CharacterRarityMaterialSetup::GetMaterial(ECharacterRarity rarity) const {
  const auto index = size_t(rarity);  // one below 0 is too large as well
  // The rarity's number is the index: with three entries, 2 gives the last one and 3 gives null.
  return index < _materialsByRarity.size() ? _materialsByRarity[index] : nullptr;
}

void CharacterRarityGraphicMaterialBinding::SetValue(const Engine::Any& value) {
  Engine::Ref<Engine::Material> material;
  if (const auto* character = value.As<GICharacter>(); character && _setup) {
    material = _setup->GetMaterial(character->Rarity());
  } else if (const auto* rarity = value.As<ECharacterRarity>(); rarity && _setup) {
    material = _setup->GetMaterial(*rarity);
  }
  // Also reached with null, for another kind of value or without a _setup, so that the base class
  // clears the material and can switch the graphic off.
  GraphicMaterialBinding::SetValue(material);
}

void MaterialCopyAndShaderParameterBinding::HandleCreation() {
  // A renderer takes precedence: if it has no materials, the graphic isn't tried and _material
  // stays null.
  if (const auto renderer = Owner().Find<Engine::MeshRenderer>()) {
    if (!renderer->Materials().empty()) _material = renderer->Materials().front();
  } else if (const auto graphic = Owner().Find<Engine::Graphic>()) {
    _material = graphic->OwnMaterial();
  }
}

void MaterialCopyAndShaderParameterBinding::SetValue(const Engine::Any& value) {
  if (!_material || _shaderProperty.empty()) return;
  // Any other kind of value, a missing texture included, leaves the property as it was.
  if (value.Is<float>() || value.Is<int32_t>() || value.Is<Engine::Color>() || value.As<Engine::Texture>()) {
    _material->Set(_shaderProperty, value);
  }
}

// ---- Meshes on the interface

void SetMeshMaterialBinding::SetValue(const Engine::Any& value) {
  if (!value.IsNone()) SetMeshMaterial(value.Get<MeshMaterialInfo>());
}

void SetMeshMaterialBinding::SetMeshMaterial(const MeshMaterialInfo& info) {
  // Searched for on the first call, and on later ones until it is found.
  if (!_meshImageMaterial && _isSetMesh) _meshImageMaterial = Owner().Find<SetMeshMaterials>();
  if (!_meshImageMaterial && !_isSetMesh) _meshImageMaterial = Owner().Find<MeshImage>();
  if (!_meshImageMaterial) return;
  if (info.Mesh) _meshImageMaterial->SetMesh(info.Mesh);
  if (info.Texture) _meshImageMaterial->SetTexture(info.Texture);
  if (info.Material) _meshImageMaterial->SetMaterial(info.Material);
  // Comes after the setters, so that it runs with all the new parts in place.
  _meshImageMaterial->Initialize(true);
}

void TextureSetMeshMaterialsBinding::HandleCreation() { _meshImageMaterial = Owner().Find<IMeshImageMaterial>(); }

void TextureSetMeshMaterialsBinding::SetValue(const Engine::Any& value) {
  // A value that is neither a texture nor a sprite keeps the last texture, which is then set
  // again.
  if (auto* texture = value.As<Engine::Texture>()) _texture = texture;
  if (const auto* sprite = value.As<Engine::Sprite>()) _texture = sprite->Texture;
  if (!_meshImageMaterial) return;
  _meshImageMaterial->SetTexture(_texture);
  _meshImageMaterial->SetEnabled(true);
}

// ---- Images

void TextureMaterialImageBinding::HandleCreation() {
  _imageComponent = Owner().Find<Engine::Image>();
  // From here on _material is this binding's own copy, so SetValue doesn't change the shared
  // asset.
  if (_material) _material = Engine::CopyAsset(_material);
}

void TextureMaterialImageBinding::SetValue(const Engine::Any& value) {
  if (!_material || !_imageComponent) return;
  const Engine::Ref<Engine::Texture> texture = value.As<Engine::Texture>();
  _material->Set(_textureVar, texture);
  _imageComponent->Material = _material;
  _imageComponent->OverrideSprite = SpriteHelper::CreateSprite(texture);  // seen without shaders, too
  _imageComponent->SetEnabled(true);
}

void ToggleGraphicColorBinding::HandleCreation() {
  // Has to be read before the first SetValue, which may overwrite the graphic's colour.
  if (const auto graphic = Owner().Find<Engine::Graphic>()) _originalColor = graphic->Color;
}

void ToggleGraphicColorBinding::SetValue(const Engine::Any& value) {
  const auto graphic = Owner().Find<Engine::Graphic>();
  // ColorToSet needs the two flags to differ: true with Inverse off, or false with Inverse on.
  if (graphic) graphic->Color = value.Get<bool>() != Inverse ? ColorToSet : _originalColor;
}

void MaskableGraphicColorSwapper::SetValue(const Engine::Any& value) {
  if (!_maskableGraphic) _maskableGraphic = Owner().Find<Engine::Graphic>();
  if (_maskableGraphic) _maskableGraphic->Color = value.ToBool(true) ? _activated : _deactivated;
}

}  // namespace Quib
