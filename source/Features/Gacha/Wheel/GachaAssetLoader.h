#pragma once

#include <unordered_map>

#include "engine/core/Callback.h"

namespace Quib {

// Keeps loaded assets by their names. Asset: a Ref to what the screen uses. Handle: a shared_ptr that keeps the asset
// loaded.
template <class Asset, class Handle>
class GachaAssetLoader : public Engine::Object {
 public:
  using Loaded = Engine::Callback<void(const Handle&)>;
  struct Functions {
    Engine::Callback<Handle(const std::string& name, Loaded loaded)> Load;  // must not call back before it returns
    Engine::Callback<Asset(const Handle&)> CreateInstance;                  // none: the load has failed
    Engine::Callback<void(const Asset&)> DestroyInstance;
    Engine::Callback<void(const Handle&)> Free;
  };
  explicit GachaAssetLoader(Functions functions) : _functions(std::move(functions)) {}

  Asset GetAsset(const std::string& assetName) {  // none: not loaded
    auto loaded = _assets.find(assetName);
    if (loaded == _assets.end()) return {};
    const Asset asset = loaded->second.Instance;
    if (!asset) Remove(assetName);  // something else has destroyed the asset
    return asset;
  }
  void LoadAsset(const std::string& assetName, Engine::Callback<void(const Asset&)> callback) {
    if (Asset asset = GetAsset(assetName)) {
      callback(asset);
      return;
    }
    const int32_t number = ++_loads;
    _running[number] = _functions.Load(
        assetName, Engine::Bind(this, [this, assetName, callback, number, round = _round](const Handle& handle) {
          _running.erase(number);
          const bool isWanted = round == _round;
          const Asset asset = isWanted && !GetAsset(assetName) ? _functions.CreateInstance(handle) : Asset();
          if (asset) {
            _assets[assetName] = {handle, asset};
          } else {
            _functions.Free(handle);
          }
          if (isWanted) callback(GetAsset(assetName));
        }));
  }
  // Also drops the results of all loads that still run: they never call back.
  void DestroyDisposableObjects(const std::string& exception = "") {
    ++_round;
    std::vector<std::string> names;
    for (const auto& [name, _] : _assets) {
      if (name != exception) names.push_back(name);
    }
    for (const std::string& name : names) Remove(name);
  }

 private:
  struct DisposableAsset {
    Handle AssetReference;
    Asset Instance;
  };
  void Remove(const std::string& assetName) {
    auto removed = _assets.extract(assetName);
    const auto& [handle, instance] = removed.mapped();
    if (instance) _functions.DestroyInstance(instance);
    _functions.Free(handle);
  }

  Functions _functions;
  std::unordered_map<std::string, DisposableAsset> _assets;
  // Held here, because a load may be cancelled when its handle is released.
  std::unordered_map<int32_t, Handle> _running;
  int32_t _loads = 0;
  int32_t _round = 0;  // the results of loads from earlier rounds are dropped
};

}  // namespace Quib
