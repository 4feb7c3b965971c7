/*
 * Turns a tap on the distant map into a zone and announces that zone as a message. The tap is
 * measured as a share of the view's own rectangle, so the zones keep their proportions at any
 * size.
 */
#include "source/Features/AllianceWars/Zones/WarZoneCameraWarZonesPivotsViewModel.h"

#include "engine/ui/Pointer.h"
#include "engine/ui/UiRect.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/AllianceWars/Map/AllianceWarsStateController.h"

namespace Quib {

DESCRIBE(WarZoneCameraWarZonesPivotsViewModel, ViewModel, EnableInput, OnRegionClicked, _maxHeight, _maxWidth,
         _viewportCenter);

void WarZoneCameraWarZonesPivotsViewModel::OnShow() {
  ViewModel::OnShow();
  _zoom.Follow();
}
void WarZoneCameraWarZonesPivotsViewModel::OnHide() {
  ViewModel::OnHide();
  _zoom.Leave();
}

void WarZoneCameraWarZonesPivotsViewModel::OnRegionClicked() {
  const auto rect = Owner().Find<Engine::UiRect>();
  const auto place = rect->FromScreen(Engine::Input::PointerPosition());
  if (!place) return;
  const Engine::Rect whole = rect->Local();
  Morvent::MessageRouter::RaiseMessage(
      ZoneAt({(place->X - whole.X) / whole.Width, (place->Y - whole.Y) / whole.Height}));
  // The zoom callbacks here only switch the input, so the nodes are enabled with the tap.
  AllianceWarsStateController::GetInstance()->SetNodesEnabled(true);
}

// With the default sizes the center spans x 0.41 to 0.59 and y 0.245 to 0.605. A tap at (0.8, 0.2)
// lies 0.3 and -0.225 from the middle: Right.
EWarZone WarZoneCameraWarZonesPivotsViewModel::ZoneAt(Engine::Vector2 position) const {
  const auto [x, y] = position - _viewportCenter;
  if (std::abs(x) <= _maxWidth && std::abs(y) <= _maxHeight) return EWarZone::Center;
  if (x > 0) return y > 0 ? EWarZone::Top : EWarZone::Right;
  return y > 0 ? EWarZone::Left : EWarZone::Bottom;
}

}  // namespace Quib
