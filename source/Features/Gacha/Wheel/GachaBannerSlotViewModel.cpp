#include "source/Features/Gacha/Wheel/GachaBannerSlotViewModel.h"

#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/LiveOps/LiveOpsEventFacade.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Catalogue/Models/Merchandising.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GachaBannerSlotViewModel, ViewModel);

GachaBannerSlotViewModel::GachaBannerSlotViewModel() {
  _container.OnAssetLoaded = Engine::Bind<&GachaBannerSlotViewModel::Attach>(this);
}

void GachaBannerSlotViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&GachaBannerSlotViewModel::HandleEvents>(this);
}
void GachaBannerSlotViewModel::OnShow() {
  ViewModel::OnShow();
  The<GachaFacade>()->OnGachaChanged.Add(Engine::Bind<&GachaBannerSlotViewModel::HandleChosen>(this));
  UpdateData();
}
void GachaBannerSlotViewModel::OnHide() {
  The<GachaFacade>()->OnGachaChanged.Remove(Engine::Bind<&GachaBannerSlotViewModel::HandleChosen>(this));
  Show(nullptr);
  ViewModel::OnHide();
}

void GachaBannerSlotViewModel::UpdateData() {
  const auto banner = The<LiveOpsEventFacade>()->GetGachaBanner(The<GachaFacade>()->CurrentGachaTag());
  if (banner != _merchandising) Show(banner);
}

void GachaBannerSlotViewModel::Show(const std::shared_ptr<GachaBanner>& banner) {
  _merchandising = banner;
  Engine::Destroy(std::exchange(_instance, {}));
  _container.Unload();
  const std::string path = banner ? The<AssetFacade>()->GetMerchandisingAsset(*banner, EAssetType::Model) : "";
  if (!path.empty()) _container.Load(path);
}

void GachaBannerSlotViewModel::Attach(Engine::Ref<Engine::SceneObject> model) {
  if (!model) return;
  _instance = &Engine::Copy(model, &Owner());
  if (const auto banner = _instance->Find<ViewModel>()) {
    banner->SetData(_merchandising);
    banner->OnShow();
  }
}

}  // namespace Quib
