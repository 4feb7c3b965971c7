#pragma once

#include <map>

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TClaimAdRewardsResponse;
struct TPlayerHasPendingAdsDeliveryResponse;
}  // namespace Client
class GIItemDropEntity;

// Claims the rewards for watched videos.
class AdvertisementServiceOnline : public IClientSubService {
 public:
  using Extras = std::map<std::string, std::string>;
  using Claimed = Engine::Callback<void(const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>&)>;
  using Done = Engine::Callback<void()>;
  using Drops = std::vector<std::shared_ptr<GIItemDropEntity>>;
  using Failed = Engine::Callback<void(const Drops& given)>;  // `given`: received although the response was lost

  using IClientSubService::IClientSubService;
  void Initialize() override { Status = EStatus::Ready; }

  // `claimed` is called before the inventory has the reward, so that a screen can count up from the old amount.
  void GetVideoReward(const Extras& extras, Claimed claimed, Failed failed);
  void GetPendingAdDeliveries(ResponseListener<Client::TPlayerHasPendingAdsDeliveryResponse> callback, Done failed);

 private:
  void Claim(const Extras& extras, const Claimed& claimed, FailureListener failed);
};

}  // namespace Quib
