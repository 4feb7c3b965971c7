#pragma once

#include "engine/core/Type.h"
#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

struct AssetHandleHelper {
  static void Clear(AssetHandleRef& handle);  // unloads it and empties the reference
};

// Loads assets of one class by their paths. The callback gets null if loading fails. If the asset is of another class,
// an error is logged and there is no callback. The functions without a handle are for assets that stay loaded.
struct AssetBundleResources {
  template <class T>
  using Receiver = Engine::Callback<void(Engine::Ref<T>)>;

  template <class T>
  static void Load(const std::string& path, Receiver<T> callback) {
    Load<T>(path, std::move(callback), false);
  }
  template <class T>
  static AssetHandleRef Load(const std::string& path, Receiver<T> callback, bool appendAssetPath) {
    return Start(path, false, appendAssetPath, Typed<T>(std::move(callback)));
  }
  template <class T>
  static void LoadAsync(const std::string& path, Receiver<T> callback) {
    LoadAsync<T>(path, std::move(callback), false);
  }
  template <class T>
  static AssetHandleRef LoadAsync(const std::string& path, Receiver<T> callback, bool appendAssetPath) {
    return Start(path, true, appendAssetPath, Typed<T>(std::move(callback)));
  }

  // Whether the content contains the asset, on the device or not. Check this before you load an asset that may not
  // exist, because a missing one is logged as an error.
  static bool IsListed(const std::string& path);
  static std::string AppendAssetPath(const std::string& path);  // "data/foo" -> "Assets/data/foo.asset"

 private:
  static AssetHandleRef Start(const std::string& path, bool isAsync, bool appendAssetPath,
                              AssetLoadCompleteCallback callback);
  static void ThrowWrongType(const IAssetHandle& handle, const std::string& wanted);

  template <class T>
  static AssetLoadCompleteCallback Typed(Receiver<T> callback) {
    return [callback = std::move(callback)](const AssetHandleRef& handle) {
      Engine::Ref<T> asset = handle->Asset().As<T>();
      if (!asset && handle->Asset()) ThrowWrongType(*handle, Engine::TypeName<T>());
      callback(asset);
    };
  }
};

}  // namespace Quib
