#pragma once

#include "engine/assets/DataAsset.h"
#include "framework/Locator/Singleton.h"
#include "source/Common/Downloads/AssetLoadQueue.h"

namespace Quib {

// Ships with the game as "data/DownloadableAssetConfiguration".
struct DownloadableAssetConfiguration : Engine::DataAsset {
  std::string CachePassPhrase;  // empty: each installation creates its own
  DESCRIBED(DownloadableAssetConfiguration)
};

// Downloads pictures and data that have web addresses of their own, and aren't in the content bundles.
class DownloadableAssetSystem : public Engine::Object, public Morvent::Singleton<DownloadableAssetSystem> {
 public:
  // One of the callbacks is called in a later frame. For an empty address, none is called.
  template <class T>
  DownloadableAssetRef<T> LoadAsset(std::string assetUrl, const IDownloadableAssetConversion<T>& conversion,
                                    DownloadableAssetCallback<T> callback,
                                    Engine::Callback<void()> errorCallback = {}) {
    auto asset = std::make_shared<TypedDownloadableAsset<T>>(Repaired(std::move(assetUrl)), conversion,
                                                             std::move(callback), std::move(errorCallback));
    _assetLoadQueue.LoadAsset(asset);
    return asset;
  }
  void Reset();

 private:
  friend Morvent::Singleton<DownloadableAssetSystem>;
  DownloadableAssetSystem();
  static std::string Repaired(std::string assetUrl);
  AssetLoadQueue _assetLoadQueue;
};

}  // namespace Quib
