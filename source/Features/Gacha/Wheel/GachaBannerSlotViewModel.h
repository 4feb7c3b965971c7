#pragma once

#include "source/Common/Assets/BundleAssetContainer.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct GachaBanner;
struct LiveOpsEventsUpdatedMessage;

// The banner of an event beside the selected wheel.
class GachaBannerSlotViewModel : public ViewModel {
 public:
  GachaBannerSlotViewModel();
  void HandleCreation() override;
  void OnShow() override;
  void OnHide() override;

 private:
  void HandleEvents(const LiveOpsEventsUpdatedMessage&) { UpdateData(); }
  void HandleChosen(const std::string&) { UpdateData(); }
  void UpdateData();
  void Show(const std::shared_ptr<GachaBanner>& banner);
  void Attach(Engine::Ref<Engine::SceneObject> model);

  std::shared_ptr<GachaBanner> _merchandising;
  BundleAssetContainer<Engine::SceneObject> _container;
  Engine::Ref<Engine::SceneObject> _instance;
  DESCRIBED(GachaBannerSlotViewModel)
};

}  // namespace Quib
