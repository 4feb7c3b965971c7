#pragma once

#include "source/Common/Bindings/BaseBundleLoader.h"
#include "source/Game/Catalogue/BundleImageBindings.h"

namespace Quib {

class SetMeshMaterials;

class BundleMeshImageBinding : public BundleImageBinding {
  DESCRIBED(BundleMeshImageBinding)
};

class BundleCampaignSetMeshMaterialsBinding : public BaseBundleLoader {
 public:
  void HandleDisable() override;

 protected:
  void OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) override;

 private:
  Engine::Color _defaultColor;
  Engine::Ref<SetMeshMaterials> _setMeshMaterials;  // null: the one on the same object
  DESCRIBED(BundleCampaignSetMeshMaterialsBinding)
};

}  // namespace Quib
