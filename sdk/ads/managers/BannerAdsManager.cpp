#include "sdk/ads/managers/BannerAdsManager.h"

#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/networks/PlatformHelper.h"

namespace Kestrix::Ads {

using enum AdSkipReason;
using enum AdType;

BannerAdsManager::BannerAdsManager(Ads::RtbManager& rtbManager, BannerEvents& events)
    : AdTypeManager(BANNER, rtbManager), _events(events) {
  ListenTo(Main);
  if (Rtb.Adapter) ListenTo(Rtb);
}

void BannerAdsManager::ListenTo(AdSource& source) {
  AdViewEventsListener& network = source.Adapter->Listeners().Banner;
  network.Loaded.Add(MakeListener(&BannerAdsManager::HandleReady, source));
  network.LoadFailed.Add(MakeListener(&BannerAdsManager::HandleLoadFailed, source));
  network.WillShow.Add(MakeListener(&BannerAdsManager::HandleWillShow, source));
  network.Shown.Add(MakeListener(&BannerAdsManager::HandleShown, source));
  network.ShowFailed.Add(MakeListener(&BannerAdsManager::HandleShowFailed, source));
  network.Clicked.Add(Engine::Bind(this, [&source] { source.Show->Tapped(); }));
}

// ---- Calls of the game

void BannerAdsManager::Load(const Placement& placement, int32_t x, int32_t y) {
  if (auto refusal = FindRefusal(IsPlayerShieldEnabled())) return RefuseLoad(*refusal);
  if (!IsEnabled(Main)) return RefuseLoad({AD_DISABLED, "Ads Demand"});
  if (IsInShowingProcess()) return RefuseLoad(ALREADY_SHOWING);
  if (IsLoading()) return SkipLoadOpportunity(ALREADY_LOADING);
  if (IsReadyToShow()) {
    SkipLoadOpportunity(ALREADY_LOADED);
    return NotifyLoaded(Main.Load->Impression);
  }
  SetLayout(placement, x, y);
  _isProcessRunning = true;
  _showsAutomatically = false;
  BeginLoad(Main);
  RequestLoad(Main, [](MediatorAdapter& adapter) { adapter.LoadBanner(false); });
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
void BannerAdsManager::LoadAndShow(AdSource& source) {
  _isProcessRunning = _showsAutomatically = true;
  BeginLoad(source);
  BeginShow(source, _placement);
  RequestLoad(source, [](MediatorAdapter& adapter) { adapter.LoadBanner(true); });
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
  RequestShow(Main, [](MediatorAdapter& adapter) { adapter.ShowBanner(); });
}

void BannerAdsManager::Hide(AdDismissedReason reason) {
  if (IsOnScreen(Main) || IsOnScreen(Rtb)) {
    HideAdView();
    CurrentShow->SetIsDismissed(reason);
    return _events.Finished.Notify(Engine::EnumName(reason));
  }
  if (_showsAutomatically || IsInShowingProcess()) HideAdView();
  CurrentShow->SetIsFailed(AdFailureReason::AD_CANCELED);
  if (!_showsAutomatically) return;
  for (const AdSource* source : {&Main, &Rtb}) source->Load->SetIsFailed(AdFailureReason::AD_CANCELED);
}

void BannerAdsManager::SkipOpportunity(const Placement& placement, const Refusal& refusal) const {
  SkipLoadOpportunity(refusal);
  SkipShowOpportunity(placement, refusal);
}
void BannerAdsManager::RefuseLoad(const Refusal& refusal) {
  SkipLoadOpportunity(refusal);
  _events.LoadFailed.Notify(refusal.Reason);
}
void BannerAdsManager::RefuseShow(const Placement& placement, const Refusal& refusal) {
  SkipShowOpportunity(placement, refusal);
  _events.ShowFailed.Notify(refusal.Reason);
}
void BannerAdsManager::RefuseLoadAndShow(const Placement& placement, const Refusal& refusal) {
  SkipOpportunity(placement, refusal);
  _events.LoadFailed.Notify(refusal.Reason);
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
  for (const AdSource* source : {&Main, &Rtb}) {
    if (IsEnabled(*source)) adapters.push_back(&*source->Adapter);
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

void BannerAdsManager::NotifyLoaded(const ImpressionData& impression) const {
  _events.Loaded.Notify(impression.Network);
  _events.LoadedWithInfo.Notify(impression);
}

bool BannerAdsManager::IsOnScreen(const AdSource& source) const {
  return source.Show == CurrentShow && CurrentShow->Status() == ShowFunnel::ShowStatus::SHOWING;
}

// If a network reports a new load while its banner is visible, it is about the next banner, which replaces the current
// one.
void BannerAdsManager::Refresh(AdSource& source) {
  if (!IsOnScreen(source)) return;
  CurrentShow->SetIsDismissed(AdDismissedReason::REFRESH);
  BeginLoad(source, {}, true);
  BeginShow(source, _placement, true);
}

void BannerAdsManager::HandleReady(AdSource& source, const std::string& loadInfo) {
  Refresh(source);
  const ImpressionData impression = source.Adapter->GetImpressionData(loadInfo);
  if (source.Load->SetIsLoaded(impression) && _isProcessRunning) NotifyLoaded(impression);
}

void BannerAdsManager::HandleWillShow(AdSource& source, const std::string&) {
  if (!_isProcessRunning) return;
  if (source.IsLoading()) source.Load->SetIsLoaded({});  // the network hasn't reported the load
  if (!source.Show->SetIsReady(source.Load)) return;
  _isShowing = true;
  _events.WillShow.Notify(CurrentShow->Impression.Network, CurrentShow->Impression.CreativeId);
}
void BannerAdsManager::HandleShown(AdSource& source, const std::string&) {
  if (!_isShowing || !source.Show->SetIsShowing()) return;
  source.Load->SetIsFinished();
  RecordImpression();
  _events.Shown.Notify();
}

// Returns nothing for a failure that is already known. While a banner is visible, the failure is about the next one;
// since the view is hidden, both end.
std::optional<AdFailureReason> BannerAdsManager::Fail(AdSource& source, const std::string& failureInfo) {
  Refresh(source);
  const auto [reason, detail] = FailureInfo::Parse(failureInfo);
  const bool hasLoadFailed = source.Load->SetIsFailed(reason, detail);
  const bool hasShowFailed = source.Show->SetIsFailed(reason, detail);
  if (!hasLoadFailed && !hasShowFailed) return {};
  HideAdView();
  return reason;
}
void BannerAdsManager::HandleLoadFailed(AdSource& source, const std::string& failureInfo) {
  const auto reason = Fail(source, failureInfo);
  if (!reason) return;
  const bool canRequestBid = &source == &Main && _showsAutomatically && IsRtbEnabled() && !Rtb.IsLoading();
  if (!canRequestBid) return _events.LoadFailed.Notify(Engine::EnumName(*reason));
  if (const auto refusal = FindRefusal(false, _placement)) return RefuseLoadAndShow(_placement, *refusal);
  LoadAndShow(Rtb);
}
void BannerAdsManager::HandleShowFailed(AdSource& source, const std::string& failureInfo) {
  if (const auto reason = Fail(source, failureInfo)) _events.ShowFailed.Notify(Engine::EnumName(*reason));
}

}  // namespace Kestrix::Ads
