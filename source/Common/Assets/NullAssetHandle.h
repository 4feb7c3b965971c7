#pragma once

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// Represents an asset that was never requested, because it has no path.
class NullAssetHandle : public IAssetHandle {
 public:
  NullAssetHandle(std::string assetPath, Engine::Any context)
      : _assetPath(std::move(assetPath)), _context(std::move(context)) {}
  std::string AssetPath() const override { return _assetPath; }
  Engine::Ref<Engine::Object> Asset() const override { return {}; }
  Engine::Any Context() const override { return _context; }
  void Unload() override {}
  bool IsNull() const override { return true; }

 private:
  std::string _assetPath;
  Engine::Any _context;
};

}  // namespace Quib
