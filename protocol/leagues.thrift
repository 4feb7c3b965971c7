// League leaderboards: players are rated by trophies and move up and down between leagues. Leagues are listed and
// indexed from the lowest, positions begin at 1, times are in milliseconds.
namespace * quib.protocol.leagues

include "account_progress.thrift"
include "assets.thrift"
include "item_drops.thrift"
include "rewards.thrift"

struct TLeaderboardLeagueInfo {
  1: optional string leagueIdentifier
  2: optional i32 minTrophyThreshold
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional string leagueLocKey
}

struct TLeaderboardConfig {
  1: optional string leaderboardId
  2: optional i32 playerInterval
  3: optional i32 topPlayers
  4: optional i64 payoutSchedule  // time of one payout; the others follow or precede it at full intervals
  5: optional i64 payoutFrequency  // interval between payouts
  6: optional i64 prizesExpirationTime
  7: optional string leaderboardShardId
  8: optional string leaderboardLeaguesId
  9: optional string currencyId  // the currency for the player's trophies
  10: optional string relatedFeatureId  // the feature that opens it: its id in "/feature/list"
  11: optional list<TLeaderboardLeagueInfo> leaderboardLeagues  // if missing, reaching a league may not be rewarded
  13: optional map<string, string> locKeyMap  // by role: "TITLE", "DESCRIPTION"
}

struct TGetLeaderboardConfigsResponse {
  1: optional list<TLeaderboardConfig> leaderboardConfigs
}

struct TGetLeaguesInformationRequest {
  1: optional string leaderboardIdentifier
}

struct TGetLeaguesInformationResponse {
  1: optional i64 lastLeaguesUpdate
  2: optional list<TLeaderboardLeagueInfo> leaderboardLeagueInfo
}

struct TLeaderboardEntryInfo {
  1: optional string name
  2: optional i32 trophyCount
  3: optional i32 rankingPosition
  4: optional i32 level
  5: optional string id
  6: optional string activeTitle  // id; empty: none
  7: optional account_progress.TPlayerProfileAlliance playerAlliance
}

struct TLeaderboardRankingInfo {
  1: optional i32 currentPlayerIndex  // in the list below, from 0; negative: the player is not in it
  2: optional list<TLeaderboardEntryInfo> playersRanking
}

struct TGetTopPlayersRequest {
  1: optional i32 playerCount
  2: optional string leagueId
  3: optional string leaderboardId
}

struct TGetTopPlayersResponse {
  1: optional i64 lastLeaguesUpdate
  2: optional i16 currentLeagueIndex
  3: optional TLeaderboardRankingInfo ranking
}

// Requests the ranking of the player's own league.
struct TGetPlayerPositionRequest {
  1: optional i32 playerCount
  2: optional string leaderboardId
}

struct TGetPlayerPositionResponse {
  1: optional i64 lastLeaguesUpdate
  2: optional i16 currentLeagueIndex
  3: optional TLeaderboardRankingInfo ranking
}

struct TPlayerLeaguesInfo {
  1: optional i16 maxLeagueIndex  // highest one ever reached
  2: optional i16 currentLeagueIndex
}

struct TGetCurrentLeagueRequest {
  1: optional string leaderboardIdentifier
}

struct TGetCurrentLeagueResponse {
  1: optional i64 lastLeaguesUpdate
  2: optional TPlayerLeaguesInfo currentPlayerLeaguesInfo
  // The value of the current one in the previous response. The game celebrates each league reached since then and
  // claims its reward. Until that has happened, a league with a reward must not be included in maxLeagueIndex:
  // otherwise a player who closes the game too early would lose the reward.
  3: optional TPlayerLeaguesInfo previousPlayerLeaguesInfo
}

// The reward for a range of positions, both bounds included.
struct TLeaderboardRewardsRange {
  1: optional i32 initialBound
  2: optional i32 finalBound  // negative: no last position
  3: optional rewards.TReward rewards
  4: optional string hashReference
}

struct TGetRewardsByLeagueRequest {
  1: optional string leagueIdentifier
  2: optional string leaderboardId
}

struct TGetRewardsByLeagueResponse {
  1: optional rewards.TReward promotionRewards
  2: optional list<TLeaderboardRewardsRange> scheduledRewards  // at each payout, by mail
  3: optional rewards.TReward endOfSeasonRewards
}

struct TGetMyLeagueRewardsRequest {
  1: optional string leaderboardId
}

struct TGetMyLeagueRewardsResponse {
  1: optional rewards.TReward promotionRewards
  2: optional list<TLeaderboardRewardsRange> scheduledRewards  // at each payout, by mail
  3: optional rewards.TReward endOfSeasonRewards
}

struct TClaimPromotionRewardsRequest {
  1: optional string leagueId
  2: optional string rewardId
  3: optional string leaderboardId
}

struct TClaimPromotionRewardsResponse {
  1: optional list<item_drops.TItemDrop> itemDropList
}

struct TGetLeaguesResetInfoRequest {
}

struct TLeagueResetInfo {
  1: optional i64 nextResetTimestamp  // 0 or less: none
  2: optional string lastLeagueId
  3: optional string newLeagueId
  4: optional rewards.TReward lastLeagueRewards  // waits to be claimed
}

struct TGetLeaguesResetInfoResponse {
  1: optional map<string, TLeagueResetInfo> leagueResetInfoMap  // by leaderboard id
}

struct TClaimEndOfSeasonRewardRequest {
  1: optional string leaderboardIdentifier
}

struct TClaimEndOfSeasonRewardResponse {
  1: optional list<item_drops.TItemDrop> itemDropList
}

struct TGetPayoutTimeRequest {
  1: optional string leaderboardId
}

struct TGetPayoutTimeResponse {
  1: optional i64 payoutSchedule  // time of one payout; the others follow or precede it at full intervals
  2: optional i64 payoutFrequency  // interval between payouts
}
