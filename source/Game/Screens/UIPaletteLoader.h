#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Game/Screens/UIPaletteAsset.h"

namespace Quib {

struct PaletteAsset {
  Engine::Ref<UIPaletteAsset> Palette;  // null: it could not be loaded
  std::string AssetPath;
};

// Holds one palette at a time. A new request replaces the last one, whose callback isn't called any more.
class UIPaletteLoader : public Engine::Object {
 public:
  void LoadPaletteAsync(const std::string& path, Engine::Callback<void(const PaletteAsset&)> callback) {
    _container.OnAssetLoadedWithPath = [callback = std::move(callback)](Engine::Ref<UIPaletteAsset> palette,
                                                                        const std::string& loadedPath) {
      callback({std::move(palette), loadedPath});
    };
    _container.Load(path);
  }
  void Dispose() { _container.Unload(); }  // pending callbacks are dropped; it may load again

 private:
  BundleAssetContainer<UIPaletteAsset> _container;
};

}  // namespace Quib
