#pragma once

namespace Quib {

// Tells analytics what the player does where he is asked whether advertisers may know his device.
struct TrackingTransparencyAnalyticsController {
  static void TrackShowTrackingPermissionDialog();
  static void TrackConfirmTrackingPermissionDialogInteraction();
};

}  // namespace Quib
