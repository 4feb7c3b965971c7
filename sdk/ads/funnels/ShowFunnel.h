#pragma once

#include <memory>

#include "engine/core/Routine.h"
#include "sdk/ads/funnels/Funnel.h"

namespace Kestrix::Ads {

class AdCompetition;
class LoadFunnel;

// One chance to show an ad.
class ShowFunnel : public Funnel {
 public:
  NESTED_ENUM(ShowStatus, NONE, OPP_SKIPPED, REQUESTED, READY, SHOWING, DISMISSED, REWARDED, FAILED)
  using DismissCallback = Engine::Callback<void(AdDismissedReason, const std::string& showFunnelId)>;

  ShowFunnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement = {});
  ShowStatus Status() const { return _status; }
  bool IsInShowingProcess() const;  // asked for, and not dismissed yet
  bool IsFinished() const;
  bool HasBeenDisplayed() const { return _hasBeenDisplayed; }
  bool HasBeenDismissed() const { return _hasBeenDismissed; }
  bool ImpressionTracked() const { return _impressionTracked; }
  std::shared_ptr<const Ads::LoadFunnel> LoadFunnel() const {
    return _loadFunnel;
  }  // of the ad; none until it is ready

  // Each moves on whatever the status is.
  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "", bool isExpired = false);
  void SetIsRequested(const std::string& adUnitId);
  void SetIsReady(std::shared_ptr<const Ads::LoadFunnel> loadFunnel,
                  std::shared_ptr<const AdCompetition> competition = {});
  void SetImpressionData(const ImpressionData& impression);
  void SetIsShowing(const std::optional<ImpressionData>& impression = {}, const std::string& tapjoyTag = "");
  void SetIsRewarded(const std::optional<Reward>& reward);
  void SetIsDismissed(AdDismissedReason reason = AdDismissedReason::NONE);
  void SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");
  void Tapped();
  void SendDisplayedEvent(const std::string& tapjoyTag = "", bool fromDisplayedCallback = true);

  // Some networks never tell that their ad has gone. After a while the callback is told so in their place.
  void StartDismissDelayedProcess(DismissCallback onDismissProcessTriggered);

 private:
  ShowStatus _status = ShowStatus::NONE;
  bool _hasBeenDisplayed = false, _hasBeenDismissed = false, _impressionTracked = false;
  std::shared_ptr<const Ads::LoadFunnel> _loadFunnel;
};

}  // namespace Kestrix::Ads
