#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"

namespace Quib {

class AllianceWarsFacade;

// Base of the screens over the war's map, which lead to the nodes, the store and the overview.
class BaseAllianceWarsNodesViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> EnableZoomIn, EnableZoomOut;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;
  void OnZoomPressed();
  void OpenWarStore();
  void OpenWarOverview();

 protected:
  virtual void ShowWar() = 0;  // called again after each reload of the war

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;

 private:
  void OnWarMapZoomChanged(EZoomLevel level);

  TrackedZoom _zoom{Engine::Bind<&BaseAllianceWarsNodesViewModel::OnWarMapZoomChanged>(this)};
  DESCRIBED(BaseAllianceWarsNodesViewModel)
};

}  // namespace Quib
