#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/assets/Scenes.h"
#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace Engine {
struct Atlas;
}

namespace Quib {

struct AssetBundleTreeNode;

// Keeps one asset from a content bundle loaded. It must be unloaded; destroying the handle isn't enough.
struct IAssetHandle {
  virtual ~IAssetHandle() = default;
  virtual std::string AssetPath() const = 0;
  virtual Engine::Ref<Engine::Object> Asset() const = 0;  // null until the asset is loaded, and if that fails
  virtual Engine::Any Context() const = 0;                // as it was given with the request
  virtual void Unload() = 0;                              // empties path, asset and context; may be called twice
  virtual bool IsNull() const = 0;                        // true if the handle was never used for a load
};
using AssetHandleRef = std::shared_ptr<IAssetHandle>;
using AssetLoadCompleteCallback = Engine::Callback<void(const AssetHandleRef&)>;

// Keeps an object that was made from a loaded template.
template <class T>
struct IInstanceHandle {
  virtual ~IInstanceHandle() = default;
  virtual std::string Id() const = 0;
  virtual Engine::Ref<T> Instance() const = 0;
  virtual void Free() = 0;
};

// Loads assets and scenes from content bundles, and downloads missing bundles. Each callback is called once, but never
// before the request returns. If loading fails, the handle has no asset, or `load` is empty. The callback isn't called
// if the handle was unloaded before, or if Reset or StopRequests has removed the request.
struct IAssetLoader {
  // Without a load, the scene isn't available. If its activation is held back, the caller has to activate it.
  using SceneLoadCallback = Engine::Callback<void(const std::string& sceneName, std::optional<Engine::SceneLoad> load)>;

  virtual ~IAssetLoader() = default;
  virtual std::shared_ptr<const AssetBundleTreeNode> BundleTree() const = 0;  // null until the tree is built
  virtual bool IsInitialized() const = 0;
  virtual void Initialize() = 0;

  // If the bundle name is empty, it is derived from the path.
  virtual AssetHandleRef LoadAssetAsync(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                                        const std::string& assetBundleName = "", Engine::Any context = {}) = 0;
  // If its bundle is on the device, the asset is loaded in the next update.
  virtual AssetHandleRef LoadAsset(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                                   const std::string& assetBundleName = "", Engine::Any context = {}) = 0;
  // The caller runs the routine. The bundle stays open forever.
  virtual Engine::Routine LoadInitialContentAsset(std::string assetPath,
                                                  Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback) = 0;
  // Callers that request the same scene share one load. The custom bundles stay open as long as the scene.
  virtual void LoadSceneAsync(const std::string& sceneName, Engine::SceneMode mode,
                              const std::string& sceneBundleName = "",
                              const std::vector<std::string>& customBundlesDependencies = {},
                              SceneLoadCallback onLoadCompleted = {}, bool allowSceneActivation = true) = 0;

  // The asset stays loaded until the instance is freed. Throws InvalidOperationError if the asset isn't loaded here.
  virtual void RegisterInstance(const AssetHandleRef& assetHandle, Engine::Ref<Engine::Object> instance) = 0;
  virtual void FreeInstance(const Engine::Ref<Engine::Object>& instance) = 0;  // also an instance that is destroyed
  virtual void FreeScene(const std::string& sceneName) = 0;

  virtual void Reset() = 0;
  virtual void StopRequests() = 0;
};

}  // namespace Quib
