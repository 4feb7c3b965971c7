#pragma once

namespace Quib {

// Tells analytics how the player answers the question whether advertisers may identify the device.
struct TrackingTransparencyAnalyticsController {
  static void TrackShowTrackingPermissionDialog();
  static void TrackConfirmTrackingPermissionDialogInteraction();
};

}  // namespace Quib
