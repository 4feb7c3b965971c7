// Battles, the campaign, the endurance tower, raids, matchmaking and saved teams.
namespace * quib.protocol.endpoints.battle

include "battle_finish.thrift"
include "battle_parameters.thrift"
include "battle_results.thrift"
include "battle_retry.thrift"
include "campaign_lists.thrift"
include "campaign_operations.thrift"
include "campaign_progress.thrift"
include "competitive_play.thrift"
include "matchmaking.thrift"
include "player_models.thrift"
include "raid_operations.thrift"
include "stolen_crates.thrift"
include "team_operations.thrift"
include "tower_operations.thrift"

service Battle {
  battle_finish.TBattleResume BattleFinish(1: battle_results.TBattleResult request)
    (path = "/battle/finish", method = "POST", forms = "RC")
  battle_retry.TEvaluateRetryBattleResponse EvaluateRetryBattle()
    (path = "/battle/retry/evaluate", method = "POST", twice = "true", request = "any", body = "battle_retry.TEvaluateRetryBattleResponse", forms = "R")
  battle_retry.TRetryConfirmationResponse RetryBattleConfirmation(1: battle_retry.TRetryConfirmationRequest request)
    (path = "/battle/retry/confirm", method = "POST", forms = "R")
  void UploadClientBattleLog(1: battle_results.TClientBattleLog request)
    (path = "/battle/uploadClientLog", method = "POST", forms = "R")

  campaign_progress.TListCampaignInfoResponse GetCampaignLiveOpsEvents()
    (path = "/campaign/v2/liveops/events", method = "POST", forms = "N")
  campaign_operations.TFinishStageResponse FinishStage(1: campaign_operations.TFinishStageRequest request)
    (path = "/campaign/v2/finishStage", method = "POST", forms = "RC")
  campaign_progress.TPlayerCampaignStatus GetPlayerCampaignStatus(1: campaign_progress.TGetPlayerCampaignStatusRequest request)
    (path = "/campaign/v2/getPlayerCampaignStatus", method = "POST", twice = "true", forms = "R")
  campaign_progress.TGetPlayerCampaignStatusListResponse GetPlayerCampaignStatusList(1: campaign_progress.TGetPlayerCampaignStatusListRequest request)
    (path = "/campaign/v2/getPlayerCampaignStatusList", method = "POST", twice = "true", forms = "R")
  campaign_progress.TGetActInfoResponse GetUpdatedActInfo(1: campaign_progress.TGetActInfoRequest request)
    (path = "/campaign/v2/getUpdatedActInfo", method = "POST", twice = "true", forms = "R")
  campaign_progress.TGetCampaignInfoResponse GetUpdatedCampaignInfo(1: campaign_progress.TGetCampaignInfoRequest request)
    (path = "/campaign/v2/getUpdatedCampaignInfo", method = "POST", twice = "true", forms = "RC")
  campaign_progress.TListCampaignInfoResponse GetUpdatedCampaignInfoList(1: campaign_progress.TGetCampaignInfoListRequest request)
    (path = "/campaign/v2/getUpdatedCampaignInfoList", method = "POST", twice = "true", forms = "RC")
  campaign_progress.TGetChapterInfoResponse GetUpdatedChapterInfo(1: campaign_progress.TGetChapterInfoRequest request)
    (path = "/campaign/v2/getUpdatedChapterInfo", method = "POST", twice = "true", forms = "R")
  campaign_progress.TGetStageInfoResponse GetUpdatedStageInfo(1: campaign_progress.TGetStageInfoRequest request)
    (path = "/campaign/v2/getUpdatedStageInfo", method = "POST", twice = "true", forms = "R")
  campaign_progress.TListCampaignInfoResponse ListCoreCampaigns()
    (path = "/campaign/v2/listCoreCampaigns", method = "POST", twice = "true", request = "any", forms = "R")
  void RefreshStage(1: campaign_operations.TRefreshStageRequest request)
    (path = "/campaign/v2/refreshStage", method = "POST", forms = "R")
  campaign_operations.TStartStageResponse StartStage(1: campaign_operations.TStartStageRequest request)
    (path = "/campaign/v2/startStage", method = "POST", forms = "R")
  campaign_operations.TAutoWinResponse AutoWin(1: campaign_operations.TAutoWinRequest request)
    (path = "/campaign/v2/autoWin", method = "POST", forms = "R")
  campaign_lists.TListCampaignModelsResponse ListCampaignModels()
    (path = "/campaign/v2/listCampaignModels", method = "POST", twice = "true", request = "any", body = "campaign_lists.TListCampaignModelsRequest", forms = "R")
  battle_parameters.TBattleParameters StartStageV3(1: campaign_operations.TStartStageRequest request)
    (path = "/campaign/v2/startStageV3", method = "POST", forms = "R")

  battle_parameters.TBattleParameters StartRaidV2(1: raid_operations.TStartRaidRequest request)
    (path = "/playerraid/v2/startRaid", method = "POST", forms = "R")
  battle_parameters.TBattleParameters StartRevengeV2(1: raid_operations.TStartRevengeRequest request)
    (path = "/playerraid/v2/startRevenge", method = "POST", forms = "R")
  stolen_crates.TGetBankStolenCrateHistoryResponse GetBankStolenCrateEntry(1: stolen_crates.TGetBankStolenCrateHistoryRequest request)
    (path = "/playerraid/getBankStolenCrateEntry", method = "POST", twice = "true", forms = "R")
  stolen_crates.TGetStolenCrateHistoryResponse GetStolenCrateHistory(1: stolen_crates.TGetStolenCrateHistoryRequest request)
    (path = "/playerraid/getStolenCrateHistory", method = "POST", twice = "true", forms = "R")
  raid_operations.TEndRaidResponse EndRaid(1: raid_operations.TEndRaidRequest request)
    (path = "/playerraid/end", method = "POST", forms = "RC")
  raid_operations.TRevengeInfoResponse RevengeInfo(1: raid_operations.TRevengeInfoRequest request)
    (path = "/playerraid/revengeInfo", method = "POST", forms = "R")
  raid_operations.TStartRaidResponse StartRaid(1: raid_operations.TStartRaidRequest request)
    (path = "/playerraid/startRaid", method = "POST", forms = "R")
  raid_operations.TStartRevengeResponse StartRevenge(1: raid_operations.TStartRevengeRequest request)
    (path = "/playerraid/startRevenge", method = "POST", forms = "R")

  void ClaimDefenderReward(1: player_models.TClaimBattleLogRewardRequest request)
    (path = "/battlelog/claim", method = "POST", forms = "R")
  competitive_play.TPlayerDefenseLogList ListDefenseLogs()
    (path = "/battlelog/listDefenseLogs", method = "POST", twice = "true", request = "any", forms = "R")

  tower_operations.TEnduranceTowerClaimStashResponse EnduranceTowerClaimStash(1: tower_operations.TEnduranceTowerClaimStashRequest request)
    (path = "/enduranceTower/claimStash", method = "POST", forms = "R")
  tower_operations.TEvaluateEnduranceTowerResponse EnduranceTowerEvaluate(1: tower_operations.TEvaluateEnduranceTowerRequest request)
    (path = "/enduranceTower/evaluate", method = "POST", twice = "true", forms = "R")
  tower_operations.TGetEnduranceTowerStateResponse EnduranceTowerGetState(1: tower_operations.TGetEnduranceTowerStateRequest request)
    (path = "/enduranceTower/getState", method = "POST", twice = "true", forms = "R")
  void EnduranceTowerRevive(1: tower_operations.TEnduranceTowerReviveRequest request)
    (path = "/enduranceTower/revive", method = "POST", forms = "R")
  battle_parameters.TBattleParameters EnduranceTowerStartBattle(1: tower_operations.TEnduranceTowerStartBattleRequest request)
    (path = "/enduranceTower/startStage", method = "POST", forms = "R")

  matchmaking.TMatchmakingSearchResult MatchmakingRefresh()
    (path = "/matchmaking/v1/refresh", method = "POST", forms = "N")
  matchmaking.TMatchmakingSearchResult MatchmakingSearch()
    (path = "/matchmaking/v1/search", method = "POST", twice = "true", forms = "N")

  team_operations.TPlayerTeamSinceResponse GetTeamsSince(1: team_operations.TPlayerTeamSinceRequest request)
    (path = "/team/getSince", method = "POST", twice = "true", forms = "R")
  team_operations.TTeamsDeleteResponse DeleteTeams(1: team_operations.TTeamsDeleteRequest request)
    (path = "/team/delete", method = "POST", forms = "R4")
  team_operations.TTeamsEvaluateResponse EvaluateTeams(1: team_operations.TTeamsEvaluateRequest request)
    (path = "/team/evaluate", method = "POST", twice = "true", forms = "R4")
  team_operations.TTeamsGetResponse GetTeams(1: team_operations.TTeamsGetRequest request)
    (path = "/team/get", method = "POST", twice = "true", forms = "R4")
  team_operations.TTeamsSaveResponse SaveTeams(1: team_operations.TTeamsSaveRequest request)
    (path = "/team/save", method = "POST", forms = "R4")
}
