#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {
struct Font;
struct Sprite;
struct Texture;
}  // namespace Engine

namespace Kestrix::Assets {

// Creates an object from the bytes of a cached file. The key is the file's name in the cache.
template <class T>
struct IAssetImporter {
  virtual ~IAssetImporter() = default;
  virtual Engine::Ref<T> ImportAsset(const Engine::Bytes& assetData, const std::string& assetKey) = 0;
  virtual void FreeAsset(const std::string& assetKey) = 0;  // affects all users of the asset
};

// Files from the network that are stored on the device by name, and the assets created from them. Throws ArgumentError
// for an empty name.
struct IAssetsApi {
  using Downloaded = Engine::Callback<void(const std::string& assetName)>;  // "" if the download failed

  virtual ~IAssetsApi() = default;
  virtual void DownloadAsset(const std::string& uri, Downloaded callback) = 0;
  virtual bool ExistsAsset(const std::string& assetName) const = 0;
  virtual std::string GetAssetPath(const std::string& assetName) const = 0;  // also for an asset that doesn't exist
  virtual bool DeleteAsset(const std::string& assetName) = 0;
  virtual Engine::Bytes ReadAsset(const std::string& assetName) const = 0;  // the asset must exist

  virtual void ImportSprite(const std::string& uri,
                            Engine::Callback<void(const std::string&, Engine::Ref<Engine::Sprite>)> callback) = 0;
  virtual Engine::Ref<Engine::Sprite> GetSprite(const std::string& fileName) = 0;  // empty if it doesn't exist
  virtual Engine::Ref<Engine::Font> GetFont(const std::string& fileName) = 0;
  virtual void FreeSprite(const std::string& assetName) = 0;
  virtual void FreeFont(const std::string& assetName) = 0;
  virtual void SetSpriteImportSettings(Engine::Ref<Engine::Texture> settings) = 0;  // for sprites loaded later

  template <class T>
  Engine::Ref<T> GetAsset(const std::string& fileName, IAssetImporter<T>& importer) {
    return ExistsAsset(fileName) ? importer.ImportAsset(ReadAsset(fileName), fileName) : Engine::Ref<T>();
  }
  template <class T>
  void FreeAsset(const std::string& assetName, IAssetImporter<T>& importer) {
    importer.FreeAsset(assetName);
  }
  // Downloads the file first. The importer must exist until the callback has been called.
  template <class T>
  void ImportAsset(const std::string& uri, IAssetImporter<T>& importer,
                   Engine::Callback<void(const std::string& assetName, Engine::Ref<T> asset)> callback) {
    DownloadAsset(uri, [api = Engine::Ref<IAssetsApi>(this), &importer, callback](const std::string& assetName) {
      callback(assetName, assetName.empty() ? Engine::Ref<T>() : api->GetAsset(assetName, importer));
    });
  }
};

struct AssetsPackage {
  static inline Engine::Ref<IAssetsApi> AssetsApi;  // none until the package has started
  static void Init();
};

}  // namespace Kestrix::Assets
