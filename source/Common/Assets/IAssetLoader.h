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

// Somebody's hold on one asset out of the bundles of content. It must be unloaded; letting go of it is not enough.
struct IAssetHandle {
  virtual ~IAssetHandle() = default;
  virtual std::string AssetPath() const = 0;
  virtual Engine::Ref<Engine::Object> Asset() const = 0;  // none until the asset is loaded, and where that failed
  virtual Engine::Any Context() const = 0;                // as it was given with the request
  virtual void Unload() = 0;                              // then path, asset and context are empty; twice does no harm
  virtual bool IsNull() const = 0;                        // true: the handle never stood for a load
};
using AssetHandleRef = std::shared_ptr<IAssetHandle>;
using AssetLoadCompleteCallback = Engine::Callback<void(const AssetHandleRef&)>;

// Somebody's hold on an object made from a loaded template.
template <class T>
struct IInstanceHandle {
  virtual ~IInstanceHandle() = default;
  virtual std::string Id() const = 0;
  virtual Engine::Ref<T> Instance() const = 0;
  virtual void Free() = 0;
};

// Takes assets and scenes out of the bundles of content, and fetches what isn't on the device. Every request is
// answered once, in a later frame: with nothing where it failed, with no call where its handle was unloaded before.
struct IAssetLoader {
  // No load: the scene can't be had. One whose activation is held back is the caller's to activate.
  using SceneLoadCallback = Engine::Callback<void(const std::string& sceneName, std::optional<Engine::SceneLoad> load)>;

  virtual ~IAssetLoader() = default;
  virtual std::shared_ptr<const AssetBundleTreeNode> BundleTree() const = 0;  // none until the tree is built
  virtual bool IsInitialized() const = 0;
  virtual void Initialize() = 0;

  // An empty bundle name: the one that follows from the path.
  virtual AssetHandleRef LoadAssetAsync(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                                        const std::string& assetBundleName = "", Engine::Any context = {}) = 0;
  // Where its bundle is on the device, the next frame has it whole.
  virtual AssetHandleRef LoadAsset(const std::string& assetPath, AssetLoadCompleteCallback callback = {},
                                   const std::string& assetBundleName = "", Engine::Any context = {}) = 0;
  // For the caller to run. Its bundle stays open for good.
  virtual Engine::Routine LoadInitialContentAsset(std::string assetPath,
                                                  Engine::Callback<void(Engine::Ref<Engine::Atlas>)> callback) = 0;
  // All callers that ask for a scene on its way are answered together. The custom bundles stay open as long as the
  // scene does.
  virtual void LoadSceneAsync(const std::string& sceneName, Engine::SceneMode mode,
                              const std::string& sceneBundleName = "",
                              const std::vector<std::string>& customBundlesDependencies = {},
                              SceneLoadCallback onLoadCompleted = {}, bool allowSceneActivation = true) = 0;

  // The asset stays until the instance is freed. InvalidOperationError for an asset that isn't loaded here.
  virtual void RegisterInstance(const AssetHandleRef& assetHandle, Engine::Ref<Engine::Object> instance) = 0;
  virtual void FreeInstance(const Engine::Ref<Engine::Object>& instance) = 0;  // also an instance that is destroyed
  virtual void FreeScene(const std::string& sceneName) = 0;

  virtual void Reset() = 0;
  virtual void StopRequests() = 0;
};

}  // namespace Quib
