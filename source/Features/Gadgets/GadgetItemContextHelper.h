#pragma once

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Loads the atlases that all pictures of gadgets need.
struct GadgetItemContextHelper {
  using AtlasesLoaded =
      Engine::Callback<void(Engine::Ref<Engine::Atlas> rarityAtlas, Engine::Ref<Engine::Atlas> primaryStatAtlas)>;
  // The callback is called as soon as both are loaded, immediately if they already are; an atlas that can't be loaded
  // is null. The caller must clear the handles.
  static void LoadAtlasesAsync(AssetHandleRef& frameAssetHandle, AssetHandleRef& primaryStatIconHandle,
                               AtlasesLoaded atlasesLoaded);
};

}  // namespace Quib
