// Rewards for watched videos.

#include "app/samples/server/Ads.h"

#include "app/samples/server/Inventory.h"
#include "app/samples/server/Stores.h"
#include "app/samples/server/Wheels.h"
#include "protocol/advertisements.h"
#include "protocol/recipe_requests.h"

namespace Quib::Samples {

using namespace Client;

static void TellPending(TPlayerHasPendingAdsDeliveryResponse& told, Visit& visit) {
  for (const auto& [placement, count] : visit.Player().Of<WatchedVideos>().ByPlacement) {
    if (count > 0) told.PlacementsWithPending[placement] = count;
  }
}
static const Answer _pending("/ads/playerHasPendingAdDelivery", &TellPending);

static void Claim(const TClaimAdRewardsRequest& asked, TClaimAdRewardsResponse& told, Visit& visit) {
  const auto parameter = [&](const char* name) {
    const auto found = asked.Parameters.find(name);
    return found == asked.Parameters.end() ? std::string() : found->second;
  };
  const std::string placement = parameter("placement");
  int32_t& watched = visit.Player().Of<WatchedVideos>().ByPlacement[placement];
  if (watched < 1) Visit::Refuse(TECustomErrorType::ERROR_ADS_NO_REWARD, placement);
  if (placement == "GACHA") {
    TOpenGachaRecipeRequest spin;
    spin.GachaId = parameter("gachaId");
    spin.RecipeId = parameter("recipeId");
    spin.ButtonId = int16_t(atoi(parameter("buttonId").c_str()));
    SpinForVideo(visit, spin, *told.GachaResponse);
  } else if (placement == "STOREOFFER") {
    SellForVideo(visit, parameter("storeOfferId"), *told.StoreOfferResponse);
  } else {
    Drop(visit, "gold", 25);
    TItemDrop& drop = told.ModifiedItems.emplace_back();
    drop.ItemId = "gold";
    drop.Amount = 25;
  }
  --watched;
}
static const Answer _claim("/ads/claimPlacement", &Claim);

}  // namespace Quib::Samples
