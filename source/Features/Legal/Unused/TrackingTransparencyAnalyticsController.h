#pragma once

namespace Quib {

// Reports to analytics whether the player lets advertisers identify the device.
struct TrackingTransparencyAnalyticsController {
  static void TrackShowTrackingPermissionDialog();
  static void TrackConfirmTrackingPermissionDialogInteraction();
};

}  // namespace Quib
