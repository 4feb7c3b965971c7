#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Math.h"

namespace Engine {
struct Font;
struct Sprite;
struct Texture;
}  // namespace Engine

namespace Kestrix::Assets {

// Makes an object out of the bytes of a cached file. The key is the file's name in the cache.
template <class T>
struct IAssetImporter {
  virtual ~IAssetImporter() = default;
  virtual Engine::Ref<T> ImportAsset(const Engine::Bytes& assetData, const std::string& assetKey) = 0;
  virtual void FreeAsset(const std::string& assetKey) = 0;  // for all who hold it
};

// Files from the network that stay on the device, by name, and what is made of them. An empty name: ArgumentError.
struct IAssetsApi {
  using Downloaded = Engine::Callback<void(const std::string& assetName)>;  // "": it could not be had

  virtual ~IAssetsApi() = default;
  virtual void DownloadAsset(const std::string& uri, Downloaded callback) = 0;
  virtual bool ExistsAsset(const std::string& assetName) const = 0;
  virtual std::string GetAssetPath(const std::string& assetName) const = 0;  // also of one that is not there
  virtual bool DeleteAsset(const std::string& assetName) = 0;
  virtual Engine::Bytes ReadAsset(const std::string& assetName) const = 0;  // of one that is there

  virtual void ImportSprite(const std::string& uri,
                            Engine::Callback<void(const std::string&, Engine::Ref<Engine::Sprite>)> callback) = 0;
  virtual Engine::Ref<Engine::Sprite> GetSprite(const std::string& fileName) = 0;  // none when it is not there
  virtual Engine::Ref<Engine::Font> GetFont(const std::string& fileName) = 0;
  virtual void FreeSprite(const std::string& assetName) = 0;
  virtual void FreeFont(const std::string& assetName) = 0;
  virtual void SetSpriteImportSettings(Engine::Ref<Engine::Texture> settings) = 0;  // for sprites yet to come

  template <class T>
  Engine::Ref<T> GetAsset(const std::string& fileName, IAssetImporter<T>& importer) {
    return ExistsAsset(fileName) ? importer.ImportAsset(ReadAsset(fileName), fileName) : Engine::Ref<T>();
  }
  template <class T>
  void FreeAsset(const std::string& assetName, IAssetImporter<T>& importer) {
    importer.FreeAsset(assetName);
  }
  // Downloads the file first. The importer must stay alive until the callback has come.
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
