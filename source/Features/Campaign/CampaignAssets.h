#pragma once

#include "engine/render/Material.h"
#include "engine/render/Texture.h"

namespace Quib {

// The art of a campaign, a chapter or an event's card.
struct CampaignAssets : Engine::DataAsset {
  Engine::Ref<Engine::Texture> Background, Cover;
  Engine::Ref<Engine::Material> CoverMaterial, StripeColor;
  DESCRIBED(CampaignAssets)
};

}  // namespace Quib
