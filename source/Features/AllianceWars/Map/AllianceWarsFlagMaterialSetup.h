#pragma once

#include "engine/render/Renderer.h"

namespace Quib {

struct AllianceFlagPaletteAsset;

// Paints flags in the wars' scenes. All components with the same authored material share one copy of it, and so one
// flag.
class AllianceWarsFlagMaterialSetup : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleSceneStart() override;
  void RebindMaterial();
  void SetFlag(const Engine::Ref<Engine::Texture>& flagTexture);
  void RebindMaterialAndSetFlag(const Engine::Ref<Engine::Texture>& flagTexture);
  void SetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette);  // null: keeps the colours
  void RebindMaterialAndSetPalette(const Engine::Ref<AllianceFlagPaletteAsset>& palette);

 private:
  std::string _rTextureVar = "_RampR", _gTextureVar = "_RampG", _bTextureVar = "_RampB";
  std::vector<Engine::Ref<Engine::Renderer>> _renderers;
  std::vector<Engine::Ref<Engine::SpriteRenderer>> _cloths;  // parts without the emblem, in the flag's first colour
  Engine::Ref<Engine::Material> _material;
  Engine::Ref<Engine::Material> _materialInstance;  // the shared copy
  DESCRIBED(AllianceWarsFlagMaterialSetup)
};

}  // namespace Quib
