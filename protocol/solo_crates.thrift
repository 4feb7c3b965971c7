// A series of crates that a single player opens tier by tier with stars won in battles.
namespace * quib.protocol.solo_crates

include "assets.thrift"
include "item_drops.thrift"

struct TSoloCrateTier {
  1: optional string identifier
  2: optional i32 priority  // lower first
  3: optional i32 requiredStars
  4: optional string rewardReference
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional string title
  7: optional string description
  8: optional string hashReference  // its rewards
}

struct TPlayerSoloCrateStatus {
  1: optional i64 nextReset  // server time in milliseconds
  2: optional i32 startingLevel
  3: optional i32 currentStars
  4: optional list<string> claimedTiers
}

struct TGetSoloCrateStatusResponse {
  1: optional list<TSoloCrateTier> availableTiers
  2: optional TPlayerSoloCrateStatus playerSoloCrateStatus
}

struct TClaimSoloCrateTierRequest {
  1: optional string tierId
}

struct TClaimSoloCrateTierResponse {
  1: optional list<item_drops.TItemDrop> droppedItems
}
