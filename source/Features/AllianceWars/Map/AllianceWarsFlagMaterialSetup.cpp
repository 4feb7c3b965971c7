#include "source/Features/AllianceWars/Map/AllianceWarsFlagMaterialSetup.h"

#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"

namespace Quib {

DESCRIBE(AllianceWarsFlagMaterialSetup, Engine::Component, _rTextureVar, _gTextureVar, _bTextureVar, _renderers,
         _cloths, _material);

void AllianceWarsFlagMaterialSetup::HandleCreation() {
  static std::unordered_map<Engine::Ref<Engine::Material>, Engine::Ref<Engine::Material>> copies;
  if (!_material) return;
  auto& copy = copies[_material];
  if (!copy) copy = Engine::CopyAsset(_material);
  _materialInstance = copy;
}

void AllianceWarsFlagMaterialSetup::HandleSceneStart() { RebindMaterial(); }

void AllianceWarsFlagMaterialSetup::RebindMaterial() {
  for (const auto& renderer : _renderers) {
    if (renderer) renderer->SharedMaterials = {_materialInstance};
  }
}

void AllianceWarsFlagMaterialSetup::SetFlag(const Engine::Ref<Engine::Texture>& flagTexture) {
  if (_materialInstance) _materialInstance->Set("_MainTex", flagTexture);
}
void AllianceWarsFlagMaterialSetup::RebindMaterialAndSetFlag(const Engine::Ref<Engine::Texture>& flagTexture) {
  RebindMaterial();
  SetFlag(flagTexture);
}

void AllianceWarsFlagMaterialSetup::SetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette) {
  if (!palette) return;
  for (const auto& cloth : _cloths) {
    if (cloth && !palette->Colors.empty()) cloth->Color = palette->Colors.front();
  }
  if (!_materialInstance) return;
  _materialInstance->Set(_rTextureVar, palette->RampRTexture);
  _materialInstance->Set(_gTextureVar, palette->RampGTexture);
  _materialInstance->Set(_bTextureVar, palette->RampBTexture);
}
void AllianceWarsFlagMaterialSetup::RebindMaterialAndSetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette) {
  RebindMaterial();
  SetPalette(palette);
}

}  // namespace Quib
