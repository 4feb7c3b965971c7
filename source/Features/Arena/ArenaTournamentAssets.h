#pragma once

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace Quib {

// The art of an arena tournament.
struct ArenaTournamentAssets : Engine::DataAsset {
  Engine::Ref<Engine::Texture> Cover;
  Engine::Color CoverColor, CoverGrayColor;
  Engine::Ref<Engine::Material> CoverMaterial;
  Engine::Color RibbonColor;
  Engine::Ref<Engine::Texture> TotemMask;
  Engine::Color ArenaInfoBgColor;
  DESCRIBED(ArenaTournamentAssets)
};

}  // namespace Quib
