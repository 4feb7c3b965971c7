#pragma once

namespace Quib {

struct IAssetLoader;

// The one loader of the game.
struct AssetBundleLoadFacade {
  static IAssetLoader& AssetLoader();  // made when first asked for
  static void StopAssetRequests();
  static void ResetAssetLoader();  // the next one starts anew
};

}  // namespace Quib
