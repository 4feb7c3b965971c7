#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Game/Screens/UIPaletteAsset.h"

namespace Quib {

struct PaletteAsset {
  Engine::Ref<UIPaletteAsset> Palette;  // none: it can't be had
  std::string AssetPath;
};

// Holds one palette at a time. The next one takes the place of the one before, which nobody is told of then.
class UIPaletteLoader : public Engine::Object {
 public:
  void LoadPaletteAsync(const std::string& path, Engine::Callback<void(const PaletteAsset&)> callback) {
    _container.OnAssetLoadedWithPath = [callback = std::move(callback)](Engine::Ref<UIPaletteAsset> palette,
                                                                        const std::string& loadedPath) {
      callback({std::move(palette), loadedPath});
    };
    _container.Load(path);
  }
  void Dispose() { _container.Unload(); }  // nobody is told any more; it may load again

 private:
  BundleAssetContainer<UIPaletteAsset> _container;
};

}  // namespace Quib
