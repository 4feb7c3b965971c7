#include "source/Common/Bindings/BaseBundleGraphicBinding.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Common/Bindings/BundleAssetSetMessage.h"

namespace Quib {

DESCRIBE(BaseBundleGraphicBinding, BaseLoadingWheelBinding, SendMessageOnBundleAssetSet, _doNotReloadAsset,
         _ignoreTransition, _useAlphaInsteadOfEnable, _forceDisableLoadingWheel, _waitBeforeReenableLoadingWheel);

static constexpr float _fadeInTime = 0.3f;

BaseBundleGraphicBinding::BaseBundleGraphicBinding() {
  _container.OnAssetLoadedWithPath = Engine::Bind<&BaseBundleGraphicBinding::OnAssetLoadedWithPath>(this);
}

// ---- The requested picture

void BaseBundleGraphicBinding::SetValue(const Engine::Any& value) {
  LoadWithFallback(value.IsNone() ? "" : value.Get<std::string>(), "");
}

void BaseBundleGraphicBinding::LoadWithFallback(const std::string& path, const std::string& fallbackPath) {
  // If there is a second path, the first one may not exist.
  const bool hasPath = !path.empty() && (fallbackPath.empty() || AssetBundleResources::IsListed(path));
  _assetPath = hasPath ? path : fallbackPath;
  _fallbackPath = hasPath ? fallbackPath : "";
  if (_assetPath.empty()) {
    UnloadAsset();
  } else if (Owner().IsActiveInScene()) {
    LoadAsset(_assetPath, _fallbackPath);
  }
}

void BaseBundleGraphicBinding::HandleEnable() {
  if (!_assetPath.empty()) LoadAsset(_assetPath, _fallbackPath);
  BaseLoadingWheelBinding::HandleEnable();
}

void BaseBundleGraphicBinding::HandleDisable() { UnloadAsset(); }

void BaseBundleGraphicBinding::HandleDestruction() {
  BaseLoadingWheelBinding::HandleDestruction();
  LoadWithFallback("", "");
}

// ---- The loaded picture

bool BaseBundleGraphicBinding::IsAssetReloadBlocked() const {
  return _doNotReloadAsset && !_assetPath.empty() && _lastAssetPathLoaded == _assetPath;
}

bool BaseBundleGraphicBinding::IsAssetLoading() const {
  return !_container.CurrentAssetPath().empty() && !_container.Asset();
}

void BaseBundleGraphicBinding::LoadAsset(const std::string& assetName, const std::string& fallbackPath) {
  if (IsAssetReloadBlocked()) return;
  _lastAssetPathLoaded.clear();
  _fallbackPath = fallbackPath;
  UpdateGraphicComponentVisibility(false);
  LoadingWheelSetActive(!_waitBeforeReenableLoadingWheel);
  if (_waitBeforeReenableLoadingWheel) _mustTryDisablingLoadingWheel = Engine::Time::Frame();
  _container.Load(assetName);
}

void BaseBundleGraphicBinding::OnAssetLoadedWithPath(Engine::Ref<Engine::Texture> asset, const std::string& assetPath) {
  UpdateGraphicComponentVisibility(true);
  if (auto graphic = GraphicContainer()) graphic->Color.A = _ignoreTransition ? 1 : 0;
  DisableLoadingWheel(false);
  SetAsset(asset);
  _sendNotification = SendMessageOnBundleAssetSet;
  if (asset) _lastAssetPathLoaded = assetPath;
  const std::string fallbackPath = std::exchange(_fallbackPath, "");
  if (!asset && !fallbackPath.empty()) LoadWithFallback(fallbackPath, "");
}

void BaseBundleGraphicBinding::UnloadAsset() {
  if (IsAssetReloadBlocked()) return;
  _lastAssetPathLoaded.clear();
  DisableLoadingWheel(false);
  if (!_waitBeforeReenableLoadingWheel) LoadingWheelSetActive(true);
  UpdateGraphicComponentVisibility(true);
  SetAsset(nullptr);
  _container.Unload();
}

void BaseBundleGraphicBinding::HandleFrame() {
  if (_mustTryDisablingLoadingWheel && Engine::Time::Frame() > *_mustTryDisablingLoadingWheel) {
    _mustTryDisablingLoadingWheel.reset();
    TryDisablingLoadingWheel();
  }
  if (_ignoreTransition || IsAssetLoading()) return;
  if (auto graphic = GraphicContainer()) {
    graphic->Color.A = std::min(graphic->Color.A + Engine::Time::Delta() / _fadeInTime, 1.0f);
  }
}

void BaseBundleGraphicBinding::HandleLateFrame() {
  static int32_t announcedFrame = -1;
  if (!std::exchange(_sendNotification, false)) return;
  const int32_t frame = Engine::Time::Frame();
  if (std::exchange(announcedFrame, frame) != frame) Morvent::MessageRouter::RaiseMessage(BundleAssetSetMessage());
}

// ---- Picture and wheel

Engine::Ref<Engine::Graphic> BaseBundleGraphicBinding::GraphicContainer() {
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
  return _graphic;
}

void BaseBundleGraphicBinding::UpdateGraphicComponentVisibility(bool value) {
  auto graphic = GraphicContainer();
  if (!graphic) return;
  if (_useAlphaInsteadOfEnable) {
    graphic->Color.A = value ? 1 : 0;
  } else {
    graphic->SetEnabled(value);
  }
}

void BaseBundleGraphicBinding::OnLoadingWheelInstantiated() {
  if (_forceDisableLoadingWheel) AddDisableLoadingWheelComponent();
}

void BaseBundleGraphicBinding::LoadingWheelSetActive(bool active, bool disableIfLoadingWheel) {
  LoadingWheelSetActive(active);
  if (!disableIfLoadingWheel) return;
  if (auto graphic = GraphicContainer()) graphic->SetEnabled(!active);
}

void BaseBundleGraphicBinding::DisableLoadingWheel(bool disableIfLoadingWheel) {
  _mustTryDisablingLoadingWheel.reset();
  LoadingWheelSetActive(false, disableIfLoadingWheel);
}

void BaseBundleGraphicBinding::TryDisablingLoadingWheel() {
  if (!_container.Asset()) LoadingWheelSetActive(true);
}

}  // namespace Quib
