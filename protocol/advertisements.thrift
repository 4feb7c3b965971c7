// Rewarded videos: claiming earned rewards, and rewards that can still be claimed. A placement is "TOTEM", "STORE",
// "STOREOFFER" or "GACHA".
namespace * quib.protocol.advertisements

include "conversion_purchases.thrift"
include "item_drops.thrift"
include "recipe_responses.thrift"

struct TClaimAdRewardsRequest {
  // Always "placement". For a store offer also "storeOfferId" and "multiplier", for a gacha "gachaId", "buttonId" and
  // "recipeId".
  1: optional map<string, string> parameters
}

// Each placement has its own field.
struct TClaimAdRewardsResponse {
  1: optional list<item_drops.TItemDrop> modifiedItems  // for the placement "TOTEM"
  2: optional conversion_purchases.TPurchaseConversionProductResponse storeOfferResponse
  3: optional recipe_responses.TOpenMultiGachaRecipeResponse gachaResponse
}

struct TPlayerHasPendingAdsDeliveryResponse {
  // Placement → rewards that can be claimed without another video. Those of "TOTEM" are sent by mail instead.
  1: optional map<string, i32> placementsWithPending
}

struct TAdsCallbackCheatRequest {
  1: optional string adType
  2: optional i32 amountCurrency
  3: optional string currencyId
  4: optional string placement
}
