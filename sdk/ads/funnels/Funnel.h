#pragma once

#include "engine/core/DateTime.h"
#include "sdk/ads/events/EventPayload.h"

namespace Kestrix::Ads {

// Follows one ad through one stage and tells each step to the analytics. What is known of the ad's state is known here.
class Funnel : public Engine::Object {
 public:
  const std::string FunnelId;
  const Engine::DateTime StartTime;
  const Ads::AdType AdType;
  const Ads::Placement Placement;

  AdMediator Mediator;
  std::string AdUnitId;            // the one asked for
  Ads::ImpressionData Impression;  // what the network has told of the ad so far
  bool FromRefresh = false;        // the network put a new banner in place of the one before

 protected:
  Funnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement);
};

// Why an ad was not loaded or not shown: {"reason": "NO_FILL", "reason_detail": "…"}. What can't be read is
// UNSPECIFIED, with the text as its detail.
struct FailureInfo {
  AdFailureReason Reason = AdFailureReason::UNSPECIFIED;
  std::string ReasonDetail;
  static FailureInfo Parse(const std::string& failureInfoJson);
  std::string ToJsonString() const;
};

}  // namespace Kestrix::Ads
