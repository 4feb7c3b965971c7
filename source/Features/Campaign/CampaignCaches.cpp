#include "source/Features/Campaign/CampaignCaches.h"

#include "protocol/campaign_lists.h"
#include "protocol/game_models.h"
#include "source/Game/Catalogue/ModelList.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

template <class Response>
static void Cache(const Response& response, const std::vector<TCampaignV2>& campaigns) {
  auto cards = The<CampaignStoreCardsData>();
  for (const TCampaignV2& campaign : campaigns) cards->Forget(campaign.Id);
  cards->CacheOfferCards(response.OfferCardsCampaignList);
  The<RefreshScalingCostConfigData>()->CacheResponse(response.RefreshScalingCostConfigList);
}
static const ModelList::Reader _campaigns(+[](const TListCampaignModelsResponse& response) {
  Cache(response, response.CampaignV2List);
});
static const ModelList::Reader _fixedCampaigns(+[](const TListFixedCampaignModelsResponse& response) {
  Cache(response, response.ListCampaignsResponse->CampaignV2List);
});

// ---- Offers

static CampaignStoreCardsData::Offers InOrder(const TOfferCardsByPriority& cards) {
  CampaignStoreCardsData::Offers offers;
  for (const auto& [priority, offer] : cards.OfferCardsByPriority) offers.push_back(offer);
  return offers;
}

void CampaignStoreCardsData::CacheOfferCards(const std::vector<TOfferCardsCampaign>& cards) {
  for (const TOfferCardsCampaign& campaign : cards) {
    CampaignStoreEvent& events = _campaigns[campaign.CampaignId];
    events.StoreEvents = InOrder(*campaign.CampaignOfferCards);
    events.ActStoreEvents.clear();
    for (const auto& [act, offers] : campaign.ActsOfferCards) events.ActStoreEvents[act] = InOrder(offers);
  }
}

static const CampaignStoreCardsData::Offers _none;

const CampaignStoreCardsData::Offers& CampaignStoreCardsData::GetStoreOffersForCampaign(
    const std::string& campaignId) const {
  const auto campaign = _campaigns.find(campaignId);
  return campaign == _campaigns.end() ? _none : campaign->second.StoreEvents;
}

const CampaignStoreCardsData::Offers& CampaignStoreCardsData::GetStoreOffersForAct(const std::string& campaignId,
                                                                                   const std::string& actId) const {
  const auto campaign = _campaigns.find(campaignId);
  if (campaign == _campaigns.end()) return _none;
  const auto act = campaign->second.ActStoreEvents.find(actId);
  return act == campaign->second.ActStoreEvents.end() ? _none : act->second;
}

// ---- Refreshes

void RefreshScalingCostConfigData::CacheResponse(const std::vector<TRefreshScalingCostConfig>& curves) {
  if (curves.empty()) return;
  _curves.clear();
  for (const TRefreshScalingCostConfig& curve : curves) {
    _curves[curve.Id] = {curve.ScalingCost.begin(), curve.ScalingCost.end()};
  }
}

std::optional<int32_t> RefreshScalingCostConfigData::GetCostForRefreshesCount(const std::string& curveId,
                                                                              int32_t refreshesCount) const {
  const auto curve = _curves.find(curveId);
  if (curve == _curves.end() || curve->second.empty()) return std::nullopt;
  const auto cost = curve->second.find(refreshesCount);
  if (cost != curve->second.end()) return cost->second;
  const auto& [highestCount, highestCost] = *curve->second.rbegin();
  return refreshesCount > highestCount ? highestCost : curve->second.begin()->second;
}

}  // namespace Quib
