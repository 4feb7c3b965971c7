#include "source/Common/Bindings/BaseBundleLoader.h"

#include "engine/render/Texture.h"

namespace Quib {

DESCRIBE(BaseBundleLoader, Binding, _autoReset, _loadingWheel);

BaseBundleLoader::BaseBundleLoader() {
  _container.OnAssetLoaded = Engine::Bind<&BaseBundleLoader::OnAssetLoadedInternal>(this);
}

void BaseBundleLoader::SetValue(const Engine::Any& value) {
  if (_autoReset) OnAssetLoaded(nullptr);
  _container.Unload();
  const auto* path = value.As<std::string>();
  _assetPath = path ? *path : "";
  Load();
}

void BaseBundleLoader::Load() {
  LoadingWheelSetActive(!_assetPath.empty());
  if (!_assetPath.empty() && Owner().IsActiveInScene()) _container.Load(_assetPath);
}

void BaseBundleLoader::OnAssetLoadedInternal(Engine::Ref<Engine::Texture> asset) {
  LoadingWheelSetActive(false);  // also if there is none: nothing more will come
  OnAssetLoaded(asset);
}

void BaseBundleLoader::LoadingWheelSetActive(bool active) {
  if (_loadingWheel) _loadingWheel->SetActive(active);
}

void BaseBundleLoader::HandleEnable() {
  if (!_assetPath.empty()) Load();
  Binding::HandleEnable();
}

void BaseBundleLoader::HandleDisable() { _container.Unload(); }

}  // namespace Quib
