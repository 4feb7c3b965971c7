#pragma once

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace Quib {

// The art of an offer that opens over the other screens.
struct InterstitialOfferAssets : Engine::DataAsset {
  Engine::Ref<Engine::Sprite> IconSprite;
  Engine::Ref<Engine::Material> IconMaterial;
  Engine::Ref<Engine::Sprite> BackgroundSprite;
  Engine::Ref<Engine::Material> BackgroundMaterial;
  DESCRIBED(InterstitialOfferAssets)
};

}  // namespace Quib
