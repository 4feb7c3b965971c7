#pragma once

#include <utility>

#include "app/samples/game/Hands.h"
#include "source/Common/Assets/AssetBundleLoadFacade.h"
#include "source/Common/Assets/AssetBundleLoaderV2.h"

namespace Quib {

// Returns the number of components in all scenes, and of references to assets, after unused assets were released.
inline std::pair<size_t, int32_t> CountLiving() {
  Hands::Wait(3);  // an asset is kept for two more seconds
  const auto& loader = dynamic_cast<const AssetBundleLoaderV2&>(AssetBundleLoadFacade::AssetLoader());
  return {Engine::Scenes::FindAll<Engine::Component>(true).size(), loader.CountHolds()};
}

}  // namespace Quib
