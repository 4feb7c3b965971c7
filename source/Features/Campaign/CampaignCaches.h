#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"

// What the catalogue's campaigns bring along beside their models.
namespace Quib {

namespace Client {
struct TOfferCardsCampaign;
struct TRefreshScalingCostConfig;
}  // namespace Client

// The store offers that are shown with a campaign and its acts, by their events' ids, the first one first.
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

// The price of playing a stage anew, more for each time.
class RefreshScalingCostConfigData : public Engine::Object {
 public:
  // The gems for that refresh, counted from 1. One without a price costs what the first one does; after the
  // last one, what that does. None: no such curve.
  std::optional<int32_t> GetCostForRefreshesCount(const std::string& curveId, int32_t refreshesCount) const;
  void CacheResponse(const std::vector<Client::TRefreshScalingCostConfig>& curves);  // none: those that there are stay

 private:
  std::map<std::string, std::map<int32_t, int32_t>> _curves;
};

}  // namespace Quib
