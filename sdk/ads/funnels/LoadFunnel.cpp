#include "sdk/ads/funnels/LoadFunnel.h"

#include "engine/core/Json.h"

namespace Kestrix::Ads {

LoadFunnel::LoadFunnel(Ads::AdType adType, AdMediator mediator) : Funnel(adType, mediator, {"load"}) {}

EventPayload LoadFunnel::Payload(EventType eventType) const {
  EventPayload payload(eventType, AdType);
  payload.WithPlacement(EventKey::LOAD_PLACEMENT, Placement).With(EventKey::LOAD_FUNNEL_ID, FunnelId);
  return payload;
}
int64_t LoadFunnel::Duration() const { return (Engine::Time::Utc() - _startLoadTime).Ticks / 10'000; }

void LoadFunnel::SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail) {
  _status = LoadStatus::OPP_SKIPPED;
  Payload(EventType::AD_LOAD_OPP_SKIPPED)
      .With(EventKey::REASON, reason)
      .With(EventKey::REASON_DETAIL, reasonDetail)
      .WithAdsEnabled()
      .Send();
}

void LoadFunnel::SetIsLoading(const std::string& adUnitId, std::optional<double> floorPrice) {
  AdUnitId = adUnitId;
  FloorPrice = floorPrice;
  _status = LoadStatus::LOADING;
  _startLoadTime = Engine::Time::Utc();
  Payload(EventType::AD_LOAD_REQUESTED)
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId)
      .With(EventKey::AD_MEDIATOR, Mediator)
      .WithAdsEnabled()
      .Send();
}

// ---- The result

bool LoadFunnel::SetIsLoaded(const ImpressionData& impression) {
  const LoadStatus before = _status;
  if (before != LoadStatus::LOADING && before != LoadStatus::LOADED && before != LoadStatus::FAILED) return false;
  _status = LoadStatus::LOADED;
  ImpressionData previous = std::exchange(Impression, impression);
  // A bidder doesn't report line item and type, so the values of the main mediator's ad are kept.
  if (impression.AuctionId) {
    Impression.NetworkLineItemId = previous.NetworkLineItemId;
    Impression.NetworkType = previous.NetworkType;
  }
  if (before != LoadStatus::LOADING) return false;
  Payload(EventType::AD_LOADED)
      .With(EventKey::AD_MEDIATOR, Mediator)
      .WithNetwork(Impression.Network)
      .With(EventKey::AD_NETWORK_TYPE, Impression.NetworkType)
      .With(EventKey::DURATION, Duration())
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId)
      .With(EventKey::CREATIVE_ID, Impression.CreativeId)
      .With(EventKey::IMPRESSION_REVENUE, Impression.Revenue)
      .With(EventKey::IMPRESSION_PRECISION, Impression.Precision)
      .With(EventKey::FLOOR_PRICE, float(FloorPrice.value_or(0)))
      .With(EventKey::AUCTION_ID, Impression.AuctionId)
      .With(EventKey::AD_NETWORK_EXTRAS, Engine::Json::Write(Engine::ValueMap{{"unified_id_status", false}}))
      .With(EventKey::NETWORK_PLACEMENT_ID, Impression.NetworkLineItemId)
      .Send();
  return true;
}

bool LoadFunnel::SetIsFailed(AdFailureReason reason, const std::string& reasonDetail) {
  if (_status != LoadStatus::LOADING) return false;
  _status = LoadStatus::FAILED;
  Payload(EventType::AD_LOAD_FAILED)
      .With(EventKey::AD_MEDIATOR, Mediator)
      .With(EventKey::DURATION, Duration())
      .With(EventKey::REASON, Engine::EnumName(reason))
      .With(EventKey::REASON_DETAIL, reasonDetail)
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId)
      .Send();
  return true;
}

}  // namespace Kestrix::Ads
