#include "source/Features/Ads/AdvertisementServiceOnline.h"

#include "framework/Frames/EventProxy.h"
#include "protocol/advertisements.h"
#include "protocol/endpoints/economy.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"
#include "source/Game/Inventory/LostResponses.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

static const ClientServices::Entry<AdvertisementServiceOnline> _entry(31);

// If the response to the first claim is lost, the server may have granted the reward and refuses the second claim.
void AdvertisementServiceOnline::GetVideoReward(const Extras& extras, Claimed claimed, Failed failed) {
  const auto claimAgain = [this, extras, claimed, failed = std::move(failed)](const Client::ErrorResponse& first) {
    const auto reportFailure = [failed,
                                given = The<LostResponses>()->GainsSince(first)](const Client::ErrorResponse& second) {
      failed(given.empty() ? The<LostResponses>()->GainsSince(second) : given);
    };
    Morvent::EventProxy::InvokeLater(Engine::Seconds(1), Engine::Bind(this, [this, extras, claimed, reportFailure] {
                                       Claim(extras, claimed, reportFailure);
                                     }));
  };
  Claim(extras, claimed, Engine::Bind(this, claimAgain));
}

void AdvertisementServiceOnline::Claim(const Extras& extras, const Claimed& claimed, FailureListener failed) {
  Client::TClaimAdRewardsRequest request;
  request.Parameters = extras;
  const auto handleReply = [this,
                            claimed](const Client::TypedParsedServiceResponse<Client::TClaimAdRewardsResponse>& reply) {
    Engine::FrameClock::Guard("The reward of a video could not be shown", [&] { claimed(reply); });
    _parent.PassOnChanges(reply);
  };
  Call<Client::ClaimAdRewardsPlacement>(request,
                                        {.ShouldApplyChanges = false, .AfterLostResponse = CallRules::ReloadThenFail},
                                        handleReply, std::move(failed));
}

void AdvertisementServiceOnline::GetPendingAdDeliveries(
    ResponseListener<Client::TPlayerHasPendingAdsDeliveryResponse> callback, Done failed) {
  Call<Client::HasPendingAdDelivery>({}, std::move(callback), std::move(failed));
}

}  // namespace Quib
