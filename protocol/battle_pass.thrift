// The battle pass: the presentation of a season, its two premium offers, and the player's progress. An eventId is the
// id of the season's TQuestLiveOpsEvent.
namespace * quib.protocol.battle_pass

include "assets.thrift"
include "item_drops.thrift"

struct TBattlePassOffer {
  1: optional string titleLocalizationKey
  2: optional string descriptionLocalizationKey
  3: optional string imageUrl
  5: optional string storeOffersLiveOpsEventId  // the offer that sells it, as in TStoreProductInfo; empty: not for sale
}

struct TBattlePassInfo {
  1: optional string seasonTitleLocalizationKey
  2: optional string seasonDescriptionLocalizationKey
  3: optional map<assets.TEAssetType, string> banner
  5: optional TBattlePassOffer firstOffer
  6: optional TBattlePassOffer secondOffer
  7: optional map<assets.TEAssetType, string> premiumIcon
  8: optional string ribbonColor  // "#" and hexadecimal digits
}

struct TBattlePassGetPlayerStatusRequest {
  1: optional string eventId
}

struct TBattlePassGetPlayerStatusResponse {
  1: optional bool premium = false
}

struct TBattlePassClaimAllQuestsRequest {
  1: optional string eventId
}

struct TBattlePassClaimAllQuestsResponse {
  2: optional list<item_drops.TItemDrop> itemDrops
}
