// Goals, quests, missions, the inbox, calendars, live events, the home screen and the tutorial.
namespace * quib.protocol.endpoints.engagement

include "account.thrift"
include "buildings.thrift"
include "character_tags.thrift"
include "gift_grab.thrift"
include "goals.thrift"
include "home_screen.thrift"
include "inbox.thrift"
include "live_ops_offers.thrift"
include "mission_actions.thrift"
include "mission_requests.thrift"
include "odds_disclosure.thrift"
include "player_login_calendar.thrift"
include "quests.thrift"
include "scheduled_rewards.thrift"
include "tutorial.thrift"

service Engagement {
  gift_grab.TGiftGrabEnterResponse EnterGiftGrab(1: gift_grab.TGiftGrabEnterRequest request)
    (path = "/giftGrab/enter", method = "POST", forms = "R")
  gift_grab.TGiftGrabEvaluateResponse EvaluateGiftGrab(1: gift_grab.TGiftGrabEvaluateRequest request)
    (path = "/giftGrab/evaluate", method = "POST", twice = "true", forms = "R")
  gift_grab.TGiftGrabExitResponse ExitGiftGrab(1: gift_grab.TGiftGrabExitRequest request)
    (path = "/giftGrab/exit", method = "POST", forms = "R")
  gift_grab.TGiftGrabConfigResponse GetGiftGrabConfig(1: gift_grab.TGiftGrabConfigRequest request)
    (path = "/giftGrab/getConfig", method = "POST", twice = "true", forms = "R")
  gift_grab.TGiftGrabHitResponse HitGiftGrab(1: gift_grab.TGiftGrabHitRequest request)
    (path = "/giftGrab/hit", method = "POST", forms = "R")
  gift_grab.TGiftGrabRecoverResponse RecoverGiftGrab(1: gift_grab.TGiftGrabRecoverRequest request)
    (path = "/giftGrab/recover", method = "POST", forms = "R")

  goals.TClaimGoalResponse ClaimAchievement(1: goals.TClaimGoalRequest request)
    (path = "/goal/v1/claimAchievement", method = "POST", forms = "R")
  void CheckGoalsReset()
    (path = "/goal/v1/checkGoalsReset", method = "POST", forms = "N")
  goals.TClaimGoalResponse ClaimRepeatableGoal(1: goals.TClaimGoalRequest request)
    (path = "/goal/v1/claimRepeatableGoal", method = "POST", forms = "R")

  live_ops_offers.TListCarouselBannerLiveOpsEventResponse GetCarouselBannerLiveOpsEvents()
    (path = "/homescreen/carousel/liveops/events", method = "POST", forms = "N")
  home_screen.THomeScreenSlotResponse GetSlots()
    (path = "/homescreen/slot/list", method = "POST", twice = "true", forms = "N")

  inbox.TClaimPlayerInboxMessageResponse ClaimPlayerInboxMessage(1: inbox.TClaimPlayerInboxMessageRequest request)
    (path = "/inbox/claimPlayerInboxMessage", method = "POST", forms = "R")
  inbox.TGetPlayerInboxResponse GetPlayerInbox()
    (path = "/inbox/getPlayerInbox", method = "POST", twice = "true", forms = "N")
  void ReadPlayerInboxMessage(1: inbox.TReadPlayerInboxMessageRequest request)
    (path = "/inbox/readPlayerInboxMessage", method = "POST", forms = "R")

  void UpdatePlayerHousePosition(1: buildings.TUpdatePlayerHousePositionRequest request)
    (path = "/house/updatePlayerHousePosition", method = "POST", forms = "R")

  odds_disclosure.TGetRewardInfoResponse GetGachaRewardInfo(1: odds_disclosure.TGetRewardInfoRequest request)
    (path = "/infobutton/getGachaRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TGetProductRewardInfoResponse GetProductRewardInfo(1: odds_disclosure.TGetProductRewardInfoRequest request)
    (path = "/infobutton/getProductRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TGetRewardInfoResponse GetRewardInfo(1: odds_disclosure.TGetRewardInfoRequest request)
    (path = "/infobutton/getRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TListRewardInfoResponse ListGachaRewardInfo(1: odds_disclosure.TListRewardInfoRequest request)
    (path = "/infobutton/listGachaRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TListRewardInfoResponse ListProductRewardInfo(1: odds_disclosure.TListProductRewardInfoRequest request)
    (path = "/infobutton/listProductRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TListRewardInfoResponse ListRewardInfo(1: odds_disclosure.TListRewardInfoRequest request)
    (path = "/infobutton/listRewardInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TGetRewardInfoResponse GetGachaHashInfo(1: odds_disclosure.TGetHashInfoRequest request)
    (path = "/infobutton/getGachaHashInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TGetRewardInfoResponse GetHashInfo(1: odds_disclosure.TGetHashInfoRequest request)
    (path = "/infobutton/getHashInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TListHashInfoResponse ListGachaHashInfo(1: odds_disclosure.TListHashInfoRequest request)
    (path = "/infobutton/listGachaHashInfo", method = "POST", twice = "true", forms = "R")
  odds_disclosure.TListHashInfoResponse ListHashInfo(1: odds_disclosure.TListHashInfoRequest request)
    (path = "/infobutton/listHashInfo", method = "POST", twice = "true", forms = "R")

  void EvaluateLiveOpsEvents()
    (path = "/liveops/events/evaluate", method = "POST", twice = "true", forms = "N3")

  player_login_calendar.TClaimLoginCalendarResponse LoginCalendarClaim(1: player_login_calendar.TClaimLoginCalendarRequest request)
    (path = "/loginCalendar/claim", method = "POST", forms = "R")
  player_login_calendar.TEvaluateLoginCalendarResponse LoginCalendarEvaluate(1: player_login_calendar.TEvaluateLoginCalendarRequest request)
    (path = "/loginCalendar/evaluate", method = "POST", twice = "true", forms = "R")

  mission_requests.TMissionsEvaluateResponse EvaluateMissions(1: mission_requests.TMissionsEvaluateRequest request)
    (path = "/missions/evaluate", method = "POST", twice = "true", forms = "R")
  mission_requests.TMissionsAssignToonsResponse AssignToons(1: mission_requests.TMissionsAssignToonsRequest request)
    (path = "/missions/assignToons", method = "POST", forms = "R")
  mission_requests.TMissionsClaimRewardsResponse ClaimRewards(1: mission_requests.TMissionsClaimRewardsRequest request)
    (path = "/missions/claimRewards", method = "POST", forms = "R")
  mission_requests.TMissionsQuickClaimRewardsResponse QuickClaimRewards(1: mission_requests.TMissionsQuickClaimRewardsRequest request)
    (path = "/missions/quickClaimRewards", method = "POST", forms = "R")

  mission_actions.TListDrawnActionsResponse ListDrawnActions(1: mission_actions.TListDrawnActionsRequest request)
    (path = "/mission/v1/action/draw", method = "POST", forms = "R")
  void NotificationUpdate(1: account.TNotificationUpdateRequest request)
    (path = "/notification/update", method = "POST", twice = "true", forms = "R")
  home_screen.TGetPopUpManagerConfigResponse GetPopupManagerConfig(1: home_screen.TGetPopUpManagerConfigRequest request)
    (path = "/popupManager/getConfig", method = "POST", twice = "true", forms = "R")

  quests.TClaimQuestsRewardsResponse ClaimQuestsRewards(1: quests.TClaimQuestsRewardsRequest request)
    (path = "/quests2/claim", method = "POST", forms = "R4")
  quests.TGetQuestsResponse GetQuests(1: quests.TGetQuestsRequest request)
    (path = "/quests2/get", method = "POST", twice = "true", forms = "R4")

  scheduled_rewards.TScheduledPeriodicReward ExecuteScheduledPeriodicReward(1: scheduled_rewards.TExecuteScheduledPeriodicRewardRequest request)
    (path = "/reward/periodic/executeScheduledPeriodicReward", method = "POST", forms = "R")
  character_tags.TListToonTagsResponse GetToonTags()
    (path = "/toontags/evaluate", method = "POST", twice = "true", request = "any", forms = "R")

  tutorial.TCompleteStepResponse CompleteStep(1: tutorial.TCompleteStepRequest request)
    (path = "/tutorial/completeStep", method = "POST", forms = "R")
  void MarkAsComplete()
    (path = "/tutorial/markAsComplete", method = "POST", forms = "N3")
  void StartStep(1: tutorial.TStartStepRequest request)
    (path = "/tutorial/startStep", method = "POST", forms = "R")
}
