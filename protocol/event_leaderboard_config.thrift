// The configuration of event leaderboards, and their current runs. Ranks begin at 1, dates are in milliseconds, colours
// are HTML colours.
namespace * quib.protocol.event_leaderboard_config

include "event_leaderboards.thrift"
include "leagues.thrift"
include "merchandising.thrift"
include "odds_disclosure.thrift"
include "rewards.thrift"

struct TInfoLeaderboardRewardsRange {
  1: optional i32 initialBound
  2: optional i32 finalBound
  3: optional odds_disclosure.TRewardInfo rewards
  4: optional string hashReference
}

// Consecutive ranks of a league, both bounds included.
struct TTier {
  1: optional string tierLocalizedTitle  // {0} is the tier's number
  2: optional i32 tierPriority  // the tier's number, 1 for the top
  3: optional i32 lowerBound
  4: optional i32 upperBound
  5: optional list<leagues.TLeaderboardRewardsRange> rewardInfoMap  // ranks of the league, not of the tier
  6: optional string backgroundColor
  7: optional list<TInfoLeaderboardRewardsRange> infoButtonRewardMap
}

struct TLeague {
  1: optional map<string, string> localizationKeyMap  // by role: "TITLE"
  2: optional i32 size
  3: optional list<TTier> tiers  // from the top
  4: optional string assetObject  // id of the asset with the league's colours
  5: optional string ribbonColor
}

struct TMilestone {
  1: optional i32 milestoneScore
  2: optional rewards.TReward milestoneReward  // sent by mail, without a call to claim it
  3: optional map<string, string> localizationKeyMap  // by role: "TITLE"
  4: optional string rewardBanner  // address of an image; empty: none
  5: optional odds_disclosure.TRewardInfo infoButtonReward
}

// A milestone of an alliance war, counted in coins.
struct TAllianceWarsMilestone {
  1: optional i32 milestoneScore
  2: optional string milestoneReward  // hash of the reward
  3: optional map<string, string> localizationKeyMap  // by role: "TITLE"
  4: optional string rewardBanner  // address of an image; empty: none
}

// An entry in the list that explains how points are earned.
struct TScoreLocalization {
  1: optional string localizationKey
  2: optional string scoreText  // also a localization key
}

// Shared by all runs of an event. After a change, clients use the new configuration only for runs that they don't know
// yet.
struct TLeaderboardEventConfig {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional list<TLeague> leagues  // the first is the default
  5: optional list<TMilestone> milestones  // in ascending order of the score
  6: optional string scoreIcon  // address of an image
  7: optional bool allianceBased
  8: optional map<string, i32> rewardScoreMap  // reward id to the points that it also grants
  9: optional map<string, string> localizationKeyMap  // by role: "TITLE", "DESCRIPTION", "SHORT_DESCRIPTION"
  10: optional list<TScoreLocalization> scoringRulesLocalization
  11: optional i32 viewSize  // maximum number of competitors per request
  12: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")  // by kind of element
  13: optional string topBackgroundColor
  14: optional string centerBackgroundColor
  15: optional string bottomBackgroundColor
}

// One run of an event, with the player's state.
struct TLeaderboardEventInfo {
  1: optional string instanceId
  2: optional string eventId
  3: optional i32 priority  // lower first
  4: optional i64 startDate  // if it changes, the run starts again with the points sent here
  5: optional i64 claimDate  // end of the playing time; a run without this date is over
  6: optional i64 endDate
  7: optional bool claimed
  8: optional bool allianceBased  // alliances compete
  // The player or the player's alliance.
  9: optional event_leaderboards.TLeaderboardEventCompetitorInformation competitorInformation
  10: optional i64 eventClaimedEndTimestamp  // a claimed run remains in the list until then
  11: optional string relatedZaphAllianceEventId  // empty: an independent event
}

struct TGetLeaderboardsRequest {
  1: optional bool retrieveConfigs
}

struct TGetLeaderboardsResponse {
  1: optional list<TLeaderboardEventInfo> leaderboardEvents  // a run missing in this list no longer exists
  2: optional list<TLeaderboardEventConfig> leaderboardEventConfigs  // absent if not requested
}

struct TGetLeaderboardsConfigRequest {
  1: optional list<string> leaderboardEventIds
}

struct TGetLeaderboardsConfigResponse {
  1: optional list<TLeaderboardEventConfig> leaderboardEventConfigs
}
