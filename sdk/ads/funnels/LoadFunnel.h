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

  // Each moves on whatever the status is.
  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "");
  void SetIsLoading(const std::string& adUnitId, std::optional<double> floorPrice = {});
  void SetIsLoaded(const ImpressionData& impression);
  void SetIsFinished() { _status = LoadStatus::FINISHED; }
  void SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");
  void SendLoadedEvent();  // of an answer that came too late to count
  void SendLoadFailedEvent(AdFailureReason reason, const std::string& reasonDetail = "");

 private:
  LoadStatus _status = LoadStatus::NONE;
};

}  // namespace Kestrix::Ads
