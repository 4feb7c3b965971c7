// The possible contents of a reward and their probabilities, requested by reward, by store product, or by the hash in
// catalogue records.
namespace * quib.protocol.odds_disclosure

// For a character promotion, "min" is the promotion level.
struct TDiscloseOdds {
  1: optional i32 min
  2: optional i32 max
  3: optional double chance  // percent
}

struct TRewardItem {
  1: optional string icon
  2: optional string descriptionKey
  3: optional i32 min
  4: optional i32 max
  5: optional bool special
  6: optional string gameItemId  // absent: a group of items, described only by icon and description
  7: optional i32 weight  // lower first
  8: optional list<TDiscloseOdds> odds
  9: optional bool ignoreQuantityCap  // may exceed the maximum that a player can own
}

struct TRewardInfo {
  1: optional list<TRewardItem> guaranteedItems
  2: optional list<list<TRewardItem>> guaranteedOneOfTheseItems  // exactly one of each inner list
  3: optional list<TRewardItem> possibleItems
  4: optional list<TRewardItem> jackpotItems
  5: optional string rewardId
}

struct TGetRewardInfoRequest {
  1: optional string rewardIdentifier
}

struct TListRewardInfoRequest {
  1: optional set<string> rewardIdentifiers
}

struct TGetProductRewardInfoRequest {
  1: optional string productIdentifier
}

struct TListProductRewardInfoRequest {
  1: optional set<string> productIdentifiers
}

struct TGetHashInfoRequest {
  1: optional string hashIdentifier
}

struct TListHashInfoRequest {
  1: optional set<string> hashIdentifiers
}

// Also the response to a request by hash.
struct TGetRewardInfoResponse {
  1: optional TRewardInfo info
}

struct TGetProductRewardInfoResponse {
  1: optional TRewardInfo info
}

struct TListRewardInfoResponse {
  1: optional list<TRewardInfo> infoList
  2: optional map<string, TRewardInfo> productRewardInfos  // by store product
}

struct TListHashInfoResponse {
  1: optional map<string, TRewardInfo> hashInfoMap
}
