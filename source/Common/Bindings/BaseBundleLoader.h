#pragma once

#include <string>

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Texture;
}

namespace Quib {

// The base of bindings that only load a picture from the content bundles, and show it themselves. It is loaded while
// the object is active.
class BaseBundleLoader : public Binding {
 public:
  BaseBundleLoader();
  void HandleEnable() override;
  void HandleDisable() override;
  void SetValue(const Engine::Any& value) override;  // the path

 protected:
  virtual void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) = 0;  // null if there is none, or not yet

 private:
  void Load();
  void OnAssetLoadedInternal(Engine::Ref<Engine::Texture> asset);
  void LoadingWheelSetActive(bool active);

  bool _autoReset = true;                          // shows nothing while the next picture is loaded
  Engine::Ref<Engine::SceneObject> _loadingWheel;  // may be missing
  BundleAssetContainer<Engine::Texture> _container;
  std::string _assetPath;
  DESCRIBED(BaseBundleLoader)
};

}  // namespace Quib
