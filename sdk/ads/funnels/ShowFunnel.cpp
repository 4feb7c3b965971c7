#include "sdk/ads/funnels/ShowFunnel.h"

#include "engine/core/Json.h"
#include "sdk/ads/config/AdsInternalConfig.h"
#include "sdk/ads/events/AdCompetition.h"
#include "sdk/ads/funnels/LoadFunnel.h"
#include "sdk/ads/networks/PlatformHelper.h"
#include "sdk/core/EngineFacade.h"
#include "sdk/core/KestrixServiceFactory.h"

namespace Kestrix::Ads {

ShowFunnel::ShowFunnel(Ads::AdType adType, AdMediator mediator, Ads::Placement placement)
    : Funnel(adType, mediator, std::move(placement)) {}

bool ShowFunnel::IsInShowingProcess() const { return _status >= ShowStatus::REQUESTED && !IsFinished(); }

// ---- Values of all events

EventPayload ShowFunnel::Payload(EventType eventType) const {
  EventPayload payload(eventType, AdType);
  payload.WithPlacement(EventKey::DISPLAY_PLACEMENT, Placement).With(EventKey::DISPLAY_FUNNEL_ID, FunnelId);
  return payload;
}
EventPayload ShowFunnel::PayloadOfAd(EventType eventType) const {
  EventPayload payload = Payload(eventType);
  payload.With(EventKey::AD_MEDIATOR, Mediator)
      .WithNetwork(Impression.Network)
      .With(EventKey::LOAD_FUNNEL_ID, _loadFunnel ? _loadFunnel->FunnelId : "unknown")
      .WithPlacement(EventKey::LOAD_PLACEMENT, _loadFunnel ? _loadFunnel->Placement : Ads::Placement())
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId);
  return payload;
}

// ---- Before the display

void ShowFunnel::SetIsOppSkipped(const std::string& reason, const std::string& reasonDetail, bool isExpired) {
  _status = ShowStatus::OPP_SKIPPED;
  Payload(EventType::AD_DISPLAY_OPP_SKIPPED)
      .With(EventKey::REASON, reason)
      .With(EventKey::REASON_DETAIL, reasonDetail)
      .With(EventKey::FROM_EXPIRATION, isExpired)
      .WithSupplyConfig(Placement)
      .Send();
}

void ShowFunnel::SetIsRequested(const std::string& adUnitId) {
  _status = ShowStatus::REQUESTED;
  AdUnitId = adUnitId;
  Payload(EventType::AD_DISPLAY_REQUESTED)
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId)
      .WithSupplyConfig(Placement)
      .Send();
}

bool ShowFunnel::SetIsReady(std::shared_ptr<const Ads::LoadFunnel> loadFunnel,
                            std::shared_ptr<const AdCompetition> competition) {
  if (_status != ShowStatus::REQUESTED) return false;
  _status = ShowStatus::READY;
  _loadFunnel = std::move(loadFunnel);
  _adCompetition = std::move(competition);
  Mediator = _loadFunnel->Mediator;
  Impression = _loadFunnel->Impression;
  PayloadOfAd(EventType::AD_WILL_DISPLAY)
      .With(EventKey::CREATIVE_ID, Impression.CreativeId)
      .With(EventKey::NETWORK_PLACEMENT_ID, Impression.NetworkLineItemId)
      .With(EventKey::IMPRESSION_PRECISION, Impression.Precision)
      .With(EventKey::IMPRESSION_REVENUE, Impression.Revenue)
      .With(EventKey::AD_NETWORK_TYPE, Impression.NetworkType)
      .AddIsSessionTracked()
      .Send();
  return true;
}

// ---- During the display

void ShowFunnel::SetImpressionData(const ImpressionData& impression) {
  _impressionTracked = true;
  Impression = ImpressionData::MergeImpressionData(Impression, impression);
}

bool ShowFunnel::SetIsShowing(const std::optional<ImpressionData>& impression, const std::string& tapjoyTag,
                              bool fromDisplayedCallback) {
  if (!IsInShowingProcess() && !HasBeenDismissed()) return false;
  if (impression) SetImpressionData(*impression);
  if (std::exchange(_hasBeenDisplayed, true)) return false;
  if (_status < ShowStatus::SHOWING) _status = ShowStatus::SHOWING;
  const auto loser = _adCompetition ? _adCompetition->Loser() : nullptr;
  const char* source = fromDisplayedCallback ? "onAdShown" : "onAdRevenuePaid";
  PayloadOfAd(EventType::AD_DISPLAYED)
      .With(EventKey::CREATIVE_ID, Impression.CreativeId)
      .With(EventKey::TAPJOY_TAG, tapjoyTag)
      .With(EventKey::IMPRESSION_REVENUE, Impression.Revenue)
      .With(EventKey::IMPRESSION_PRECISION, Impression.Precision)
      .With(EventKey::AD_NETWORK_TYPE, Impression.NetworkType)
      .With(EventKey::COMPETITION_ID, _adCompetition ? _adCompetition->CompetitionId : "")
      .With(EventKey::IMPRESSION_REVENUE_COMPETITOR, loser ? loser->Impression.Revenue : 0.0)
      .With(EventKey::IMPRESSION_PRECISION_COMPETITOR, loser ? loser->Impression.Precision : "")
      .With(EventKey::AD_MEDIATOR_COMPETITOR, loser ? loser->Mediator : AdMediator::NONE)
      .With(EventKey::FLOOR_PRICE, float(_adCompetition ? _adCompetition->GetFloorPrice() : 0))
      .With(EventKey::NETWORK_PLACEMENT_ID, Impression.NetworkLineItemId)
      .With(EventKey::AD_NETWORK_EXTRAS, Engine::Json::Write(Engine::ValueMap{{"from_callback", source}}))
      .Send();
  return true;
}

bool ShowFunnel::SetIsRewarded(const std::optional<Reward>& reward) {
  if (_status < ShowStatus::REQUESTED) return false;
  if (!IsFinished()) _status = ShowStatus::REWARDED;
  PayloadOfAd(EventType::AD_REWARDED)
      .With(EventKey::CREATIVE_ID, Impression.CreativeId)
      .With(EventKey::REWARD_ITEM, reward ? reward->Currency : "")
      .With(EventKey::REWARD_QUANTITY, reward ? reward->Quantity : 0)
      .Send();
  return true;
}

bool ShowFunnel::Tapped() {
  if (_status < ShowStatus::REQUESTED) return false;
  PayloadOfAd(EventType::AD_CLICKED).Send();
  return true;
}

// ---- Its end

void ShowFunnel::End(ShowStatus outcome) {
  _status = outcome;
  EngineFacade::StopRoutine(_artificialDismissRoutine);
}

bool ShowFunnel::SetIsDismissed(AdDismissedReason reason) {
  if (!IsInShowingProcess()) return false;
  End(ShowStatus::DISMISSED);
  PayloadOfAd(EventType::AD_DISMISSED)
      .With(EventKey::CREATIVE_ID, Impression.CreativeId)
      .With(EventKey::REASON, Engine::EnumName(reason))
      .Send();
  return true;
}

bool ShowFunnel::SetIsFailed(AdFailureReason reason, const std::string& reasonDetail) {
  if (!IsInShowingProcess()) return false;
  End(ShowStatus::FAILED);
  Payload(EventType::AD_DISPLAY_FAILED)
      .With(EventKey::AD_MEDIATOR, Mediator)
      .With(EventKey::REASON, Engine::EnumName(reason))
      .With(EventKey::REASON_DETAIL, reasonDetail)
      .With(EventKey::FROM_REFRESH, FromRefresh)
      .With(EventKey::AD_UNIT_ID, AdUnitId)
      .With(EventKey::COMPETITION_ID, _adCompetition ? _adCompetition->CompetitionId : "")
      .Send();
  return true;
}

void ShowFunnel::StartDismissDelayedProcess(DismissCallback onDismissProcessTriggered) {
  EngineFacade::StopRoutine(_artificialDismissRoutine);
  _artificialDismissRoutine = EngineFacade::StartRoutine(DismissAfterDelay(std::move(onDismissProcessTriggered)));
}

Engine::Routine ShowFunnel::DismissAfterDelay(DismissCallback onDismissProcessTriggered) {
  const double delay = AdsInternalConfig::GetFullscreenAdArtificialDismissDelaySeconds(AdType, Mediator);
  const double interval = AdsInternalConfig::GetCheckFullscreenAdVisibleInNativeSeconds(AdType, Mediator);
  const double extra = AdsInternalConfig::GetFullscreenAdArtificialDismissExtraDelaySeconds(AdType, Mediator);
  if (delay < 0) co_return;
  co_await Engine::RealSeconds(delay);
  const auto& device = KestrixServiceFactory::GetService<PlatformHelper>();
  while (interval >= 0 && device.IsFullscreenAdVisible() && !IsFinished()) co_await Engine::RealSeconds(interval);
  co_await Engine::RealSeconds(extra);
  onDismissProcessTriggered(AdDismissedReason::ARTIFICIAL_DISMISS, std::string(FunnelId));
}

}  // namespace Kestrix::Ads
