#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Quib {

// The place of an object that is still being loaded, with something to look at until then.
class AssetHolder : public Engine::Component {
 public:
  void SetTemporaryAsset(const Engine::Ref<Engine::SceneObject>& temporaryAsset);
  void HandleFinalAssetReady(const std::string& id, const Engine::Ref<Engine::SceneObject>& finalAsset);

 private:
  Engine::Ref<Engine::SceneObject> _temporaryAsset;
  DESCRIBED(AssetHolder)
};

// What is to be seen until an object is loaded: templates by size.
struct LoadingGhosts : Engine::DataAsset {
  Engine::Ref<Engine::SceneObject> LoadingBig, LoadingBuildingBig, LoadingBuildingSmall, LoadingCharacterSmall;
  static Engine::Ref<LoadingGhosts> Instance();
  DESCRIBED(LoadingGhosts)
};

}  // namespace Quib
