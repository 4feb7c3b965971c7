#include "sdk/ads/AdsApi.h"

#include "sdk/ads/networks/PlatformHelper.h"

namespace Kestrix::Ads {

using enum AdType;

// ---- Without effect until the networks have started

void AdsApi::Load(AdType type) {
  if (IsInitialized()) _service.Managers()->FullScreen(type).Load(true);
}
void AdsApi::Show(AdType type, const Placement& placement) {
  if (!IsInitialized()) return;
  Banner().Hide(AdDismissedReason::OTHER_AD_TYPE_WILL_BE_DISPLAYED);
  _service.Managers()->FullScreen(type).Show(placement);
}
bool AdsApi::IsShowing(AdType type) const {
  return IsInitialized() && _service.Managers()->Of(type)->IsInShowingProcess();
}
bool AdsApi::IsFullScreenAdShowing() const {
  return IsShowing(INTERSTITIAL) || IsShowing(REWARDED) || IsShowing(OFFERWALL);
}
bool AdsApi::IsAvailable(AdType type, const Placement& placement) const {
  return IsInitialized() && _service.Managers()->FullScreen(type).IsAdPlacementAvailable(placement);
}
std::string AdsApi::GetAdUnitIdString(AdType type) const {
  if (!IsInitialized()) return "Ads Package not initialized";
  const AdTypeManager* manager = _service.Managers()->Of(type);
  return manager ? manager->GetAdUnit() : "Not Valid Ad Type";
}

// ---- Available as soon as the managers exist

bool AdsApi::IsEligible(AdType type, const Placement& placement) const {
  return _service.Managers() && _service.Managers()->Of(type)->IsAdPlacementEligible(placement);
}
NextOpportunity AdsApi::GetNextOpportunity(AdType type, const Placement& placement) const {
  return _service.Managers() ? _service.Managers()->Of(type)->GetAdNextOpportunity(placement) : NextOpportunity();
}
void AdsApi::SkipLoad(AdType type, const std::string& reasonDetail) {
  const std::string reason = Engine::EnumName(AdSkipGameReason::GAME_LOGIC_SKIP);
  if (_service.Managers()) _service.Managers()->Of(type)->SkipLoadOpportunity({reason, reasonDetail});
}
void AdsApi::SkipShow(AdType type, const Placement& placement, AdSkipGameReason reason,
                      const std::string& reasonDetail) {
  if (!_service.Managers()) return;
  _service.Managers()->Of(type)->SkipShowOpportunity(placement, {Engine::EnumName(reason), reasonDetail});
}
std::vector<RewardOption> AdsApi::GetRewardOptions(const Placement& placement) const {
  if (!_service.Managers()) return {};
  return RewardedAdsManager::GetRewardOptions(placement);
}

// ---- Sizes. Before the managers exist, banners have the size for phones, and a display pixel counts as a game pixel.

static PlatformHelper& Device() { return KestrixServiceFactory::GetService<PlatformHelper>(); }
static int32_t PixelsOf(float dps) { return int32_t(PlatformHelper::GetSafeDpi() * dps / 160); }

int32_t AdsApi::GetBannerWidthPx(bool applyDeviceScaleFactor) const {
  return _service.Managers() ? Device().GetBannerWidthPx(applyDeviceScaleFactor) : PixelsOf(320);
}
int32_t AdsApi::GetBannerHeightPx(bool applyDeviceScaleFactor) const {
  return _service.Managers() ? Device().GetBannerHeightPx(applyDeviceScaleFactor) : PixelsOf(50);
}
int32_t AdsApi::HorizontallyConvertFromDensityIndependentPixels(float dps) const {
  return _service.Managers() ? Device().HorizontallyConvertFromDensityIndependentPixels(dps) : PixelsOf(dps);
}
int32_t AdsApi::VerticallyConvertFromDensityIndependentPixels(float dps) const {
  return _service.Managers() ? Device().VerticallyConvertFromDensityIndependentPixels(dps) : PixelsOf(dps);
}

}  // namespace Kestrix::Ads
