#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/Downloads/DownloadableAsset.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Engine {
struct Component;
}

namespace Quib {

// Downloaded pictures for screens.
struct DownloadableAssetHelper {
  using Texture = Engine::Ref<Engine::Texture>;

  // Without an address, the callback gets null at once.
  static void LoadTextureFromUrl(const std::string& imageUrl, Engine::Callback<void(Texture)> callback,
                                 DownloadableAssetRef<Texture>& handle);

  // Shows that a picture is loading, and then the picture. Shows nothing without a path. The bindings and the picture
  // belong to `caller`: the picture stays until ClearHandle, or until the caller is destroyed.
  static void DownloadAndFillRawImage(const std::string& imagePath, const Engine::Ref<Engine::Component>& caller,
                                      PropertyBinding<RawImageBindingSetup>& rawImage,
                                      PropertyBinding<Texture>* texture2D = nullptr);
  static void ClearHandle(const std::string& imagePath, const Engine::Ref<Engine::Component>& caller);
  static void ClearAllDestroyed();

  template <class T>
  static void Clear(DownloadableAssetRef<T>& downloadableAsset) {
    if (auto held = std::exchange(downloadableAsset, nullptr)) held->Unload();
  }
};

}  // namespace Quib
