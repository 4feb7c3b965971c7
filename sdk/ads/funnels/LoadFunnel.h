#pragma once

#include "sdk/ads/funnels/Funnel.h"

namespace Kestrix::Ads {

// One attempt to load an ad; each further attempt has its own funnel.
class LoadFunnel : public Funnel {
 public:
  NESTED_ENUM(LoadStatus, NONE, OPP_SKIPPED, LOADING, LOADED, FINISHED, FAILED)  // FINISHED: shown or dropped

  LoadFunnel(Ads::AdType adType, AdMediator mediator);
  LoadStatus Status() const { return _status; }
  bool HasFinishedLoadProcess() const { return _status >= LoadStatus::LOADED; }
  std::optional<double> FloorPrice;  // the price that a bid must reach

  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "");
  void SetIsLoading(const std::string& adUnitId, std::optional<double> floorPrice = {});
  void SetIsFinished() { _status = LoadStatus::FINISHED; }

  // Networks may report late, twice or inconsistently. The first report is the result of the load, and the only one
  // sent to the analytics; only for that one, these functions return true. An ad that is reported later can still be
  // shown.
  bool SetIsLoaded(const ImpressionData& impression);
  bool SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");

 private:
  EventPayload Payload(EventType eventType) const;
  int64_t Duration() const;  // milliseconds

  LoadStatus _status = LoadStatus::NONE;
  Engine::DateTime _startLoadTime = StartTime;
};

}  // namespace Kestrix::Ads
