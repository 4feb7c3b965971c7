#pragma once

#include <map>

#include "engine/render/Texture.h"
#include "engine/scene/SceneObject.h"
#include "sdk/assets/AssetFileRepository.h"
#include "sdk/assets/AssetsPackage.h"

namespace Kestrix::Assets {

// Creates each asset once and shares it between all callers. After a failure, the next call tries again.
template <class T>
class SharingImporter : public Engine::Object, public IAssetImporter<T> {
 public:
  Engine::Ref<T> ImportAsset(const Engine::Bytes& assetData, const std::string& assetKey) override {
    Engine::Ref<T>& asset = _assets[assetKey];
    if (!asset) asset = Make(assetData, assetKey);
    return asset;
  }
  void FreeAsset(const std::string& assetKey) override {
    Engine::Ref<T> asset = std::exchange(_assets[assetKey], {});
    if (asset) Free(*asset);
  }

 private:
  virtual Engine::Ref<T> Make(const Engine::Bytes& assetData, const std::string& assetKey) = 0;
  virtual void Free(T& asset) { Engine::Destroy(asset); }

  std::map<std::string, Engine::Ref<T>> _assets;
};

class SpriteImporter : public SharingImporter<Engine::Sprite> {
 public:
  void SetSpriteImportSettings(Engine::Ref<Engine::Texture> settings) { _settings = std::move(settings); }

 private:
  Engine::Ref<Engine::Sprite> Make(const Engine::Bytes& assetData, const std::string& assetKey) override;
  void Free(Engine::Sprite& sprite) override;

  Engine::Ref<Engine::Texture> _settings;  // its format and mip maps are those of all pictures
};

class FontImporter : public SharingImporter<Engine::Font> {
 public:
  explicit FontImporter(const AssetFileRepository& files) : _files(files) {}

 private:
  Engine::Ref<Engine::Font> Make(const Engine::Bytes&, const std::string& assetKey) override {
    return Engine::Font::FromFile(_files.GetFullAssetPath(assetKey));
  }
  const AssetFileRepository& _files;
};

}  // namespace Kestrix::Assets
