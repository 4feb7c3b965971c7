#pragma once

#include "sdk/analytics/AnalyticsEventInternalApi.h"
#include "sdk/core/Consent.h"

namespace Kestrix::Analytics {

// Reports the player's consents to the publisher after changes, and some of them again when another player signs in.
class ConsentReporter : public Engine::Object {
 public:
  ConsentReporter(AnalyticsEventInternalApi& events, BatchBuilderService& batchBuilder);

 private:
  void HandleConsent(const Consent& consent);
  void HandleDataSharing(bool isGranted);
  void HandleUserId(const std::string& userId);
  void TrackConsent(PlayerConsentData data, PlayerConsentStatus status);

  AnalyticsEventInternalApi& _events;
  BatchBuilderService& _batchBuilder;
  std::string _lastUserId;
};

}  // namespace Kestrix::Analytics
