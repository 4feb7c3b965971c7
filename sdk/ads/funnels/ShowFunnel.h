#pragma once

#include <memory>

#include "engine/core/Routine.h"
#include "sdk/ads/funnels/Funnel.h"

namespace Kestrix::Ads {

class AdCompetition;
class LoadFunnel;

// One opportunity to show an ad.
class ShowFunnel : public Funnel {
 public:
  NESTED_ENUM(ShowStatus, NONE, OPP_SKIPPED, REQUESTED, READY, SHOWING, DISMISSED, REWARDED, FAILED)
  using DismissCallback = Engine::Callback<void(AdDismissedReason, const std::string& showFunnelId)>;

  ShowFunnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement = {});
  ShowStatus Status() const { return _status; }
  bool IsInShowingProcess() const;  // requested and not finished
  bool IsFinished() const { return _status == ShowStatus::DISMISSED || _status == ShowStatus::FAILED; }
  bool HasBeenDisplayed() const { return _hasBeenDisplayed; }
  bool HasBeenDismissed() const { return _status == ShowStatus::DISMISSED; }
  bool ImpressionTracked() const { return _impressionTracked; }
  std::shared_ptr<const Ads::LoadFunnel> LoadFunnel() const { return _loadFunnel; }  // null until the ad is ready

  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "", bool isExpired = false);
  void SetIsRequested(const std::string& adUnitId);

  // Networks may report these in any order, late or twice. Each is sent to the analytics once; for repeated or late
  // reports the functions return false and send no event. The result of a show is either dismissed or failed. A
  // dismissed ad may still be reported as displayed afterwards.
  bool SetIsReady(std::shared_ptr<const Ads::LoadFunnel> loadFunnel,
                  std::shared_ptr<const AdCompetition> competition = {});
  bool SetIsShowing(const std::optional<ImpressionData>& impression = {}, const std::string& tapjoyTag = "",
                    bool fromDisplayedCallback = true);  // false: known only from the network's revenue report
  bool SetIsDismissed(AdDismissedReason reason = AdDismissedReason::NONE);
  bool SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");

  // Rewards and taps count each time, also after the end. Returns false if no ad was requested.
  bool SetIsRewarded(const std::optional<Reward>& reward);
  bool Tapped();
  void SetImpressionData(const ImpressionData& impression);

  // Some networks never report the end of an ad: after a while, this calls the callback instead.
  void StartDismissDelayedProcess(DismissCallback onDismissProcessTriggered);

 private:
  EventPayload Payload(EventType eventType) const;
  EventPayload PayloadOfAd(EventType eventType) const;
  void End(ShowStatus outcome);
  Engine::Routine DismissAfterDelay(DismissCallback onDismissProcessTriggered);

  ShowStatus _status = ShowStatus::NONE;
  bool _hasBeenDisplayed = false, _impressionTracked = false;
  std::shared_ptr<const Ads::LoadFunnel> _loadFunnel;
  std::shared_ptr<const AdCompetition> _adCompetition;
  Engine::RoutineHandle _artificialDismissRoutine;
};

}  // namespace Kestrix::Ads
