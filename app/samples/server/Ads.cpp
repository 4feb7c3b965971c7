// Rewards for watched videos.

#include "app/samples/server/Ads.h"

#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "app/samples/server/Wheels.h"
#include "protocol/advertisements.h"
#include "protocol/recipe_requests.h"

namespace Quib::Samples {

using namespace Client;

static void GetPending(TPlayerHasPendingAdsDeliveryResponse& response, ServerCall& call) {
  for (const auto& [placement, count] : call.Player().Of<WatchedVideos>().ByPlacement) {
    if (count > 0) response.PlacementsWithPending[placement] = count;
  }
}
static const Endpoint _pending("/ads/playerHasPendingAdDelivery", &GetPending);

static void Claim(const TClaimAdRewardsRequest& request, TClaimAdRewardsResponse& response, ServerCall& call) {
  const auto parameter = [&](const char* name) {
    const auto found = request.Parameters.find(name);
    return found == request.Parameters.end() ? std::string() : found->second;
  };
  const std::string placement = parameter("placement");
  int32_t& watched = call.Player().Of<WatchedVideos>().ByPlacement[placement];
  if (watched < 1) ServerCall::Refuse(TECustomErrorType::ERROR_ADS_NO_REWARD, placement);
  if (placement == "GACHA") {
    TOpenGachaRecipeRequest spin;
    spin.GachaId = parameter("gachaId");
    spin.RecipeId = parameter("recipeId");
    spin.ButtonId = int16_t(atoi(parameter("buttonId").c_str()));
    SpinForVideo(call, spin, *response.GachaResponse);
  } else if (placement == "STOREOFFER") {
    SellForVideo(call, parameter("storeOfferId"), *response.StoreOfferResponse);
  } else {
    Drop(call, "gold", 25);
    TItemDrop& drop = response.ModifiedItems.emplace_back();
    drop.ItemId = "gold";
    drop.Amount = 25;
  }
  --watched;
}
static const Endpoint _claim("/ads/claimPlacement", &Claim);

}  // namespace Quib::Samples
