#include "sdk/assets/AssetsApi.h"

namespace Kestrix::Assets {

void AssetsApi::ImportSprite(const std::string& uri,
                             Engine::Callback<void(const std::string&, Engine::Ref<Engine::Sprite>)> callback) {
  DownloadAsset(uri, Engine::Bind(this, [this, callback](const std::string& assetName) {
                  callback(assetName, assetName.empty() ? Engine::Ref<Engine::Sprite>() : GetSprite(assetName));
                }));
}

}  // namespace Kestrix::Assets
