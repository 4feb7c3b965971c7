#pragma once

#include "engine/core/Routine.h"
#include "sdk/assets/AssetFileRepository.h"
#include "sdk/assets/AssetsPackage.h"
#include "sdk/core/BackgroundWork.h"
#include "sdk/core/RemoteSettings.h"
#include "sdk/core/RetryEngine.h"

namespace Kestrix::Assets {

struct AssetsRemoteConfig : RemoteSettings {
  // Delay between two attempts in seconds. Has no effect: each file is requested only once.
  RemoteValue<float> DownloadRetryBaseDelay{
      this, 0.5f, "assets/download_retry_base_delay", "KX.Assets.DownloadBaseDelay", {.Above = 0}};
  RemoteValue<float> DownloadRetryMaxDelay{
      this, 15, "assets/download_retry_max_delay", "KX.Assets.DownloadMaxDelay", {.Above = 0}};
};

// Downloads files into the repository. The last part of the address becomes the file name.
class AssetDownloader : public Engine::Object {
 public:
  AssetDownloader(AssetFileRepository& files, const AssetsRemoteConfig& config) : _files(files), _config(config) {}
  // Calls back once, on the main thread. Throws FormatError for an invalid address.
  void DownloadAsset(const std::string& uri, IAssetsApi::Downloaded callback);

 private:
  Engine::Routine Download(std::string uri, IAssetsApi::Downloaded callback, RetryEngine::RetryResult& result);
  void Store(const std::string& uri, std::function<Engine::Bytes()> read, IAssetsApi::Downloaded callback);

  AssetFileRepository& _files;
  const AssetsRemoteConfig& _config;
  BackgroundWork& _work = KestrixServiceFactory::GetService<BackgroundWork>();
};

}  // namespace Kestrix::Assets
