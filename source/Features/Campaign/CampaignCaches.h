#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"

// Data that the catalogue sends with its campaigns, besides their models.
namespace Quib {

namespace Client {
struct TOfferCardsCampaign;
struct TRefreshScalingCostConfig;
}  // namespace Client

// The store offers shown with a campaign and its acts, as ids of their events, the most important first.
class CampaignStoreCardsData : public Engine::Object {
 public:
  using Offers = std::vector<std::string>;
  const Offers& GetStoreOffersForCampaign(const std::string& campaignId) const;
  const Offers& GetStoreOffersForAct(const std::string& campaignId, const std::string& actId) const;

  void Forget(const std::string& campaignId) { _campaigns.erase(campaignId); }
  void CacheOfferCards(const std::vector<Client::TOfferCardsCampaign>& cards);

 private:
  struct CampaignStoreEvent {
    Offers StoreEvents;
    std::map<std::string, Offers> ActStoreEvents;
  };
  std::map<std::string, CampaignStoreEvent> _campaigns;
};

// The price for playing a stage again in the same period. It rises with each refresh.
class RefreshScalingCostConfigData : public Engine::Object {
 public:
  // The price in gems of the refresh with that number, counted from 1. A number without a price costs as much as the
  // first refresh, or past the end as much as the last. No value: there is no such curve.
  std::optional<int32_t> GetCostForRefreshesCount(const std::string& curveId, int32_t refreshesCount) const;
  void CacheResponse(const std::vector<Client::TRefreshScalingCostConfig>& curves);  // an empty list changes nothing

 private:
  std::map<std::string, std::map<int32_t, int32_t>> _curves;
};

}  // namespace Quib
