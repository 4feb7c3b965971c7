// Arena tournaments as they are configured: entry, limits, scoring and rewards.
// Dates and durations are milliseconds.
namespace * quib.protocol.arena_config

include "arena_scoring.thrift"
include "assets.thrift"
include "character_restrictions.thrift"
include "crates.thrift"
include "live_ops_events.thrift"
include "merchandising.thrift"
include "zaph_stages.thrift"

struct TArenaTournamentMilestone {
  1: optional string identifier
  2: optional i32 score  // reached from this score on
  3: optional string rewardHashIdentifier
  4: optional map<string, string> localizationKeyMap  // by role: "TITLE"
  5: optional string milestoneBanner  // address of an image; empty: none
}

// The reward for one final rank (arena) or a range of ranks (alliance war). Rank 1 is the best.
struct TRankedReward {
  1: optional i32 rank
  2: optional string rewardHashIdentifier
  4: optional map<string, string> localizationKeyMap
  5: optional i32 minRank
  6: optional i32 maxRank  // inclusive
}

struct TSubscriptionCost {
  1: optional string itemId
  2: optional i32 quantity
}

// Enough unlocked characters must match each rule.
struct TCharacterSubscriptionRequirement {
  1: optional list<character_restrictions.TCharacterRestrictionRule> restrictionRules
  2: optional string localizationKey
  3: optional i32 minQuantity  // characters in total
}

struct TItemSubscriptionRequirement {
  1: optional string itemId
  2: optional i32 minQuantity
  3: optional string localizationKey  // {0} is the quantity
}

struct TPlayerLevelSubscriptionRequirement {
  1: optional i32 minLevel
  2: optional string localizationKey  // {0} is the level
}

// Each field that is set is a separate requirement.
struct TSubscriptionRequirement {
  1: optional TCharacterSubscriptionRequirement characterSubscriptionRequirement
  2: optional TItemSubscriptionRequirement itemSubscriptionRequirement
  3: optional TPlayerLevelSubscriptionRequirement playerLevelSubscriptionRequirement
}

struct TArenaTournamentLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority  // lower first
  4: optional live_ops_events.TELiveOpsEventState state
  5: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")  // by kind of element
  // By role: "TITLE", "SHORT_DESCRIPTION", "ARENA_TOP_DESCRIPTION", "ARENA_BOTTOM_DESCRIPTION".
  6: optional map<string, string> localizationKeyMap
  7: optional map<assets.TEAssetType, string> assetMap
  8: optional i64 startDate
  9: optional i64 claimDate
  10: optional i64 endDate
  11: optional i64 previewDelta
  12: optional i64 duration
  // Keys are tiers, from 1. When the free entries are used up, the client offers the first tier that the player can
  // pay.
  13: optional map<i32, TSubscriptionCost> subscriptionCost (order = "received")
  14: optional i32 freeSubscriptions
  // If absent, everyone may take part. Send at least an empty list: the client then requires 8 characters, since
  // defenders can't attack.
  15: optional list<TSubscriptionRequirement> subscriptionRequirements
  16: optional list<zaph_stages.TRecommendedCharacter> recommendedCharacters
  17: optional i32 poolSize  // number of players, including the player
  18: optional i64 participationDuration  // duration of a pool's battles
  19: optional i32 allowedBattles  // against each other player of the pool
  20: optional list<arena_scoring.TScoringRule> scoringRules
  21: optional list<TArenaTournamentMilestone> milestones
  22: optional list<TRankedReward> rewards  // used if there are no rewards by league
  23: optional crates.TTotem totem
  24: optional string scoreIcon  // address of an image; empty: none
  25: optional bool isSpecial
  26: optional string regionId
  27: optional string topBackgroundColor
  28: optional string centerBackgroundColor
  29: optional string bottomBackgroundColor
  30: optional i64 displayTimer  // time limit of one battle
  31: optional crates.TBrawlCharacterRestrictions attackersRestrictions
  32: optional crates.TBrawlCharacterRestrictions defendersRestrictions
  33: optional i64 claimRewardsTimeout  // follows a pool's battles
  34: optional bool exhaustAttackers  // a character attacks once in a pool
  35: optional map<string, list<TRankedReward>> rewardsByLeague  // by league id
  36: optional bool rewardMasks  // true: ranks also change the number of masks, if there are rewards by league
}
