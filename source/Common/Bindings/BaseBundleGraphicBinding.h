#pragma once

#include <memory>
#include <optional>
#include <string>

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/Bindings/BaseLoadingWheelBinding.h"

namespace Engine {
struct Graphic;
struct Texture;
}  // namespace Engine

namespace Quib {

// Base of what shows a picture out of the content's bundles on the graphic of its object. It is loaded while the object
// is active, with a wheel if that takes longer than a frame, fades in, and is given back when the object goes.
class BaseBundleGraphicBinding : public ObservedBinding<BaseLoadingWheelBinding> {
 public:
  bool SendMessageOnBundleAssetSet = false;  // a BundleAssetSetMessage, one for all pictures of a frame

  BaseBundleGraphicBinding();
  void HandleEnable() override;
  void HandleFrame() override;
  void HandleLateFrame() override;
  void HandleDisable() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;  // the path; none: no picture
  void OnLoadingWheelInstantiated() override;

  // What the second path leads to stands in for the first one's picture, if there is none.
  void LoadWithFallback(const std::string& path, const std::string& fallbackPath);
  void LoadAsset(const std::string& assetName, const std::string& fallbackPath);
  void UnloadAsset();

  using BaseLoadingWheelBinding::LoadingWheelSetActive;
  void LoadingWheelSetActive(bool active, bool disableIfLoadingWheel);  // the graphic shows when the wheel doesn't
  void DisableLoadingWheel(bool disableIfLoadingWheel);
  void TryDisablingLoadingWheel();  // shows it if there is no picture yet
  void UpdateGraphicComponentVisibility(bool value);
  virtual void SetAsset(const Engine::Ref<Engine::Texture>& asset) = 0;  // none: shows nothing

 protected:
  Engine::Ref<Engine::Graphic> GraphicContainer();

 private:
  bool IsAssetReloadBlocked() const;
  bool IsAssetLoading() const;
  void OnAssetLoadedWithPath(Engine::Ref<Engine::Texture> asset, const std::string& assetPath);

  bool _doNotReloadAsset = false;  // keeps its picture while inactive, and when the same path comes again
  bool _ignoreTransition = false;  // no fade
  bool _useAlphaInsteadOfEnable = false;
  bool _forceDisableLoadingWheel = true;        // the wheel looks for itself whether there is a picture
  bool _waitBeforeReenableLoadingWheel = true;  // for a frame

  BundleAssetContainer<Engine::Texture> _container;
  std::string _assetPath;            // wanted
  std::string _fallbackPath;         // until the wanted one is there
  std::string _lastAssetPathLoaded;  // shown
  Engine::Ref<Engine::Graphic> _graphic;
  std::optional<int32_t> _mustTryDisablingLoadingWheel;  // after this frame
  bool _sendNotification = false;
  DESCRIBED(BaseBundleGraphicBinding)
};

}  // namespace Quib
