#include "source/Features/Ads/AdvertisementServiceOnline.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/advertisements.h"
#include "protocol/endpoints/economy.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

static const ClientServices::Entry<AdvertisementServiceOnline> _entry(31);

AdvertisementServiceOnline::AdvertisementServiceOnline(ClientServices& parent,
                                                       Engine::Ref<InventoryService> inventoryService)
    : IClientSubService(parent), _inventoryService(std::move(inventoryService)) {}

void AdvertisementServiceOnline::GetVideoReward(const Extras& extras, Claimed claimed, Done failed) {
  RetrieveVideoReward(extras, std::move(claimed), std::move(failed), 0);
}

// The server may have given the reward although its answer was lost. Then it refuses the second claim, and the
// inventory is read anew.
void AdvertisementServiceOnline::RetrieveVideoReward(const Extras& extras, Claimed claimed, Done failed,
                                                     int32_t retry) {
  static constexpr int32_t maxRetries = 1;
  Client::TClaimAdRewardsRequest request;
  request.Parameters = extras;
  const auto take = [this, claimed](const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>& reply) {
    Engine::FrameClock::Guard("The reward of a video could not be shown", [&] { claimed(reply); });
    _parent.PassOnChanges(reply);
  };
  const Done claimAgain = Engine::Bind(
      this, [this, extras, claimed, failed, retry] { RetrieveVideoReward(extras, claimed, failed, retry + 1); });
  const Done fail = retry < maxRetries
                        ? Done([claimAgain] { Morvent::EventProxy::InvokeLater(Engine::Seconds(1), claimAgain); })
                        : failed;
  Call<Client::ClaimAdRewardsPlacement>(request, {.TakesChanges = false, .SendsOnce = true}, take,
                                        _inventoryService->AfterReadingAnew(fail));
}

void AdvertisementServiceOnline::GetPendingAdDeliveries(
    AnswerListener<Client::TPlayerHasPendingAdsDeliveryResponse> known, Done failed) {
  Call<Client::HasPendingAdDelivery>({}, std::move(known), std::move(failed));
}

}  // namespace Quib
