#pragma once

#include "engine/render/Texture.h"

namespace Quib {

// The colours of an alliance's flag.
struct AllianceFlagPaletteAsset : Engine::DataAsset {
  Engine::Ref<Engine::Texture> RampRTexture, RampGTexture, RampBTexture;  // what red, green and blue of a flag become
  Engine::Ref<Engine::Texture> PaletteButtonTexture;
  std::vector<Engine::Color> Colors;
  bool IsDefaultPalette = false;
  std::string PaletteAssetId;
  DESCRIBED(AllianceFlagPaletteAsset)
};

}  // namespace Quib
