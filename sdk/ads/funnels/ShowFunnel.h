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
  bool IsInShowingProcess() const;  // asked for, and not over yet
  bool IsFinished() const { return _status == ShowStatus::DISMISSED || _status == ShowStatus::FAILED; }
  bool HasBeenDisplayed() const { return _hasBeenDisplayed; }
  bool HasBeenDismissed() const { return _status == ShowStatus::DISMISSED; }
  bool ImpressionTracked() const { return _impressionTracked; }
  std::shared_ptr<const Ads::LoadFunnel> LoadFunnel() const { return _loadFunnel; }  // none until it is ready

  void SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail = "", bool isExpired = false);
  void SetIsRequested(const std::string& adUnitId);

  // Networks report these in any order, late and twice. The analytics hear of each once; these return false for a
  // repeated or late report, which sends no event. A show has one outcome: dismissed or failed. After it a dismissed ad
  // may still prove to have been displayed.
  bool SetIsReady(std::shared_ptr<const Ads::LoadFunnel> loadFunnel,
                  std::shared_ptr<const AdCompetition> competition = {});
  bool SetIsShowing(const std::optional<ImpressionData>& impression = {}, const std::string& tapjoyTag = "",
                    bool fromDisplayedCallback = true);  // false: only the network's payment tells of it
  bool SetIsDismissed(AdDismissedReason reason = AdDismissedReason::NONE);
  bool SetIsFailed(AdFailureReason reason, const std::string& reasonDetail = "");

  // Rewards and taps count as often as they come, also after the end. False: no ad was asked for.
  bool SetIsRewarded(const std::optional<Reward>& reward);
  bool Tapped();
  void SetImpressionData(const ImpressionData& impression);

  // Some networks never report that their ad has gone: after a while the callback comes in place of that report.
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
