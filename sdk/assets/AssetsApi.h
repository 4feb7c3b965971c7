#pragma once

#include "sdk/assets/AssetDownloader.h"
#include "sdk/assets/AssetImporters.h"

namespace Kestrix::Assets {

class AssetsApi : public Engine::Object, public IAssetsApi {
 public:
  explicit AssetsApi(const AssetsRemoteConfig& config) : _downloader(_files, config) {}

  void DownloadAsset(const std::string& uri, Downloaded callback) override {
    _downloader.DownloadAsset(uri, std::move(callback));
  }
  bool ExistsAsset(const std::string& assetName) const override { return _files.ExistsAsset(assetName); }
  std::string GetAssetPath(const std::string& assetName) const override { return _files.GetFullAssetPath(assetName); }
  bool DeleteAsset(const std::string& assetName) override { return _files.DeleteAsset(assetName); }
  Engine::Bytes ReadAsset(const std::string& assetName) const override { return _files.GetAssetData(assetName); }

  void ImportSprite(const std::string& uri,
                    Engine::Callback<void(const std::string&, Engine::Ref<Engine::Sprite>)> callback) override {
    ImportAsset(uri, _sprites, std::move(callback));
  }
  Engine::Ref<Engine::Sprite> GetSprite(const std::string& fileName) override { return GetAsset(fileName, _sprites); }
  Engine::Ref<Engine::Font> GetFont(const std::string& fileName) override { return GetAsset(fileName, _fonts); }
  void FreeSprite(const std::string& assetName) override { FreeAsset(assetName, _sprites); }
  void FreeFont(const std::string& assetName) override { FreeAsset(assetName, _fonts); }
  void SetSpriteImportSettings(Engine::Ref<Engine::Texture> settings) override {
    _sprites.SetSpriteImportSettings(std::move(settings));
  }

 private:
  AssetFileRepository _files;
  AssetDownloader _downloader;
  SpriteImporter _sprites;
  FontImporter _fonts{_files};
};

}  // namespace Kestrix::Assets
