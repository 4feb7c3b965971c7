#include "source/Features/Alliance/Bindings/AllianceFlagBindings.h"

#include <algorithm>

#include "engine/render/Renderer.h"
#include "source/Common/Bindings/FontColors.h"
#include "source/Common/Bindings/IMeshImageMaterial.h"
#include "source/Common/Components/FontFX.h"
#include "source/Common/Components/SetMeshMaterials.h"

namespace Quib {

DESCRIBE(BaseAllianceFlagBinding, BaseLoadingWheelBinding, _RTextureVar, _GTextureVar, _BTextureVar,
         _loadingWheelLocalScale, _material, _cloth);
DESCRIBE(AllianceFlagSourceAndPaletteBinding, BaseAllianceFlagBinding, _loadSmallFlag);
DESCRIBE(FlagPaletteBinding, BaseAllianceFlagBinding);
DESCRIBE(ColorAllianceCreatedJoinedFeedbackBinding, Binding, _colorComponentType, _colorPaletteIndex);

// ---- Flags

void BaseAllianceFlagBinding::HandleCreation() {
  _setMeshMaterialsComponent = Owner().Find<IMeshImageMaterial>();
  auto& hidden = _componentsToHideWithLoadingWheel;
  for (const auto& part : {_setMeshMaterialsComponent.As<Engine::Component>(), _cloth.As<Engine::Component>()}) {
    if (part && std::ranges::find(hidden, part) == hidden.end()) { hidden.push_back(part); }
  }
  if (!_materialClone && _material) _materialClone = Engine::CopyAsset(_material);
  BaseLoadingWheelBinding::HandleCreation();
}

Engine::Vector3 BaseAllianceFlagBinding::LoadingWheelLocalScale() const {
  return Engine::Vector3{1, 1, 1} * _loadingWheelLocalScale;
}

void BaseAllianceFlagBinding::SetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette) {
  if (!palette) return;
  if (_cloth && !palette->Colors.empty()) _cloth->Color = palette->Colors.front();
  if (!_materialClone) _materialClone = Engine::CreateAsset<Engine::Material>();
  _materialClone->Set(_RTextureVar, palette->RampRTexture);
  _materialClone->Set(_GTextureVar, palette->RampGTexture);
  _materialClone->Set(_BTextureVar, palette->RampBTexture);
  if (_setMeshMaterialsComponent) _setMeshMaterialsComponent->SetMaterial(_materialClone);
}

bool AllianceFlagSourceAndPaletteBinding::IsLoaded(const AllianceFlagSourceAndPaletteAssetIds& ids) const {
  return ids == _loadedIds && _setMeshMaterialsComponent && _setMeshMaterialsComponent->Texture() &&
         _setMeshMaterialsComponent->Material();
}

void AllianceFlagSourceAndPaletteBinding::SetValue(const Engine::Any& value) {
  const auto* ids = value.As<AllianceFlagSourceAndPaletteAssetIds>();
  if (!ids || ids->FlagSourceAssetId.empty() || ids->FlagPaletteAssetId.empty()) return;
  if (IsLoaded(*ids) || (_isLoading && *ids == _loadedIds)) return;
  _loadedIds = *ids;
  LoadingWheelSetActive(true);
  _flag.Load(*ids, Engine::Bind<&AllianceFlagSourceAndPaletteBinding::Show>(this), _loadSmallFlag);
}

void AllianceFlagSourceAndPaletteBinding::Show() {
  LoadingWheelSetActive(false);
  SetPalette(_flag.Palette);
  if (!_setMeshMaterialsComponent) return;
  _setMeshMaterialsComponent->SetTexture(_flag.Emblem);
  _setMeshMaterialsComponent->SetEnabled(bool(_flag.Emblem));  // otherwise another alliance's emblem may stay visible
}

void AllianceFlagSourceAndPaletteBinding::HandleDestruction() {
  BaseAllianceFlagBinding::HandleDestruction();
  _flag.Clear();
}

void FlagPaletteBinding::SetValue(const Engine::Any& value) { SetPalette(value.As<AllianceFlagPaletteAsset>()); }

// ---- Feedback in a flag's colours

void ColorAllianceCreatedJoinedFeedbackBinding::SetValue(const Engine::Any& value) {
  const auto* palette = value.As<AllianceFlagPaletteAsset>();
  if (!palette || _colorPaletteIndex < 0 || size_t(_colorPaletteIndex) >= palette->Colors.size()) return;
  Paint(palette->Colors[size_t(_colorPaletteIndex)]);
}

void ColorAllianceCreatedJoinedFeedbackBinding::Paint(const Engine::Color& color) const {
  using enum ColorComponentType;
  if (_colorComponentType == SetMeshMaterialsColor) {
    if (const auto mesh = Owner().Find<SetMeshMaterials>()) mesh->SetColor(color);
  } else if (_colorComponentType == ParticleSystemStartColor) {
    if (const auto particles = Owner().Find<Engine::ParticleSystem>()) particles->StartColor = color;
  } else if (_colorComponentType == ImageColor) {
    if (const auto image = Owner().Find<Engine::Image>()) image->Color = color;
  } else if (const auto text = Owner().Find<Engine::Label>()) {
    Paint(*text, color);
  }
}

void ColorAllianceCreatedJoinedFeedbackBinding::Paint(Engine::Label& text, const Engine::Color& color) const {
  using enum ColorComponentType;
  const auto& corners = text.CornerColors;  // lower left, upper left, …
  const auto effect = Owner().Find<FontFX>();
  if (_colorComponentType == TextColor) text.Color = color;
  if (_colorComponentType == OutlineColor) FontColors::SetOutline(text, color);
  if (_colorComponentType == FontFxBavelShadowColor && effect) effect->BevelShadowColor = color;
  if (_colorComponentType == FontFxBavelHighlightColor) text.OwnFontMaterial()->Set("_SpecularColor", color);
  if (_colorComponentType == FontFxGradientStartColor) SetGradient(text, color, corners[0]);
  if (_colorComponentType == FontFxGradientEndColor) SetGradient(text, corners[1], color);
}

void ColorAllianceCreatedJoinedFeedbackBinding::SetGradient(Engine::Label& text, const Engine::Color& top,
                                                            const Engine::Color& bottom) {
  text.GradientPreset.clear();
  text.CornerColors = {bottom, top, top, bottom};
}

}  // namespace Quib
