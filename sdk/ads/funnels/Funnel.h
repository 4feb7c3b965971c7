#pragma once

#include "engine/core/DateTime.h"
#include "sdk/ads/events/EventPayload.h"

namespace Kestrix::Ads {

// Follows the load or the display of one ad and reports each step to the analytics. It holds the ad's current state.
class Funnel : public Engine::Object {
 public:
  const std::string FunnelId;
  const Engine::DateTime StartTime;
  const Ads::AdType AdType;
  const Ads::Placement Placement;

  AdMediator Mediator;
  std::string AdUnitId;            // of the requested ad
  Ads::ImpressionData Impression;  // what the network has reported about the ad so far
  bool FromRefresh = false;        // the network has replaced the previous banner by this one

 protected:
  Funnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement);
};

// Why an ad wasn't loaded or shown: {"reason": "NO_FILL", "reason_detail": "…"}. An invalid text gives UNSPECIFIED,
// with the text as the detail.
struct FailureInfo {
  AdFailureReason Reason = AdFailureReason::UNSPECIFIED;
  std::string ReasonDetail;
  static FailureInfo Parse(const std::string& failureInfoJson);
  std::string ToJsonString() const;
};

}  // namespace Kestrix::Ads
