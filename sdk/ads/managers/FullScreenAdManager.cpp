#include "sdk/ads/managers/FullScreenAdManager.h"

#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/events/AdCompetition.h"

namespace Kestrix::Ads {

using enum AdSkipReason;

FullScreenAdManager::FullScreenAdManager(AdType type, Ads::RtbManager& rtbManager, FullScreenEvents& events)
    : AdTypeManager(type, rtbManager), _events(events) {
  ListenTo(Main);
  if (Rtb.Adapter) ListenTo(Rtb);
}

void FullScreenAdManager::ListenTo(AdSource& source) {
  auto& network = dynamic_cast<FullScreenEventsListener&>(source.Adapter->Listeners().Of(GetAdType()));
  network.Loaded.Add(MakeListener(&FullScreenAdManager::HandleAdLoaded, source));
  network.LoadFailed.Add(MakeListener(&FullScreenAdManager::HandleAdLoadFailed, source));
  network.Shown.Add(MakeListener(&FullScreenAdManager::HandleAdShown, source));
  network.ShowFailed.Add(MakeListener(&FullScreenAdManager::HandleAdShowFailed, source));
  network.Impression.Add(MakeListener(&FullScreenAdManager::HandleRevenuePaid, source));
  network.Dismissed.Add(Engine::Bind(this, [this, &source] { HandleAdDismissed(source, AdDismissedReason::NONE); }));
  network.Clicked.Add(Engine::Bind(this, [&source] { source.Show->Tapped(); }));
}

// ---- Availability

// An ad isn't ready while its load is running, even if the network already has it: the network's report follows
// immediately.
bool FullScreenAdManager::IsReady(const AdSource& source) const {
  return IsEnabled(source) && !source.IsLoading() && source.Adapter->IsAvailable(GetAdType());
}
bool FullScreenAdManager::IsAdPlacementAvailable(const Placement& placement) const {
  return !IsPlayerShieldEnabled() && IsAdPlacementEligible(placement) && IsAdAvailable();
}

void FullScreenAdManager::NotifyLoaded() {
  if (std::exchange(_shouldNotifyLoaded, false)) _events.Loaded.Notify();
}
void FullScreenAdManager::NotifyAvailable() {
  if (_hasNotifiedAvailable || IsInShowingProcess() || !IsAdAvailable()) return;
  _hasNotifiedAvailable = true;  // set before the call, in which the game may already show the ad
  _events.Available.Notify();
}
void FullScreenAdManager::NotifyAvailableAgain() {
  _hasNotifiedAvailable = false;
  NotifyAvailable();
}

// ---- Loading

void FullScreenAdManager::Load(bool notifyAdLoaded) {
  // An automatic load must not cancel the notification that the game is waiting for.
  _shouldNotifyLoaded |= notifyAdLoaded;
  if (auto refusal = FindRefusal(ShieldService.IsStaticShieldEnabled())) return SkipLoadOpportunity(*refusal);
  if (IsInShowingProcess()) return SkipLoadOpportunity(ALREADY_SHOWING);
  if (IsAdAvailable()) {
    SkipLoadOpportunity(ALREADY_LOADED);
    return NotifyLoaded();
  }
  if (Main.IsLoading() || (IsRtbEnabled() && Rtb.IsLoading())) return SkipLoadOpportunity(ALREADY_LOADING);
  LoadMainAd();
}

void FullScreenAdManager::LoadMainAd(bool isForced) {
  if (!IsEnabled(Main)) {
    SkipLoadOpportunity({AD_DISABLED, "Ads Demand"});
    return LoadRtbAd();
  }
  if (!PrepareLoad(Main, isForced)) return;
  BeginLoad(Main);
  RequestLoad(Main, [this](MediatorAdapter& adapter) { adapter.Load(GetAdType()); });
}

void FullScreenAdManager::LoadRtbAd() {
  if (!IsRtbEnabled()) {
    if (ShouldTrackRtbDemandConfigDisabled()) SkipLoadOpportunity({AD_DISABLED, "Ads Demand - RTB"});
    return;
  }
  if (!PrepareLoad(Rtb)) return;
  const std::optional<double> floorPrice = RtbManager.CalculateFloorPrice(*Main.Load);
  if (!floorPrice) return;
  BeginLoad(Rtb, floorPrice);
  if (Main.Load->Status() == LoadFunnel::LoadStatus::LOADED) {
    Rtb.Load->Impression.NetworkLineItemId = Main.Load->Impression.NetworkLineItemId;
    Rtb.Load->Impression.NetworkType = Main.Load->Impression.NetworkType;
  }
  RequestLoad(Rtb, [&](MediatorAdapter& adapter) { adapter.Load(GetAdType(), float(*floorPrice)); });
}

// Called when the load of the main mediator's ad has ended, since the floor price of a bid depends on that ad.
void FullScreenAdManager::LoadRtbAdIfNone() {
  if (IsRtbEnabled() && !Rtb.Adapter->IsAvailable(GetAdType())) LoadRtbAd();
}

// Returns true if a load may start. If there is already an ad, or if the player is shielded, a retry is scheduled
// instead. A second load during a running one would replace its funnel, which would then never end.
bool FullScreenAdManager::PrepareLoad(AdSource& source, bool isForced) {
  if (source.IsLoading()) return false;
  if (!isForced && _retryService.IsRetryProcessRunning(GetAdType(), source.Mediator)) return false;
  if (!CheckShield() && !source.Adapter->IsAvailable(GetAdType())) return true;
  RetryLoadAd(source);
  return false;
}
// Returns true if the player is shielded. Only the first load that this prevents is reported.
bool FullScreenAdManager::CheckShield() {
  const bool isShielded = ShieldService.IsDynamicShieldEnabled();
  if (isShielded && !_hasReportedShield) SkipLoadOpportunity(RefusalOfShield());
  _hasReportedShield = isShielded;
  return isShielded;
}

void FullScreenAdManager::RetryLoadAd(AdSource& source) {
  if (source.IsLoading() || !_retryService.ShouldRetry(GetAdType(), source.Mediator)) return;
  _retryService.Retry(GetAdType(), source.Mediator, Engine::Bind(this, [this, &source] { ReloadAd(source); }));
}

void FullScreenAdManager::HandleAdLoaded(AdSource& source, const std::string& loadInfo) {
  if (source.Load->SetIsLoaded(source.Adapter->GetImpressionData(loadInfo))) {
    _retryService.ResetCounter(GetAdType(), source.Mediator);
    if (&source == &Rtb) _competitionsLost = 0;
    if (&source == &Main) LoadRtbAdIfNone();
    NotifyLoaded();
  }
  NotifyAvailable();
}
void FullScreenAdManager::HandleAdLoadFailed(AdSource& source, const std::string& failureInfo) {
  const FailureInfo failure = FailureInfo::Parse(failureInfo);
  if (!source.Load->SetIsFailed(failure.Reason, failure.ReasonDetail)) return;
  if (&source == &Main) LoadRtbAdIfNone();
  RetryLoadAd(source);
}

// ---- Choosing between the main mediator's ad and the bid

FullScreenAdManager::AdSource& FullScreenAdManager::SelectWinner() {
  if (!Rtb.Adapter) return Main;
  _competition = std::make_shared<AdCompetition>(GetAdType(), GetAdUnit());
  if (Main.Load->HasFinishedLoadProcess()) _competition->LoadFunnelMax = Main.Load;
  if (Rtb.Load->HasFinishedLoadProcess()) _competition->LoadFunnelNimbus = Rtb.Load;
  const auto [winner, status] = Compete();
  _competition->SetCompetitionFinished(winner->Mediator, status);
  return *winner;
}

std::pair<FullScreenAdManager::AdSource*, RtbEngineStatus> FullScreenAdManager::Compete() {
  using enum RtbEngineStatus;
  if (!IsRtbEnabled()) return {&Main, RTB_DISABLED};
  Rtb.Load->FloorPrice = RtbManager.CalculateFloorPrice(*Main.Load);
  const bool isMainLoaded = Main.Load->Status() == LoadFunnel::LoadStatus::LOADED;
  if (!IsReady(Rtb)) return {&Main, Rtb.Load->FloorPrice ? RTB_ENABLED : RTB_SKIPPED};
  if (!IsReady(Main)) {
    if (isMainLoaded) RetryLoadAd(Main);  // the loaded ad has expired
    return {&Rtb, RTB_ENABLED};
  }
  if (!isMainLoaded) return {&Main, RTB_SKIPPED};
  return {RtbManager.ShouldDisplayRtbAd(*Rtb.Load) ? &Rtb : &LoseRtbAd(), RTB_ENABLED};
}

// Counts the lost competition, and drops a bid that has lost too often, to make room for a new one.
FullScreenAdManager::AdSource& FullScreenAdManager::LoseRtbAd() {
  const int32_t limit = RtbManager.GetCompetitionsLimit(GetAdType()).value_or(0);
  if (++_competitionsLost > limit && limit >= 1) {
    Rtb.Load->SetIsFinished();
    Rtb.Adapter->Dismiss(GetAdType());
  }
  return Main;
}

// ---- Showing

std::optional<Refusal> FullScreenAdManager::FindRefusalOfShow(const Placement& placement) const {
  if (auto refusal = FindRefusal(IsPlayerShieldEnabled(), placement)) return refusal;
  if (IsInShowingProcess()) return ALREADY_SHOWING;
  return IsAdAvailable() ? std::nullopt : std::optional<Refusal>(NO_AD_READY);
}

void FullScreenAdManager::Show(const Placement& placement) {
  if (auto refusal = FindRefusalOfShow(placement)) {
    SkipShowOpportunity(placement, *refusal);
    return _events.ShowFailed.Notify(refusal->Reason);
  }
  _hasNotifiedAvailable = false;
  AdSource& winner = SelectWinner();
  BeginShow(winner, placement);
  winner.Load->SetIsFinished();
  CurrentShow->SetIsReady(winner.Load, _competition);
  _events.WillShow.Notify(CurrentShow->Impression.Network, CurrentShow->Impression.CreativeId);
  RecordImpression();
  Display(winner);
}

// The offer wall has no automatic dismissal, since the player may stay there for a long time.
void FullScreenAdManager::Display(AdSource& source) {
  const Placement& placement = CurrentShow->Placement;
  if (GetAdType() != AdType::OFFERWALL) {
    CurrentShow->StartDismissDelayedProcess(Engine::Bind(
        this, [this, &source](AdDismissedReason reason, const std::string&) { HandleAdDismissed(source, reason); }));
  }
  RequestShow(source, [&](MediatorAdapter& adapter) {
    const std::string name = AdsInternalConfig::ShouldForwardPlacementToMediator() ? placement.Primary : "";
    adapter.Show(GetAdType(), name, DrawReward(placement));
  });
}

void FullScreenAdManager::NotifyShown() const {
  _events.Shown.Notify();
  _events.ShownWithInfo.Notify(CurrentShow->Impression);
}
void FullScreenAdManager::HandleAdShown(AdSource& source, const std::string& impression) {
  const bool isOver = source.Show->IsFinished();
  const bool hasChanged =
      source.Show->SetIsShowing(source.Adapter->GetImpressionData(impression), source.Adapter->GetOfferwallTag());
  if (hasChanged && !isOver) NotifyShown();
}
void FullScreenAdManager::HandleRevenuePaid(AdSource& source, const std::string& impression) {
  source.Show->SetImpressionData(source.Adapter->GetImpressionData(impression));
}

void FullScreenAdManager::HandleAdShowFailed(AdSource& source, const std::string& failureInfo) {
  const FailureInfo failure = FailureInfo::Parse(failureInfo);
  if (!source.Show->SetIsFailed(failure.Reason, failure.ReasonDetail)) return;
  ReloadAd(source);
  _events.ShowFailed.Notify(Engine::EnumName(failure.Reason));
  NotifyAvailable();
}

void FullScreenAdManager::HandleAdDismissed(AdSource& source, AdDismissedReason reason) {
  if (source.Show->Status() == ShowFunnel::ShowStatus::NONE) return;  // nothing was shown
  const bool isArtificial = reason == AdDismissedReason::ARTIFICIAL_DISMISS;
  const bool isOver = source.Show->IsFinished();
  // If the network has paid for the ad, it was shown, even if the network never reported that.
  const bool wasShown = source.Show->ImpressionTracked() && source.Show->SetIsShowing({}, "", false);
  if (wasShown && !isOver) NotifyShown();
  const bool hasChanged = source.Show->SetIsDismissed(reason);
  if (hasChanged && isArtificial && &source == &Rtb) Rtb.Adapter->Dismiss(GetAdType());
  ReloadAd(source, !isArtificial);
  if (!hasChanged) return;
  _events.Finished.Notify();
  NotifyAvailable();
}

}  // namespace Kestrix::Ads
