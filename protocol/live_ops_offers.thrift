// Live-ops events for sales and announcements: store offers, merchandising, banners, new gacha wheels. The fields
// shared by all events are explained in live_ops_events.thrift. What a player sees of an event, and when, depends on
// the player's TPlayerLiveOpsEvent for it.
namespace * quib.protocol.live_ops_offers

include "merchandising.thrift"

enum TERewardIconRule {
  SHOW_REWARDS = 0,
  SHOW_DESCRIPTION = 1,
}

// The presentation of a product during the event.
struct TStoreOfferProperties {
  1: optional i64 maxPurchases  // 0 or less: no limit
  2: optional string replacedElementTag  // the product that it replaces during the event
  3: optional string characterOnCard
  4: optional bool specialButton
  5: optional TERewardIconRule rewardIconRule
  6: optional bool specialAnimationOverride
}

struct TStoreOffersLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  // By product tag; the last one received is the main offer.
  5: optional map<string, TStoreOfferProperties> tagStoreOfferPropertiesMap (order = "received")
  6: optional i64 startDate
  7: optional i64 claimDate
  8: optional i64 endDate
  9: optional i64 duration
  10: optional i64 previewDelta
  11: optional bool allowedToHideTimer  // no countdown is shown, and the offers don't disappear at its end
  13: optional list<string> reverseLookupFor  // items that can be found in this offer
}

struct TListStoreOffersLiveOpsEventResponse {
  1: optional list<TStoreOffersLiveOpsEvent> storeOffersLiveOpsEventList
}

struct TMerchandisingLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 duration
  9: optional i64 previewDelta
}

struct TListMerchandisingLiveOpsEventResponse {
  1: optional list<TMerchandisingLiveOpsEvent> merchandisingLiveOpsEventList
}

// A banner of the home screen.
struct TCarouselBannerLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 duration
  9: optional i64 previewDelta
  10: optional string background  // id of an asset
  11: optional string titleLocKey
  12: optional string descriptionLocKey
  13: optional string deepLink  // empty: a tap does nothing
}

struct TListCarouselBannerLiveOpsEventResponse {
  1: optional list<TCarouselBannerLiveOpsEvent> carouselBannerLiveOpsEventList
}

struct TNewWheelsLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 duration
  9: optional list<string> newWheelsTags
  10: optional i64 previewDelta
  11: optional map<string, string> localizationKeysMap
}

struct TListNewWheelsLiveOpsEventResponse {
  1: optional list<TNewWheelsLiveOpsEvent> newWheelsLiveOpsEventList
}
