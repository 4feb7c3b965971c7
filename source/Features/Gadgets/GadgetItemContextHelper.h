#pragma once

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// What all pictures of gadgets need.
struct GadgetItemContextHelper {
  using AtlasesLoaded =
      Engine::Callback<void(Engine::Ref<Engine::Atlas> rarityAtlas, Engine::Ref<Engine::Atlas> primaryStatAtlas)>;
  // Called once both are there, at once if they are; none: it could not be had. The handles are the caller's to clear.
  static void LoadAtlasesAsync(AssetHandleRef& frameAssetHandle, AssetHandleRef& primaryStatIconHandle,
                               AtlasesLoaded atlasesLoaded);
};

}  // namespace Quib
