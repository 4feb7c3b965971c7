#include "source/Features/Characters/Unused/CrateComponent.h"

#include "source/Common/Assets/AssetBundleResources.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Raids/MatchmakingEntry.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CrateComponent, Engine::Component);

void CrateComponent::HandleEnable() {
  const auto matchMaking = The<MatchMakingFacade>();
  const auto target = matchMaking ? matchMaking->SelectedRaidTarget : nullptr;
  if (!target || !target->Crate) return;
  _crateModelAssetHandle = The<AssetFacade>()->GetAssetFromAssetMapByType(
      *target->Crate, Engine::Bind<&CrateComponent::HandleCrateLoaded>(this), EAssetType::Model);
}
void CrateComponent::HandleCrateLoaded(const AssetHandleRef& loaded) {
  const auto model = loaded->Asset().As<Engine::SceneObject>();
  if (!model) return;
  _crateInstance = Engine::Copy(model, Owner());
  _crateInstance->SetLocalPosition({});
  _crateInstance->SetLocalRotation({});
  _crateInstance->SetLocalScale({2, 2, 2});
}
void CrateComponent::HandleDisable() {
  Engine::Destroy(std::exchange(_crateInstance, {}));
  AssetHandleHelper::Clear(_crateModelAssetHandle);
}

}  // namespace Quib
