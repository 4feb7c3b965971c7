#include "source/Game/Catalogue/Unused/BundleMeshBindings.h"

#include "source/Common/Components/SetMeshMaterials.h"

namespace Quib {

DESCRIBE(BundleMeshImageBinding, BundleImageBinding);
DESCRIBE(BundleCampaignSetMeshMaterialsBinding, BaseBundleLoader, _defaultColor, _setMeshMaterials);

// ---- Campaigns

void BundleCampaignSetMeshMaterialsBinding::OnAssetLoaded(const Engine::Ref<Engine::Texture>& asset) {
  if (!_setMeshMaterials) _setMeshMaterials = Owner().Find<SetMeshMaterials>();
  if (!_setMeshMaterials) return;
  _setMeshMaterials->SetTexture(asset);
  _setMeshMaterials->SetColor(asset ? _defaultColor : Engine::Color{0, 0, 0, 0});
  _setMeshMaterials->Initialize(true);
}
void BundleCampaignSetMeshMaterialsBinding::HandleDisable() {
  BaseBundleLoader::HandleDisable();
  OnAssetLoaded(nullptr);
}

}  // namespace Quib
