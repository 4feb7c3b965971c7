#pragma once

#include "sdk/ads/funnels/Funnel.h"

namespace Kestrix::Ads {

// One try to load an ad. Each further one gets a funnel of its own.
class LoadFunnel : public Funnel {
 public:
  NESTED_ENUM(LoadStatus, NONE, OPP_SKIPPED, LOADING, LOADED, FINISHED, FAILED)  // FINISHED: shown, or given up

  LoadFunnel(Ads::AdType adType, AdMediator mediator);
  LoadStatus Status() const { return _status; }
  bool HasFinishedLoadProcess() const { return _status >= LoadStatus::LOADED; }
  std::optional<double> FloorPrice;  // what a bid must reach

  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "");
  void SetIsLoading(const std::string& adUnitId, std::optional<double> floorPrice = {});
  void SetIsFinished() { _status = LoadStatus::FINISHED; }

  // Networks answer late, twice and against their own word. The first answer is the load's outcome, and the only one
  // that the analytics hear of: for it alone these return true. An ad that comes later can still be shown.
  bool SetIsLoaded(const ImpressionData& impression);
  bool SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");

 private:
  EventPayload Payload(EventType eventType) const;
  int64_t Duration() const;  // milliseconds

  LoadStatus _status = LoadStatus::NONE;
  Engine::DateTime _startLoadTime = StartTime;
};

}  // namespace Kestrix::Ads
