#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/AllianceWars/Camera/TrackedZoom.h"

namespace Quib {

// Catches taps on the war's map seen from afar, and moves the camera to the tapped zone. Its rectangle is the part of
// the map that screens of every shape show.
class WarZoneCameraWarZonesPivotsViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EnableInput;

  void OnShow() override;
  void OnHide() override;
  void OnRegionClicked();

 private:
  void HandleZoom(EZoomLevel level) { EnableInput = level == EZoomLevel::Far; }
  EWarZone ZoneAt(Engine::Vector2 position) const;

  // The middle zone, as shares of the rectangle.
  float _maxHeight = 0.18f, _maxWidth = 0.09f;
  Engine::Vector2 _viewportCenter{0.5f, 0.425f};
  TrackedZoom _zoom{Engine::Bind<&WarZoneCameraWarZonesPivotsViewModel::HandleZoom>(this)};
  DESCRIBED(WarZoneCameraWarZonesPivotsViewModel)
};

}  // namespace Quib
