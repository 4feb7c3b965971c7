#include "sdk/ads/managers/BannerAdsManager.h"

#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/networks/PlatformHelper.h"

namespace Kestrix::Ads {

using enum AdSkipReason;
using enum AdType;

BannerAdsManager::BannerAdsManager(Ads::RtbManager& rtbManager, BannerNews& news)
    : AdTypeManager(BANNER, rtbManager), _news(news) {
  ListenTo(Main);
  if (Rtb.Adapter) ListenTo(Rtb);
}

void BannerAdsManager::ListenTo(Road& road) {
  AdViewEventsListener& network = road.Adapter->Listeners().Banner;
  network.Loaded.Add(Hear(&BannerAdsManager::HandleReady, road));
  network.LoadFailed.Add(Hear(&BannerAdsManager::HandleLoadFailed, road));
  network.WillShow.Add(Hear(&BannerAdsManager::HandleWillShow, road));
  network.Shown.Add(Hear(&BannerAdsManager::HandleShown, road));
  network.ShowFailed.Add(Hear(&BannerAdsManager::HandleShowFailed, road));
  network.Clicked.Add(Engine::Bind(this, [&road] { road.Show->Tapped(); }));
}

// ---- Calls of the game

void BannerAdsManager::Load(const Placement& placement, int32_t x, int32_t y) {
  if (auto refusal = FindRefusal(IsPlayerShieldEnabled())) return RefuseLoad(*refusal);
  if (!IsEnabled(Main)) return RefuseLoad({AD_DISABLED, "Ads Demand"});
  if (IsInShowingProcess()) return RefuseLoad(ALREADY_SHOWING);
  if (IsLoading()) return SkipLoadOpportunity(ALREADY_LOADING);
  if (IsReadyToShow()) {
    SkipLoadOpportunity(ALREADY_LOADED);
    return TellLoaded(Main.Load->Impression);
  }
  SetLayout(placement, x, y);
  _isProcessRunning = true;
  _showsAutomatically = false;
  BeginLoad(Main);
  AskToLoad(Main, [](MediatorAdapter& adapter) { adapter.LoadBanner(false); });
}

void BannerAdsManager::LoadAndShow(const Placement& placement, int32_t x, int32_t y) {
  if (auto refusal = FindRefusal(IsPlayerShieldEnabled(), placement)) return RefuseLoadAndShow(placement, *refusal);
  const bool hasMain = IsEnabled(Main);
  if (!hasMain) SkipOpportunity(placement, {AD_DISABLED, "Ads Demand"});
  if (!hasMain && !IsRtbEnabled()) return;
  if (IsLoading()) return SkipOpportunity(placement, ALREADY_LOADING);
  if (IsInShowingProcess()) return SkipOpportunity(placement, ALREADY_SHOWING);
  if (IsReadyToShow()) return Show(placement, x, y);
  SetLayout(placement, x, y);
  LoadAndShow(hasMain ? Main : Rtb);
}
void BannerAdsManager::LoadAndShow(Road& road) {
  _isProcessRunning = _showsAutomatically = true;
  BeginLoad(road);
  BeginShow(road, _placement);
  AskToLoad(road, [](MediatorAdapter& adapter) { adapter.LoadBanner(true); });
}

void BannerAdsManager::Show(const Placement& placement, int32_t x, int32_t y) {
  if (auto refusal = FindRefusal(IsPlayerShieldEnabled(), placement)) return RefuseShow(placement, *refusal);
  if (IsInShowingProcess()) return RefuseShow(placement, ALREADY_SHOWING);
  if (!IsReadyToShow()) return RefuseShow(placement, NO_AD_READY);
  SetLayout(placement, x, y);
  _isProcessRunning = true;
  _showsAutomatically = false;
  BeginShow(Main, placement);
  HandleWillShow(Main);
  AskToShow(Main, [](MediatorAdapter& adapter) { adapter.ShowBanner(); });
}

void BannerAdsManager::Hide(AdDismissedReason reason) {
  if (IsOnScreen(Main) || IsOnScreen(Rtb)) {
    HideAdView();
    CurrentShow->SetIsDismissed(reason);
    return _news.Finished.Tell(Engine::EnumName(reason));
  }
  if (_showsAutomatically || IsInShowingProcess()) HideAdView();
  CurrentShow->SetIsFailed(AdFailureReason::AD_CANCELED);
  if (!_showsAutomatically) return;
  for (const Road* road : {&Main, &Rtb}) road->Load->SetIsFailed(AdFailureReason::AD_CANCELED);
}

void BannerAdsManager::SkipOpportunity(const Placement& placement, const Refusal& refusal) const {
  SkipLoadOpportunity(refusal);
  SkipShowOpportunity(placement, refusal);
}
void BannerAdsManager::RefuseLoad(const Refusal& refusal) {
  SkipLoadOpportunity(refusal);
  _news.LoadFailed.Tell(refusal.Reason);
}
void BannerAdsManager::RefuseShow(const Placement& placement, const Refusal& refusal) {
  SkipShowOpportunity(placement, refusal);
  _news.ShowFailed.Tell(refusal.Reason);
}
void BannerAdsManager::RefuseLoadAndShow(const Placement& placement, const Refusal& refusal) {
  SkipOpportunity(placement, refusal);
  _news.LoadFailed.Tell(refusal.Reason);
}

bool BannerAdsManager::IsReadyToShow() const {
  return Main.Load->Status() == LoadFunnel::LoadStatus::LOADED && IsEnabled(Main) && Main.Adapter->IsAvailable(BANNER);
}
bool BannerAdsManager::IsAdViewAvailable(const Placement& placement) const {
  return !IsPlayerShieldEnabled() && IsAdPlacementEligible(placement) && IsReadyToShow();
}

// ---- Position and visibility

std::vector<MediatorAdapter*> BannerAdsManager::EnabledAdapters() const {
  std::vector<MediatorAdapter*> adapters;
  for (const Road* road : {&Main, &Rtb}) {
    if (IsEnabled(*road)) adapters.push_back(&*road->Adapter);
  }
  return adapters;
}

void BannerAdsManager::Move(const Placement& placement, int32_t x, int32_t y) {
  if (!IsPlayerShieldEnabled()) SetLayout(placement, x, y);
}
void BannerAdsManager::SetLayout(const Placement& placement, int32_t x, int32_t y) {
  _placement = placement;
  if (!IsAdPlacementEligible(placement)) return;
  if (IsEnabled(Main) && AdsInternalConfig::ShouldForwardPlacementToMediator()) {
    Main.Adapter->SetBannerPlacement(placement.Primary);
  }
  auto& device = KestrixServiceFactory::GetService<PlatformHelper>();
  for (MediatorAdapter* adapter : EnabledAdapters()) {
    adapter->SetBannerLayout(device.AdaptHorizontallyToPlatform(x), device.AdaptVerticallyToPlatform(y),
                             device.GetBannerWidthForNative(), device.GetBannerHeightForNative(),
                             device.GetBannerWidthDp(), device.GetBannerHeightDp());
  }
}

void BannerAdsManager::FadeIn(float seconds) {
  if (!IsAdPlacementEligible(_placement)) return;
  for (MediatorAdapter* adapter : EnabledAdapters()) adapter->FadeInBanner(seconds);
}
void BannerAdsManager::FadeOut(float seconds) {
  if (!IsAdPlacementEligible(_placement)) return;
  for (MediatorAdapter* adapter : EnabledAdapters()) adapter->FadeOutBanner(seconds);
}

void BannerAdsManager::HideAdView() {
  _isProcessRunning = _isShowing = false;
  for (MediatorAdapter* adapter : EnabledAdapters()) adapter->HideBanner();
}

// ---- Reports of the networks

void BannerAdsManager::TellLoaded(const ImpressionData& impression) const {
  _news.Loaded.Tell(impression.Network);
  _news.LoadedWithInfo.Tell(impression);
}

bool BannerAdsManager::IsOnScreen(const Road& road) const {
  return road.Show == CurrentShow && CurrentShow->Status() == ShowFunnel::ShowStatus::SHOWING;
}

// If a network reports a new load while its banner is visible, it is about the next banner, which replaces the current
// one.
void BannerAdsManager::Refresh(Road& road) {
  if (!IsOnScreen(road)) return;
  CurrentShow->SetIsDismissed(AdDismissedReason::REFRESH);
  BeginLoad(road, {}, true);
  BeginShow(road, _placement, true);
}

void BannerAdsManager::HandleReady(Road& road, const std::string& loadInfo) {
  Refresh(road);
  const ImpressionData impression = road.Adapter->GetImpressionData(loadInfo);
  if (road.Load->SetIsLoaded(impression) && _isProcessRunning) TellLoaded(impression);
}

void BannerAdsManager::HandleWillShow(Road& road, const std::string&) {
  if (!_isProcessRunning) return;
  if (road.IsLoading()) road.Load->SetIsLoaded({});  // the network hasn't reported the load
  if (!road.Show->SetIsReady(road.Load)) return;
  _isShowing = true;
  _news.WillShow.Tell(CurrentShow->Impression.Network, CurrentShow->Impression.CreativeId);
}
void BannerAdsManager::HandleShown(Road& road, const std::string&) {
  if (!_isShowing || !road.Show->SetIsShowing()) return;
  road.Load->SetIsFinished();
  RecordImpression();
  _news.Shown.Tell();
}

// Returns nothing for a failure that is already known. While a banner is visible, the failure is about the next one;
// since the view is hidden, both end.
std::optional<AdFailureReason> BannerAdsManager::Fail(Road& road, const std::string& failureInfo) {
  Refresh(road);
  const auto [reason, detail] = FailureInfo::Parse(failureInfo);
  const bool hasLoadFailed = road.Load->SetIsFailed(reason, detail);
  const bool hasShowFailed = road.Show->SetIsFailed(reason, detail);
  if (!hasLoadFailed && !hasShowFailed) return {};
  HideAdView();
  return reason;
}
void BannerAdsManager::HandleLoadFailed(Road& road, const std::string& failureInfo) {
  const auto reason = Fail(road, failureInfo);
  if (!reason) return;
  const bool mayAskBidder = &road == &Main && _showsAutomatically && IsRtbEnabled() && !Rtb.IsLoading();
  if (!mayAskBidder) return _news.LoadFailed.Tell(Engine::EnumName(*reason));
  if (const auto refusal = FindRefusal(false, _placement)) return RefuseLoadAndShow(_placement, *refusal);
  LoadAndShow(Rtb);
}
void BannerAdsManager::HandleShowFailed(Road& road, const std::string& failureInfo) {
  if (const auto reason = Fail(road, failureInfo)) _news.ShowFailed.Tell(Engine::EnumName(*reason));
}

}  // namespace Kestrix::Ads
