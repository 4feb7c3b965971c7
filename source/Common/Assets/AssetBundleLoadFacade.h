#pragma once

namespace Quib {

struct IAssetLoader;

// The game's only asset loader.
struct AssetBundleLoadFacade {
  static IAssetLoader& AssetLoader();  // created on first use
  static void StopAssetRequests();
  static void ResetAssetLoader();  // the next call creates a new one
};

}  // namespace Quib
