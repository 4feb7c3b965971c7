#include "sdk/ads/managers/FullScreenAdManager.h"

#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/events/AdCompetition.h"

namespace Kestrix::Ads {

using enum AdSkipReason;

FullScreenAdManager::FullScreenAdManager(AdType type, Ads::RtbManager& rtbManager, FullScreenNews& news)
    : AdTypeManager(type, rtbManager), _news(news) {
  ListenTo(Main);
  if (Rtb.Adapter) ListenTo(Rtb);
}

void FullScreenAdManager::ListenTo(Road& road) {
  auto& network = dynamic_cast<FullScreenEventsListener&>(road.Adapter->Listeners().Of(GetAdType()));
  network.Loaded.Add(Hear(&FullScreenAdManager::HandleAdLoaded, road));
  network.LoadFailed.Add(Hear(&FullScreenAdManager::HandleAdLoadFailed, road));
  network.Shown.Add(Hear(&FullScreenAdManager::HandleAdShown, road));
  network.ShowFailed.Add(Hear(&FullScreenAdManager::HandleAdShowFailed, road));
  network.Impression.Add(Hear(&FullScreenAdManager::HandleRevenuePaid, road));
  network.Dismissed.Add(Engine::Bind(this, [this, &road] { HandleAdDismissed(road, AdDismissedReason::NONE); }));
  network.Clicked.Add(Engine::Bind(this, [&road] { road.Show->Tapped(); }));
}

// ---- Availability

// An ad isn't ready while its load is running, even if the network already has it: the network's report follows
// immediately.
bool FullScreenAdManager::IsReady(const Road& road) const {
  return IsEnabled(road) && !road.IsLoading() && road.Adapter->IsAvailable(GetAdType());
}
bool FullScreenAdManager::IsAdPlacementAvailable(const Placement& placement) const {
  return !IsPlayerShieldEnabled() && IsAdPlacementEligible(placement) && IsAdAvailable();
}

void FullScreenAdManager::TellLoaded() {
  if (std::exchange(_shouldTellLoaded, false)) _news.Loaded.Tell();
}
void FullScreenAdManager::TellAvailable() {
  if (_isAvailableTold || IsInShowingProcess() || !IsAdAvailable()) return;
  _isAvailableTold = true;  // set before the call, in which the game may already show the ad
  _news.Available.Tell();
}
void FullScreenAdManager::TellAvailableAgain() {
  _isAvailableTold = false;
  TellAvailable();
}

// ---- Loading

void FullScreenAdManager::Load(bool notifyAdLoaded) {
  // An automatic load must not cancel the notification that the game is waiting for.
  _shouldTellLoaded |= notifyAdLoaded;
  if (auto refusal = FindRefusal(ShieldService.IsStaticShieldEnabled())) return SkipLoadOpportunity(*refusal);
  if (IsInShowingProcess()) return SkipLoadOpportunity(ALREADY_SHOWING);
  if (IsAdAvailable()) {
    SkipLoadOpportunity(ALREADY_LOADED);
    return TellLoaded();
  }
  if (Main.IsLoading() || (IsRtbEnabled() && Rtb.IsLoading())) return SkipLoadOpportunity(ALREADY_LOADING);
  LoadMainAd();
}

void FullScreenAdManager::LoadMainAd(bool isForced) {
  if (!IsEnabled(Main)) {
    SkipLoadOpportunity({AD_DISABLED, "Ads Demand"});
    return LoadRtbAd();
  }
  if (!ShouldAsk(Main, isForced)) return;
  BeginLoad(Main);
  AskToLoad(Main, [this](MediatorAdapter& adapter) { adapter.Load(GetAdType()); });
}

// Called when the load of the main mediator's ad has ended, since the floor price of a bid depends on that ad.
void FullScreenAdManager::LoadRtbAd() {
  if (!IsRtbEnabled()) {
    if (ShouldTrackRtbDemandConfigDisabled()) SkipLoadOpportunity({AD_DISABLED, "Ads Demand - RTB"});
    return;
  }
  if (!ShouldAsk(Rtb)) return;
  const std::optional<double> floorPrice = RtbManager.CalculateFloorPrice(*Main.Load);
  if (!floorPrice) return;
  BeginLoad(Rtb, floorPrice);
  if (Main.Load->Status() == LoadFunnel::LoadStatus::LOADED) {
    Rtb.Load->Impression.NetworkLineItemId = Main.Load->Impression.NetworkLineItemId;
    Rtb.Load->Impression.NetworkType = Main.Load->Impression.NetworkType;
  }
  AskToLoad(Rtb, [&](MediatorAdapter& adapter) { adapter.Load(GetAdType(), float(*floorPrice)); });
}
void FullScreenAdManager::LoadRtbAdIfNone() {
  if (IsRtbEnabled() && !Rtb.Adapter->IsAvailable(GetAdType())) LoadRtbAd();
}

// Returns true if a load may start. If there is already an ad, or if the player is shielded, a retry is scheduled
// instead. A second load during a running one would replace its funnel, which would then never end.
bool FullScreenAdManager::ShouldAsk(Road& road, bool isForced) {
  if (road.IsLoading()) return false;
  if (!isForced && _retryService.IsRetryProcessRunning(GetAdType(), road.Mediator)) return false;
  if (!IsHeldByShield() && !road.Adapter->IsAvailable(GetAdType())) return true;
  RetryLoadAd(road);
  return false;
}
bool FullScreenAdManager::IsHeldByShield() {
  const bool isHeld = ShieldService.IsDynamicShieldEnabled();
  if (isHeld && !_isShieldTold) SkipLoadOpportunity(RefusalOfShield());
  _isShieldTold = isHeld;
  return isHeld;
}

void FullScreenAdManager::RetryLoadAd(Road& road) {
  if (road.IsLoading() || !_retryService.ShouldRetry(GetAdType(), road.Mediator)) return;
  _retryService.Retry(GetAdType(), road.Mediator, Engine::Bind(this, [this, &road] { ReloadAd(road); }));
}

void FullScreenAdManager::HandleAdLoaded(Road& road, const std::string& loadInfo) {
  if (road.Load->SetIsLoaded(road.Adapter->GetImpressionData(loadInfo))) {
    _retryService.ResetCounter(GetAdType(), road.Mediator);
    if (&road == &Rtb) _competitionsLost = 0;
    if (&road == &Main) LoadRtbAdIfNone();
    TellLoaded();
  }
  TellAvailable();
}
void FullScreenAdManager::HandleAdLoadFailed(Road& road, const std::string& failureInfo) {
  const FailureInfo failure = FailureInfo::Parse(failureInfo);
  if (!road.Load->SetIsFailed(failure.Reason, failure.ReasonDetail)) return;
  if (&road == &Main) LoadRtbAdIfNone();
  RetryLoadAd(road);
}

// ---- Choosing between the main mediator's ad and the bid

FullScreenAdManager::Road& FullScreenAdManager::SelectWinner() {
  if (!Rtb.Adapter) return Main;
  _competition = std::make_shared<AdCompetition>(GetAdType(), GetAdUnit());
  if (Main.Load->HasFinishedLoadProcess()) _competition->LoadFunnelMax = Main.Load;
  if (Rtb.Load->HasFinishedLoadProcess()) _competition->LoadFunnelNimbus = Rtb.Load;
  const auto [winner, status] = Compete();
  _competition->SetCompetitionFinished(winner->Mediator, status);
  return *winner;
}

std::pair<FullScreenAdManager::Road*, RtbEngineStatus> FullScreenAdManager::Compete() {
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

// Drops a bid that has lost too often, to make room for a new one.
FullScreenAdManager::Road& FullScreenAdManager::LoseRtbAd() {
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
    return _news.ShowFailed.Tell(refusal->Reason);
  }
  _isAvailableTold = false;
  Road& winner = SelectWinner();
  BeginShow(winner, placement);
  winner.Load->SetIsFinished();
  CurrentShow->SetIsReady(winner.Load, _competition);
  _news.WillShow.Tell(CurrentShow->Impression.Network, CurrentShow->Impression.CreativeId);
  RecordImpression();
  Display(winner);
}

// The offer wall has no automatic dismissal, since the player may stay there for a long time.
void FullScreenAdManager::Display(Road& road) {
  const Placement& placement = CurrentShow->Placement;
  if (GetAdType() != AdType::OFFERWALL) {
    CurrentShow->StartDismissDelayedProcess(Engine::Bind(
        this, [this, &road](AdDismissedReason reason, const std::string&) { HandleAdDismissed(road, reason); }));
  }
  AskToShow(road, [&](MediatorAdapter& adapter) {
    const std::string name = AdsInternalConfig::ShouldForwardPlacementToMediator() ? placement.Primary : "";
    adapter.Show(GetAdType(), name, DrawReward(placement));
  });
}

void FullScreenAdManager::TellShown() const {
  _news.Shown.Tell();
  _news.ShownWithInfo.Tell(CurrentShow->Impression);
}
void FullScreenAdManager::HandleAdShown(Road& road, const std::string& impression) {
  const bool isOver = road.Show->IsFinished();
  const bool isNews =
      road.Show->SetIsShowing(road.Adapter->GetImpressionData(impression), road.Adapter->GetOfferwallTag());
  if (isNews && !isOver) TellShown();
}
void FullScreenAdManager::HandleRevenuePaid(Road& road, const std::string& impression) {
  road.Show->SetImpressionData(road.Adapter->GetImpressionData(impression));
}

void FullScreenAdManager::HandleAdShowFailed(Road& road, const std::string& failureInfo) {
  const FailureInfo failure = FailureInfo::Parse(failureInfo);
  if (!road.Show->SetIsFailed(failure.Reason, failure.ReasonDetail)) return;
  ReloadAd(road);
  _news.ShowFailed.Tell(Engine::EnumName(failure.Reason));
  TellAvailable();
}

void FullScreenAdManager::HandleAdDismissed(Road& road, AdDismissedReason reason) {
  if (road.Show->Status() == ShowFunnel::ShowStatus::NONE) return;  // nothing was shown
  const bool isArtificial = reason == AdDismissedReason::ARTIFICIAL_DISMISS;
  const bool isOver = road.Show->IsFinished();
  // If the network has paid for the ad, it was shown, even if the network never reported that.
  const bool wasShown = road.Show->ImpressionTracked() && road.Show->SetIsShowing({}, "", false);
  if (wasShown && !isOver) TellShown();
  const bool isNews = road.Show->SetIsDismissed(reason);
  if (isNews && isArtificial && &road == &Rtb) Rtb.Adapter->Dismiss(GetAdType());
  ReloadAd(road, !isArtificial);
  if (!isNews) return;
  _news.Finished.Tell();
  TellAvailable();
}

}  // namespace Kestrix::Ads
