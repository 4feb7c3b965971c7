#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"

namespace Quib {

class AllianceWarsFacade;
class AllianceWarsInvasionZoneItemViewModel;
class AllianceWarsPreparationZoneItemViewModel;

// The signs of all zones, shown while the camera is far from the war's map.
class BaseAllianceWarsWarZonesViewModel : public InitializableViewModel {
 public:
  PropertyBinding<bool> ShowItems;

  void Initialize() override;
  void OnShow() override;
  void OnHide() override;

 protected:
  virtual void SetupView() = 0;  // called when the war is known

  Engine::Ref<AllianceWarsFacade> _allianceWarsFacade;

 private:
  void HandleZoom(EZoomLevel level);
  void Listen(bool isListening);
  void HandleWar();

  TrackedZoom _zoom{Engine::Bind<&BaseAllianceWarsWarZonesViewModel::HandleZoom>(this)};
  DESCRIBED(BaseAllianceWarsWarZonesViewModel)
};

class AllianceWarsWarZonesInvasionViewModel : public BaseAllianceWarsWarZonesViewModel {
 public:
  void OnHide() override;

 private:
  void SetupView() override;

  std::vector<Engine::Ref<AllianceWarsInvasionZoneItemViewModel>> _items;  // one for each zone
  DESCRIBED(AllianceWarsWarZonesInvasionViewModel)
};

class AllianceWarsWarZonesPreparationViewModel : public BaseAllianceWarsWarZonesViewModel {
  void SetupView() override;

  std::vector<Engine::Ref<AllianceWarsPreparationZoneItemViewModel>> _items;  // one for each zone
  DESCRIBED(AllianceWarsWarZonesPreparationViewModel)
};

}  // namespace Quib
