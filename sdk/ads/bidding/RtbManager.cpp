/*
 * Decides whether a bid may be requested and sets the floor price, in CPM, that it has to reach.
 * The floor is the price of the main mediator's ad, from its impression or the fetched line items,
 * plus a padding in percent. ShouldDisplayRtbAd later compares the bid with the floor kept in the
 * bid's own funnel, so the floor must be set there first.
 */
#include "sdk/ads/bidding/RtbManager.h"

#include "sdk/ads/AdUtils.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/networks/AdsAdapterRepository.h"

namespace Kestrix::Ads {

// ---- Whether real-time bidding is active

RtbManager::RtbManager()
    : _rtbProvider(KestrixServiceFactory::GetService<AdsAdapterRepository>().ProviderManagers[ProviderType::NIMBUS]) {}

bool RtbManager::IsPexwoldEnabled() const {
  // The settings are a copy made when the manager is created, so later remote changes don't reach
  // it.
  return _pexwoldConfig.PexwoldEnabled && !_pexwoldConfig.PexwoldAuthToken.empty() &&
         !_pexwoldConfig.PexwoldSignatureSecret.empty();
}
bool RtbManager::IsProviderInitialized() const { return _rtbProvider && _rtbProvider->GetInitialized(); }
bool RtbManager::IsRtbEnabled(AdType type) const {
  return IsProviderInitialized() && IsPexwoldEnabled() && IsAdTypeEnabled(type);
}
std::optional<int32_t> RtbManager::GetCompetitionsLimit(AdType type) const {
  return _nimbusDemandConfig.ConfigOf(type).CompetitionsLimit;
}

void RtbManager::FetchRtbAdUnitsInfo(const std::string& country) {
  if (!IsPexwoldEnabled()) return;
  auto adUnitOf = [this](AdType type) { return _maxDemandConfig.ConfigOf(type).GetAdUnit(); };
  _rtbAdUnitsLoader.LoadAdUnits({adUnitOf(AdType::INTERSTITIAL), adUnitOf(AdType::REWARDED)}, country);
}

// ---- The floor price of a bid

std::optional<double> RtbManager::CalculateFloorPrice(const LoadFunnel& mainLoadFunnel) const {
  std::optional<double> base = GetBaseCpm(mainLoadFunnel);
  // An unknown price stays unknown, and a percentage of 0 would add nothing.
  if (!base || *base == 0) return base;
  double percent = GetPaddingPercent(mainLoadFunnel.AdType, *base) + GetExtraPaddingPercent(mainLoadFunnel);
  // The percentages are added, not compounded: a base of 2.00 with 10 and 5 gives 2.00 * 1.15 =
  // 2.30.
  return *base * (1 + percent / 100);
}
bool RtbManager::ShouldDisplayRtbAd(const LoadFunnel& rtbLoadFunnel) const {
  if (!rtbLoadFunnel.FloorPrice) return false;
  double bid = AdUtils::ToCpm(rtbLoadFunnel.Impression.Revenue);
  // The second test lets a bid win that counts as equal but came out slightly lower in floating
  // point.
  return bid >= *rtbLoadFunnel.FloorPrice || AdUtils::AreEqual(bid, *rtbLoadFunnel.FloorPrice);
}

const LineItem* RtbManager::FindLineItem(const LoadFunnel& mainLoadFunnel) const {
  const auto& adUnits = _rtbAdUnitsLoader.GetAdUnits();
  auto adUnit = adUnits.find(mainLoadFunnel.AdUnitId);
  const auto& ad = mainLoadFunnel.Impression;
  return adUnit == adUnits.end() ? nullptr : adUnit->second.GetLineItem(ad.NetworkLineItemId, ad.Network);
}

// Returns the price of the main mediator's ad. Without such an ad it is 0, so any bid wins. If the price is unknown,
// there is no bidding.
std::optional<double> RtbManager::GetBaseCpm(const LoadFunnel& mainLoadFunnel) const {
  if (mainLoadFunnel.Status() != LoadFunnel::LoadStatus::LOADED) return 0;
  const auto precision = AdUtils::ToImpressionPrecision(mainLoadFunnel.Impression.Precision);
  const bool isExact = precision == ImpressionPrecision::EXACT;
  std::optional<double> live;
  if ((isExact || precision == ImpressionPrecision::PUBLISHER_DEFINED) &&
      !AdUtils::IsZero(mainLoadFunnel.Impression.Revenue)) {
    live = AdUtils::ToCpm(mainLoadFunnel.Impression.Revenue);
  }
  const LineItem* item = FindLineItem(mainLoadFunnel);
  if (!item) return live;
  // The flags of the line item come before its price: an ignored item prevents bidding, and a
  // backfill item lets any bid win even if the live price is exact.
  if (item->shouldIgnore) return {};
  if (item->isBackfill) return 0;
  // An exact price isn't raised to the estimate. A publisher-defined 1.50 with an estimate of 2.00
  // gives 2.00 below.
  if (isExact) return live;
  double cpm = std::max(live.value_or(0), item->estimatedCpm);
  return AdUtils::IsZero(cpm) ? std::nullopt : std::optional(cpm);
}

// If ranges overlap, BELOW takes precedence over BETWEEN, and BETWEEN over ABOVE, whatever their order in the list.
double RtbManager::GetPaddingPercent(AdType type, double baseCpm) const {
  const std::vector<Padding> paddings = _nimbusDemandConfig.ConfigOf(type).Paddings;
  for (PaddingType kind : {PaddingType::BELOW, PaddingType::BETWEEN, PaddingType::ABOVE}) {
    for (const Padding& padding : paddings) {
      if (padding.PaddingType != kind) continue;
      // Both ends are inclusive, and a missing bound never matches. With BELOW up to 5 and BETWEEN
      // 5 and 10, a base of 5 gets the padding of BELOW.
      bool isAbove = kind == PaddingType::BELOW || (padding.MinCpm && baseCpm >= *padding.MinCpm);
      bool isBelow = kind == PaddingType::ABOVE || (padding.MaxCpm && baseCpm <= *padding.MaxCpm);
      if (isAbove && isBelow) return padding.PaddingValue;
    }
  }
  return 0;
}
double RtbManager::GetExtraPaddingPercent(const LoadFunnel& mainLoadFunnel) const {
  // A known line item decides alone: even its 0 replaces the remote setting.
  if (const LineItem* item = FindLineItem(mainLoadFunnel)) return item->paddingPercentage;
  return AdsInternalConfig::GetRtbExtraPaddingPercent(mainLoadFunnel.AdType, mainLoadFunnel.AdUnitId,
                                                      mainLoadFunnel.Impression.Network);
}

}  // namespace Kestrix::Ads
