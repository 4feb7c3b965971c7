/*
 * Holds the two loads that compete to be shown and reports the outcome as one analytics event. The
 * load funnels are public and must be set before SetCompetitionFinished, which reads ids, prices
 * and revenues from them. That call also stores the winner, and until then Loser returns null.
 */
#include "sdk/ads/events/AdCompetition.h"

#include "engine/files/Crypto.h"
#include "sdk/ads/bidding/RtbManager.h"
#include "sdk/ads/funnels/LoadFunnel.h"

namespace Kestrix::Ads {

AdCompetition::AdCompetition(AdType adType, std::string adUnitId)
    : CompetitionId(Engine::Uuid()), _adType(adType), _adUnitId(std::move(adUnitId)), _startTime(Engine::Time::Utc()) {}

// ---- The winner

bool AdCompetition::HasWon(const std::shared_ptr<const LoadFunnel>& funnel) const {
  // Without the check for NONE, a funnel that has no mediator would count as the winner before the
  // competition is finished.
  return funnel && _winner != AdMediator::NONE && funnel->Mediator == _winner;
}
std::shared_ptr<const LoadFunnel> AdCompetition::Loser() const {
  // This can be null despite a winner, if the other side had no finished load.
  if (HasWon(LoadFunnelMax)) return LoadFunnelNimbus;
  return HasWon(LoadFunnelNimbus) ? LoadFunnelMax : nullptr;
}
double AdCompetition::GetFloorPrice() const { return LoadFunnelNimbus ? LoadFunnelNimbus->FloorPrice.value_or(0) : 0; }

// ---- The event

static std::string IdOf(const std::shared_ptr<const LoadFunnel>& funnel) { return funnel ? funnel->FunnelId : ""; }
static ImpressionData AdOf(const std::shared_ptr<const LoadFunnel>& funnel) {
  return funnel ? funnel->Impression : ImpressionData();
}

void AdCompetition::SetCompetitionFinished(AdMediator winner, RtbEngineStatus engineStatus) {
  _winner = winner;
  const ImpressionData main = AdOf(LoadFunnelMax);
  // A missing funnel gives an empty id and default impression values, so the event is sent anyway.
  // The network fields describe the MAX load whoever wins. The duration is in milliseconds: 2.5
  // seconds are 25,000,000 ticks, which gives 2500.
  EventPayload(EventType::AD_COMPETITION, _adType)
      .With(EventKey::COMPETITION_ID, CompetitionId)
      .With(EventKey::DURATION, (Engine::Time::Utc() - _startTime).Ticks / 10'000)
      .With(EventKey::AD_UNIT_ID, _adUnitId)
      .With(EventKey::ENGINE_VERSION, RtbManager::EngineVersion)
      .With(EventKey::ENGINE_STATUS, engineStatus)
      .With(EventKey::MEDIATOR_WON, winner)
      .With(EventKey::LOAD_FUNNEL_ID_MAX, IdOf(LoadFunnelMax))
      .With(EventKey::LOAD_FUNNEL_ID_NIMBUS, IdOf(LoadFunnelNimbus))
      .With(EventKey::AD_NETWORK_TYPE, main.NetworkType)
      .With(EventKey::FLOOR_PRICE, float(GetFloorPrice()))
      .With(EventKey::IMPRESSION_REVENUE_MAX, main.Revenue)
      .With(EventKey::IMPRESSION_REVENUE_NIMBUS, AdOf(LoadFunnelNimbus).Revenue)
      .WithNetwork(main.Network)
      .With(EventKey::NETWORK_PLACEMENT_ID, main.NetworkLineItemId)
      .Send();
}

}  // namespace Kestrix::Ads
