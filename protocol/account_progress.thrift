// Titles, the account's experience and progression, the rules of name changes, and a player's alliance as others see
// it.
namespace * quib.protocol.account_progress

include "assets.thrift"
include "item_references.thrift"

// A title that a player can show beside the name.
struct TGameTitle {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  7: optional i32 priority
}

struct TListGameTitleResponse {
  1: optional list<TGameTitle> gameTitleList
}

// The catalogue item that represents account experience.
struct TAccountExperience {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  7: optional i32 quantityCap
  8: optional bool hideAmount
}

struct TListAccountExperienceResponse {
  1: optional list<TAccountExperience> accountExperienceList
}

// Which curves an account grows by; each reference is a level curve's id.
struct TAccountProgression {
  1: optional string id
  2: optional string name
  3: optional string rewardedLevelCurveReference  // experience per player level
  4: optional string actionPointsCurveReference
  5: optional string battleEnergyCurveReference
  6: optional string campaignEnergyCurveReference  // refers to a curve with a value for each player level
  11: optional string rewardedLevelCurveHash
}

struct TListAccountProgressionResponse {
  1: optional list<TAccountProgression> accountProgressionList
}

struct TGameNameConfig {
  1: optional string id
  2: optional string name
  // The price of the next name change, by the number of changes in this period. The last price applies wherever one is
  // missing, so a free change needs a price of 0.
  3: optional item_references.TQuantifiedGameItemReferenceCurve scalingPrice
  4: optional i32 allowedNameChanges  // per period
  5: optional i64 counterResetPeriod  // milliseconds; 0: the count never resets
}

struct TPlayerProfileAlliance {
  1: optional string id
  2: optional string name
  3: optional bool leader
  4: optional string palette  // colours of the flag, an asset
  5: optional string source  // picture of the flag, an asset
  6: optional i32 role  // 0 leader, 1 officer, 2 member, 3 requester, 4 co-leader
}
