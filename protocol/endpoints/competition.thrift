// Arena tournaments, Zaph events, leagues and leaderboards.
namespace * quib.protocol.endpoints.competition

include "arena_battles.thrift"
include "arena_leaderboards.thrift"
include "arena_states.thrift"
include "battle_parameters.thrift"
include "event_leaderboard_config.thrift"
include "event_leaderboards.thrift"
include "leagues.thrift"
include "zaph_alliance_events.thrift"
include "zaph_alliance_scores.thrift"
include "zaph_alliance_stages.thrift"
include "zaph_battles.thrift"
include "zaph_bosses.thrift"
include "zaph_events.thrift"

service Competition {
  arena_leaderboards.TClaimArenaTournamentRewardResponse ClaimArenaRewards(1: arena_leaderboards.TClaimArenaTournamentRewardRequest request)
    (path = "/arena/claim", method = "POST", forms = "R")
  arena_leaderboards.TEvaluateArenaTournamentResponse EvaluateArenaEvents(1: arena_leaderboards.TEvaluateArenaTournamentRequest request)
    (path = "/arena/evaluate", method = "POST", twice = "true", forms = "R")
  arena_battles.TFinishArenaBattleResponse FinishArenaBattle(1: arena_battles.TFinishArenaBattleRequest request)
    (path = "/arena/finishBattle", method = "POST", forms = "RC")
  arena_states.TGetArenaConfigResponse GetArenaConfigs(1: arena_states.TGetArenaConfigRequest request)
    (path = "/arena/getConfig", method = "POST", twice = "true", forms = "R")
  arena_leaderboards.TGetArenaLeaderboardResponse GetArenaLeaderboard(1: arena_leaderboards.TGetArenaLeaderboardRequest request)
    (path = "/arena/getLeaderboard", method = "POST", twice = "true", forms = "R")
  arena_states.TGetArenaTournamentStatesResponse GetArenaStates(1: arena_states.TGetArenaTournamentStatesRequest request)
    (path = "/arena/getStates", method = "POST", twice = "true", forms = "R")
  arena_battles.TStartArenaBattleResponse StartArenaBattle(1: arena_battles.TStartArenaBattleRequest request)
    (path = "/arena/startBattle", method = "POST", forms = "R")
  battle_parameters.TBattleParameters StartArenaBattleV2(1: arena_battles.TStartArenaBattleRequest request)
    (path = "/arena/v2/startBattle", method = "POST", forms = "R")
  void SubscribeToArenaEvent(1: arena_battles.TSubscribeToArenaTournamentRequest request)
    (path = "/arena/subscribe", method = "POST", forms = "R")

  zaph_battles.TFinishZaphStageResponse FinishZaphStage(1: zaph_battles.TFinishZaphStageRequest request)
    (path = "/zaph/finishZaphStage", method = "POST", forms = "RC")
  zaph_events.TGetZaphBattleEventsResponse GetZaphBattleEvents()
    (path = "/zaph/event/getZaphBattleEvents", method = "POST", twice = "true", request = "any", forms = "R")
  zaph_events.TGetZaphStageStatusResponse GetZaphStateStatus(1: zaph_events.TGetZaphStageStatusRequest request)
    (path = "/zaph/event/getZaphStageStatus", method = "POST", twice = "true", forms = "R")
  zaph_events.TListZaphStagesForEventResponse ListZaphEventStages(1: zaph_events.TListZaphStagesForEventRequest request)
    (path = "/zaph/event/listZaphEventStages", method = "POST", twice = "true", forms = "R")
  zaph_battles.TStartZaphStageResponse StartZaphStage(1: zaph_battles.TStartZaphStageRequest request)
    (path = "/zaph/startZaphStage", method = "POST", forms = "R")
  battle_parameters.TBattleParameters StartZaphStageV2(1: zaph_battles.TStartZaphStageRequest request)
    (path = "/zaph/v2/startZaphStage", method = "POST", forms = "R")
  zaph_bosses.TZaphAllianceClaimAchievementResponse ClaimBossAchievement(1: zaph_bosses.TZaphAllianceClaimAchievementRequest request)
    (path = "/zaph/alliance/claimBossAchievement", method = "POST", forms = "R")
  zaph_bosses.TZaphAllianceGetPlayerAchievementResponse GetPlayerBossAchievement(1: zaph_bosses.TZaphAllianceGetPlayerAchievementRequest request)
    (path = "/zaph/alliance/getPlayerBossAchievement", method = "POST", twice = "true", forms = "R")
  zaph_alliance_scores.TZaphAllianceMemberScoresResponse GetStageMembersScores(1: zaph_alliance_scores.TZaphAllianceMemberScoresRequest request)
    (path = "/zaph/alliance/getStageMembersScores", method = "POST", twice = "true", forms = "R")
  zaph_alliance_stages.TGetZaphAllianceStagesResponse GetStages(1: zaph_alliance_stages.TGetZaphAllianceStagesRequest request)
    (path = "/zaph/alliance/getZaphAllianceStages", method = "POST", twice = "true", forms = "R")
  zaph_alliance_scores.TZaphAllianceTrendingToonsResponse GetTrendingToons()
    (path = "/zaph/alliance/getTrendingToons/{eventId}", method = "GET", twice = "true", request = "any", forms = "own")
  zaph_alliance_events.TGetZaphAllianceEventsResponse GetZaphAllianceEvents(1: zaph_alliance_events.TGetZaphAllianceEventsRequest request)
    (path = "/zaph/alliance/getZaphAllianceEvents", method = "POST", twice = "true", forms = "R")
  battle_parameters.TBattleParameters StartZaphStageBattle(1: zaph_bosses.TZaphAllianceStartBattleRequest request)
    (path = "/zaph/alliance/startZaphStageBattle", method = "POST", forms = "R")

  leagues.TClaimEndOfSeasonRewardResponse ClaimEndOfSeasonReward(1: leagues.TClaimEndOfSeasonRewardRequest request)
    (path = "/leaderboards/claimEndOfSeasonReward", method = "POST", forms = "R")
  leagues.TClaimPromotionRewardsResponse ClaimPromotionRewards(1: leagues.TClaimPromotionRewardsRequest request)
    (path = "/leaderboards/claimPromotionRewards", method = "POST", forms = "R")
  leagues.TGetCurrentLeagueResponse GetCurrentLeague(1: leagues.TGetCurrentLeagueRequest request)
    (path = "/leaderboards/getCurrentLeague", method = "POST", twice = "true", forms = "R")
  leagues.TGetLeaderboardConfigsResponse GetLeaderboardConfigs()
    (path = "/leaderboards/getLeaderboardConfigs", method = "POST", twice = "true", forms = "N")
  leagues.TGetLeaguesResetInfoResponse GetLeagueResetInfo(1: leagues.TGetLeaguesResetInfoRequest request)
    (path = "/leaderboards/getLeagueResetInfo", method = "POST", twice = "true", forms = "R")
  leagues.TGetLeaguesInformationResponse GetLeaguesInformation(1: leagues.TGetLeaguesInformationRequest request)
    (path = "/leaderboards/getLeaguesInformation", method = "POST", twice = "true", forms = "R")
  leagues.TGetMyLeagueRewardsResponse GetMyLeagueRewards()
    (path = "/leaderboards/getMyLeagueRewards", method = "POST", twice = "true", forms = "N")
  leagues.TGetMyLeagueRewardsResponse GetMyLeagueRewardsV2(1: leagues.TGetMyLeagueRewardsRequest request)
    (path = "/leaderboards/getMyLeagueRewardsV2", method = "POST", twice = "true", forms = "R")
  leagues.TGetPayoutTimeResponse GetPayoutTime()
    (path = "/leaderboards/getPayoutTime", method = "POST", twice = "true", forms = "N")
  leagues.TGetPayoutTimeResponse GetPayoutTimeV2(1: leagues.TGetPayoutTimeRequest request)
    (path = "/leaderboards/getPayoutTimeV2", method = "POST", twice = "true", forms = "R")
  leagues.TGetPlayerPositionResponse GetPlayerPosition(1: leagues.TGetPlayerPositionRequest request)
    (path = "/leaderboards/getPlayerPosition", method = "POST", twice = "true", forms = "R")
  leagues.TGetRewardsByLeagueResponse GetRewardsByLeague(1: leagues.TGetRewardsByLeagueRequest request)
    (path = "/leaderboards/getRewardsByLeague", method = "POST", twice = "true", forms = "R")
  leagues.TGetTopPlayersResponse GetTopPlayers(1: leagues.TGetTopPlayersRequest request)
    (path = "/leaderboards/getTopPlayers", method = "POST", twice = "true", forms = "R")
  event_leaderboards.TClaimLeaderboardRewardResponse ClaimLeaderboardReward(1: event_leaderboards.TClaimLeaderboardRewardRequest request)
    (path = "/leaderboards/event/claimLeaderboardReward", method = "POST", forms = "R")
  event_leaderboards.TGetLeaderboardViewResponse GetAllianceInternalLeaderboardView(1: event_leaderboards.TGetAllianceInternalLeaderboardViewRequest request)
    (path = "/leaderboards/event/getAllianceInternalLeaderboardView", method = "POST", twice = "true", forms = "R")
  event_leaderboards.TGetLeaderboardViewResponse GetLeaderboardView(1: event_leaderboards.TGetLeaderboardViewRequest request)
    (path = "/leaderboards/event/getLeaderboardView", method = "POST", twice = "true", forms = "R")
  event_leaderboard_config.TGetLeaderboardsResponse GetLeaderboards(1: event_leaderboard_config.TGetLeaderboardsRequest request)
    (path = "/leaderboards/event/getLeaderboards", method = "POST", twice = "true", forms = "R")
  event_leaderboard_config.TGetLeaderboardsConfigResponse GetLeaderboardsConfig(1: event_leaderboard_config.TGetLeaderboardsConfigRequest request)
    (path = "/leaderboards/event/getLeaderboardsConfig", method = "POST", twice = "true", forms = "R")
  event_leaderboards.TGetRangeBoundScoresResponse GetRangeBoundScores(1: event_leaderboards.TGetRangeBoundScoresRequest request)
    (path = "/leaderboards/event/getRangeBoundScores", method = "POST", twice = "true", forms = "R")
}
