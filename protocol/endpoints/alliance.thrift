// Alliances, their wars, invitations and chat.
namespace * quib.protocol.endpoints.alliance

include "alliance_check_in.thrift"
include "alliance_invites.thrift"
include "alliance_membership.thrift"
include "alliance_search.thrift"
include "battle_parameters.thrift"
include "chat.thrift"
include "event_leaderboards.thrift"
include "player_models.thrift"
include "war_battles.thrift"
include "war_config.thrift"
include "war_preparation.thrift"
include "war_queries.thrift"
include "war_scores.thrift"
include "war_state.thrift"

service Alliance {
  alliance_membership.TAcceptJoinResponse AcceptJoinAllianceRequest(1: alliance_membership.TAcceptJoinRequest request)
    (path = "/alliance/acceptJoin", method = "POST", forms = "R")
  void CancelJoinAllianceRequest(1: alliance_membership.TCancelAskToJoinRequest request)
    (path = "/alliance/cancelRequest", method = "POST", forms = "R")
  void DeclineJoinAllianceRequest(1: alliance_membership.TDeclineJoinRequest request)
    (path = "/alliance/declineJoin", method = "POST", forms = "R")
  void DemoteAllianceMember(1: alliance_membership.TDemoteMemberRequest request)
    (path = "/alliance/demoteMember", method = "POST", forms = "R")
  alliance_search.TGetLeaderboardResponse GetAllianceLeaderboard(1: alliance_search.TGetLeaderboardRequest request)
    (path = "/alliance/getLeaderboard", method = "POST", twice = "true", forms = "R")
  alliance_membership.TGetAllianceProfileResponse GetAllianceProfile(1: alliance_membership.TGetAllianceProfileRequest request)
    (path = "/alliance/getProfile", method = "POST", twice = "true", forms = "R")
  alliance_membership.TJoinAllianceResponse JoinAlliance(1: alliance_membership.TJoinAllianceRequest request)
    (path = "/alliance/join", method = "POST", forms = "R")
  void KickPlayer(1: alliance_membership.TKickMemberAllianceRequest request)
    (path = "/alliance/kick", method = "POST", forms = "R")
  void LeaveAlliance()
    (path = "/alliance/leave", method = "POST", request = "any", forms = "R")
  alliance_membership.TListJoinRequestsResponse ListJoinAllianceRequests(1: alliance_membership.TListJoinRequestsRequest request)
    (path = "/alliance/listJoinRequests", method = "POST", twice = "true", forms = "R")
  alliance_search.TListSearchAlliancesResponse ListRecommendedAlliances()
    (path = "/alliance/listRecommended", method = "POST", twice = "true", request = "any", forms = "R")
  void PromoteAllianceMember(1: alliance_membership.TPromoteMemberRequest request)
    (path = "/alliance/promoteMember", method = "POST", forms = "R")
  void RequestToJoinAlliance(1: alliance_membership.TAskToJoinRequest request)
    (path = "/alliance/askToJoin", method = "POST", forms = "R")
  alliance_search.TListSearchAlliancesResponse SearchAlliances(1: alliance_search.TSearchAllianceRequest request)
    (path = "/alliance/search", method = "POST", twice = "true", forms = "R")
  alliance_membership.TSwitchAllianceResponse SwitchAlliance(1: alliance_membership.TSwitchAllianceRequest request)
    (path = "/alliance/switch", method = "POST", forms = "R")
  void UpdateAlliance(1: event_leaderboards.TAllianceInfo request)
    (path = "/alliance/update", method = "POST", forms = "R")
  void UpdateAllianceMetadata(1: player_models.TUpdatePlayerItemClientDataRequest request)
    (path = "/alliance/updateAllianceMetadata", method = "POST", forms = "R")
  alliance_search.TClaimAllianceCrateResponse ClaimAllianceCrate(1: alliance_search.TClaimAllianceCrateRequest request)
    (path = "/alliance/crate/claim", method = "POST", forms = "R")

  alliance_check_in.TAllianceCheckInClaimAndCheckIn AllianceCheckInClaimAndCheckIn(1: alliance_check_in.TAllianceCheckInClaimAndCheckInRequest request)
    (path = "/allianceCheckIn/claimAndCheckIn", method = "POST", forms = "R")
  alliance_check_in.TListAllianceCheckInEventAndState AllianceCheckInListEventAndState(1: alliance_check_in.TListAllianceCheckInEventAndStateRequest request)
    (path = "/allianceCheckIn/listByPlayer", method = "POST", twice = "true", forms = "R")
  alliance_check_in.TAllianceCheckInEventState AllianceCheckInListEventState(1: alliance_check_in.TAllianceCheckInEventStateRequest request)
    (path = "/allianceCheckIn/getState", method = "POST", twice = "true", forms = "R")

  alliance_invites.TAcceptAllianceInviteResponse AcceptAllianceInvite(1: alliance_invites.TAcceptAllianceInviteRequest request)
    (path = "/allianceinvite/acceptInvite", method = "POST", forms = "R")
  alliance_invites.TRejectAllianceInviteResponse RejectAllianceInvite(1: alliance_invites.TRejectAllianceInviteRequest request)
    (path = "/allianceinvite/rejectInvite", method = "POST", forms = "R")
  alliance_invites.TRecruitmentInviteResponse SendRecruitmentInvite(1: alliance_invites.TRecruitmentInviteRequest request)
    (path = "/allianceinvite/sendRecruitmentInvite", method = "POST", forms = "R")
  void TriggerAutomaticInvites()
    (path = "/allianceinvite/triggerAutomaticInvites", method = "POST", twice = "true", forms = "N")

  war_preparation.TAllianceWarAssignTeamOnNodeResponse AllianceWarAssignTeamOnNode(1: war_preparation.TAllianceWarAssignTeamOnNodeRequest request)
    (path = "/alliancewar/assignTeamOnNode", method = "POST", forms = "R")
  war_queries.TAllianceWarClaimResponse AllianceWarClaimRewards(1: war_queries.TAllianceWarClaimRequest request)
    (path = "/alliancewar/claim", method = "POST", forms = "R")
  void AllianceWarEnlist(1: war_preparation.TEnlistAllianceOnWarRequest request)
    (path = "/alliancewar/enlist", method = "POST", forms = "R")
  war_config.TEvaluateAllianceWarResponse AllianceWarEvaluate(1: war_config.TEvaluateAllianceWarRequest request)
    (path = "/alliancewar/evaluate", method = "POST", twice = "true", forms = "R")
  war_state.TWarNodeState AllianceWarGetNodeState(1: war_queries.TGetAllianceWarNodeStateRequest request)
    (path = "/alliancewar/getnodestate", method = "POST", twice = "true", forms = "R")
  war_state.TWarPlayerState AllianceWarGetPlayerState(1: war_queries.TGetAllianceWarPlayerStateRequest request)
    (path = "/alliancewar/getplayerstate", method = "POST", twice = "true", forms = "R")
  war_queries.TGetAllianceWarStateResponse AllianceWarGetState(1: war_queries.TGetAllianceWarStateRequest request)
    (path = "/alliancewar/getstate", method = "POST", twice = "true", forms = "R")
  war_battles.TAllianceWarLogResponse AllianceWarLog(1: war_battles.TAllianceWarLogRequest request)
    (path = "/alliancewar/log", method = "POST", forms = "R")
  war_scores.TGetAllianceWarOverallScoreResponse AllianceWarOverallScore(1: war_scores.TGetAllianceWarOverallScoreRequest request)
    (path = "/alliancewar/overallScore", method = "POST", forms = "R")
  war_preparation.TAllianceWarRemoveDefendersResponse AllianceWarRemoveTeamOnNode(1: war_preparation.TAllianceWarRemoveDefendersRequest request)
    (path = "/alliancewar/removeTeamOnNode", method = "POST", forms = "R")
  war_preparation.TAllianceWarUnlockNodeResponse AllianceWarUnlockNodeForRole(1: war_preparation.TAllianceWarUnlockNodeRequest request)
    (path = "/alliancewar/unlockNodeForRole", method = "POST", forms = "R")
  war_preparation.TAllianceWarBuffResponse AllianceWarUpgradeAttackBuff(1: war_preparation.TAllianceWarBuffRequest request)
    (path = "/alliancewar/upgradeAttackBuff", method = "POST", forms = "R")
  war_preparation.TAllianceWarBuffResponse AllianceWarUpgradeDefenseBuff(1: war_preparation.TAllianceWarBuffRequest request)
    (path = "/alliancewar/upgradeDefenseBuff", method = "POST", forms = "R")
  // Never sent. On this path, the server must return the record of AllianceWarGetState; otherwise players can't enter a
  // war.
  void GetEventState(1: war_queries.TGetAllianceWarStateRequest request)
    (path = "/alliancewar/getstate", method = "POST", twice = "true", forms = "R")
  battle_parameters.TBattleParameters StartNodeAttack(1: war_battles.TAllianceWarStartNodeAttackRequest request)
    (path = "/alliancewar/startNodeAttack", method = "POST", forms = "R")
  void AssignTeamOnNode(1: war_preparation.TAllianceWarAssignTeamOnNodeRequest request)
    (path = "/alliancewar/preparation/assignTeamOnNode", method = "POST", forms = "R")
  war_preparation.TAllianceWarReorderTeamsResponse ReorderTeamOnNode(1: war_preparation.TAllianceWarReorderTeamsRequest request)
    (path = "/alliancewar/reorderTeams", method = "POST", forms = "R")

  chat.TRetrieveMessagesResponse RetrieveMessages(1: chat.TRetrieveMessagesRequest request)
    (path = "/chat/getMessages", method = "POST", twice = "true", forms = "R")
  void SaveMessage(1: chat.TSaveMessageRequest request)
    (path = "/chat/saveMessage", method = "POST", forms = "R")
}
