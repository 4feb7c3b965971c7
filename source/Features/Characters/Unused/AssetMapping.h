#pragma once

#include "engine/assets/DataAsset.h"

namespace Quib {

// Tells which character an asset belongs to.
struct AssetMapping : Engine::DataAsset {
  Engine::Ref<Engine::Object> Asset;
  std::string CharacterName, AssetName;
  DESCRIBED(AssetMapping)
};

}  // namespace Quib
