#include "source/Common/Assets/Unused/AssetHolder.h"

#include "engine/assets/Resources.h"

namespace Quib {

DESCRIBE(AssetHolder, Engine::Component, _temporaryAsset);
DESCRIBE(LoadingGhosts, Engine::DataAsset, LoadingBig, LoadingBuildingBig, LoadingBuildingSmall, LoadingCharacterSmall);

void AssetHolder::SetTemporaryAsset(const Engine::Ref<Engine::SceneObject>& temporaryAsset) {
  _temporaryAsset = temporaryAsset;
  _temporaryAsset->SetParent(Owner());
}

void AssetHolder::HandleFinalAssetReady(const std::string&, const Engine::Ref<Engine::SceneObject>& finalAsset) {
  if (_temporaryAsset) _temporaryAsset->SetActive(false);
  finalAsset->SetParent(Owner());
}

Engine::Ref<LoadingGhosts> LoadingGhosts::Instance() { return Engine::Resources::Load<LoadingGhosts>("LoadingGhosts"); }

}  // namespace Quib
