#include "source/Features/Legal/Unused/TrackingTransparencyAnalyticsController.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

static void Track(const UIInteractionType& interaction, const char* object) {
  AnalyticsManager::TrackUI({.ScreenId = "VIDEOS_ADS_TRACKING_PERMISSION_POPUP",
                             .ScreenName = "primer_popup",
                             .ScreenType = UIScreenType::Popup(),
                             .InteractionType = interaction,
                             .InteractionObject = object});
}

void TrackingTransparencyAnalyticsController::TrackShowTrackingPermissionDialog() {
  Track(UIInteractionType::Impression(), "screen");
}
void TrackingTransparencyAnalyticsController::TrackConfirmTrackingPermissionDialogInteraction() {
  Track(UIInteractionType::Tap(), "button_ok");
}

}  // namespace Quib
