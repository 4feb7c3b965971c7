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

// The base of bindings that show a picture from the content bundles on the graphic of their object. The picture is
// loaded while the object is active, with a loading wheel if that takes longer than a frame. It fades in, and is
// released when the object becomes inactive, or with _doNotReloadAsset when it is destroyed.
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

  // If the first path has no picture, shows that of the second path.
  void LoadWithFallback(const std::string& path, const std::string& fallbackPath);
  void LoadAsset(const std::string& assetName, const std::string& fallbackPath);
  void UnloadAsset();

  using BaseLoadingWheelBinding::LoadingWheelSetActive;
  // If disableIfLoadingWheel is set, the graphic is visible only without the wheel.
  void LoadingWheelSetActive(bool active, bool disableIfLoadingWheel);
  void DisableLoadingWheel(bool disableIfLoadingWheel);
  void TryDisablingLoadingWheel();  // shows it if there is no picture yet
  void UpdateGraphicComponentVisibility(bool value);
  virtual void SetAsset(const Engine::Ref<Engine::Texture>& asset) = 0;  // null: shows nothing

 protected:
  Engine::Ref<Engine::Graphic> GraphicContainer();

 private:
  bool IsAssetReloadBlocked() const;
  bool IsAssetLoading() const;
  void OnAssetLoadedWithPath(Engine::Ref<Engine::Texture> asset, const std::string& assetPath);

  bool _doNotReloadAsset = false;  // keeps its picture while inactive, and when the same path comes again
  bool _ignoreTransition = false;  // no fade
  bool _useAlphaInsteadOfEnable = false;
  bool _forceDisableLoadingWheel = true;        // the wheel itself checks whether there is a picture
  bool _waitBeforeReenableLoadingWheel = true;  // for a frame

  BundleAssetContainer<Engine::Texture> _container;
  std::string _assetPath;            // requested
  std::string _fallbackPath;         // used if the requested one can't be loaded
  std::string _lastAssetPathLoaded;  // shown
  Engine::Ref<Engine::Graphic> _graphic;
  std::optional<int32_t> _mustTryDisablingLoadingWheel;  // after this frame
  bool _sendNotification = false;
  DESCRIBED(BaseBundleGraphicBinding)
};

}  // namespace Quib
