#pragma once

#include "engine/render/Texture.h"

namespace Quib {

// The pictures and colours that a screen takes on, such as those of a league or an event.
struct UIPaletteAsset : Engine::DataAsset {
  Engine::Ref<Engine::Texture> MainImage, SecondaryImage, TitleRampTexture, BGTexture;
  std::vector<Engine::Ref<Engine::Texture>> OtherImages;
  std::vector<Engine::Color> Colors;
  DESCRIBED(UIPaletteAsset)
};

}  // namespace Quib
