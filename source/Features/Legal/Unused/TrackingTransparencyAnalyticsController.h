#pragma once

namespace Quib {

// Reports to analytics when the popup about identifying the device for ads is shown, and when the player confirms it.
struct TrackingTransparencyAnalyticsController {
  static void TrackShowTrackingPermissionDialog();
  static void TrackConfirmTrackingPermissionDialogInteraction();
};

}  // namespace Quib
