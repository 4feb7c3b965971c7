#include "source/Features/Legal/TermsOfServiceAnalyticsController.h"

#include "sdk/analytics/AnalyticsPackage.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

using Kestrix::Analytics::Vocabulary::UIInteractionType;
using Kestrix::Analytics::Vocabulary::UIScreenType;

static void Track(const UIInteractionType& interaction, const char* object) {
  static constexpr const char* screen = "TERMS_OF_SERVICE_POPUP";
  AnalyticsManager::TrackUI({.ScreenId = screen,
                             .ScreenName = screen,
                             .ScreenType = UIScreenType::Popup(),
                             .ScreenCategory = "startup",
                             .InteractionType = interaction,
                             .InteractionObject = object});
}

void TermsOfServiceAnalyticsController::TrackShowTermsOfService() {
  Track(UIInteractionType::Load(), "TERMS_OF_SERVICE_POPUP");
}
void TermsOfServiceAnalyticsController::TrackAcceptTermsOfService() {
  Track(UIInteractionType::Tap(), "button_accept");
}

}  // namespace Quib
