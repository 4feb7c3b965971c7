#pragma once

#include "source/Common/Assets/IAssetLoader.h"

namespace Quib {

// The model of the crate that the player can win in a raid.
class CrateComponent : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleCrateLoaded(const AssetHandleRef& loaded);

  AssetHandleRef _crateModelAssetHandle;
  Engine::Ref<Engine::SceneObject> _crateInstance;
  DESCRIBED(CrateComponent)
};

}  // namespace Quib
