#pragma once

#include "engine/assets/DataAsset.h"
#include "framework/Locator/Singleton.h"
#include "source/Common/Downloads/AssetLoadQueue.h"

namespace Quib {

// Ships with the game as "data/DownloadableAssetConfiguration".
struct DownloadableAssetConfiguration : Engine::DataAsset {
  std::string CachePassPhrase;  // empty: every installation makes its own
  DESCRIBED(DownloadableAssetConfiguration)
};

// Pictures and data that lie at addresses of their own and not in the bundles of content.
class DownloadableAssetSystem : public Engine::Object, public Morvent::Singleton<DownloadableAssetSystem> {
 public:
  // The callbacks come in a later frame; neither for an empty address.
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
