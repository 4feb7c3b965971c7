// The player's character promotions and the offers of the rotating promotion store.
// A characterId is the character's item id in the catalogue.
namespace * quib.protocol.promotions

include "player_characters.thrift"
include "promotion_config.thrift"

// A promotion as an item of the catalogue.
struct TCharacterPromotion {
  1: optional string id
  2: optional string name
  3: optional string characterId
  4: optional string reverseLookupFallback
}

struct TPlayerCharacterPromotions {
  1: optional map<string, i32> ownedCharacterPromotions  // character id → promotion level
}

struct TPlayerPromotionStoreOffer {
  1: optional string characterId
  2: optional i32 promotionLevel
  3: optional i32 numberOfPurchases  // in this period
}

struct TGetPlayerPromotionStoreResponse {
  1: optional i64 nextStoreResetAt  // server time in milliseconds; 0: the offers don't change
  2: optional list<TPlayerPromotionStoreOffer> offers
  3: optional i64 refreshesInPeriod  // paid for so far
}

struct TListPromotionConfigsResponse {
  1: optional list<TCharacterPromotion> characterPromotions
  2: optional promotion_config.TCharacterPromotionConfig characterPromotionConfig
  3: optional promotion_config.TPromotionStoreConfig promotionStoreConfig
}

struct TActivatePromotionRequest {
  1: optional string characterId
}

struct TActivatePromotionResponse {
  1: optional player_characters.TPlayerCharacter updatedCharacter
}

struct TPurchaseCharacterPromotionRequest {
  1: optional string characterId  // identifies the offer, since there is one per character
}
