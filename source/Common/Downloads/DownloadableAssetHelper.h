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

  // No address: the callback gets none at once.
  static void LoadTextureFromUrl(const std::string& imageUrl, Engine::Callback<void(Texture)> callback,
                                 DownloadableAssetRef<Texture>& handle);

  // Shows that a picture is loading, then the picture; without a path nothing. The bindings belong to `caller`, and so
  // does the picture: it is there until ClearHandle, or until the caller is gone.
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
