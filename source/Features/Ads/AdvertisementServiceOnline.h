#pragma once

#include <map>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TClaimAdRewardsResponse;
struct TPlayerHasPendingAdsDeliveryResponse;
}  // namespace Client
class InventoryService;

// Claims what a watched video brings.
class AdvertisementServiceOnline : public IClientSubService {
 public:
  using Extras = std::map<std::string, std::string>;
  using Claimed = Engine::Callback<void(const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>&)>;
  using Done = Engine::Callback<void()>;

  AdvertisementServiceOnline(ClientServices& parent, Engine::Ref<InventoryService> inventoryService);
  void Initialize() override { Status = EStatus::Ready; }

  // `claimed` comes before the player has it, so that a screen can count up from what he had.
  void GetVideoReward(const Extras& extras, Claimed claimed, Done failed);
  void GetPendingAdDeliveries(AnswerListener<Client::TPlayerHasPendingAdsDeliveryResponse> known, Done failed);

 private:
  void RetrieveVideoReward(const Extras& extras, Claimed claimed, Done failed, int32_t retry);

  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
