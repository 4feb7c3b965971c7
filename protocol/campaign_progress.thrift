// The player's progress in each campaign, and the reasons why others are locked. The server sends all acts and stages
// in order. An act with a stage that is missing in the catalogue is shown without stages.
namespace * quib.protocol.campaign_progress

enum TELockReason {
  CAMPAIGN_DISABLED = 0,
  BELOW_LEVEL = 1,
  ABOVE_LEVEL = 2,
  BELOW_LEAGUE = 3,
  LOCKED_BY_DAY = 4,
  MISSING_PREVIOUS = 5,
  MISSING_CHARACTER = 6,
  LOCKED_BY_RECURRENCE = 7,
  DISAPPEAR_AFTER_COMPLETION = 8,
}

struct TUnlockStatus {
  1: optional bool enabled
  2: optional list<TELockReason> lockReasonList  // may contain reasons even if it is enabled
}

struct TStageInfo {
  1: optional string stageId
  2: optional TUnlockStatus enabled
  3: optional i32 maximumStarCount  // the player's best, 0 to 3; 0: never won
  4: optional i32 remainingCompletionsInPeriod  // if there is no limit, any large number
  5: optional i32 refreshesInPeriod  // number bought so far, which determines the next price
}

struct TActInfo {
  1: optional string actId
  2: optional TUnlockStatus enabled
  3: optional list<TStageInfo> stageStatus
}

struct TChapterInfo {
  1: optional string chapterId
  2: optional TUnlockStatus enabled
  3: optional list<TActInfo> actStatus
  4: optional i32 totalStars
  5: optional i32 earnedStars
  6: optional i32 remainingCompletionsInPeriod  // of a daily challenge; negative: not a challenge
}

struct TCampaignInfo {
  1: optional string campaignId
  2: optional list<TChapterInfo> chaptersInfo
  3: optional TUnlockStatus enabled
  4: optional i32 totalStars
  5: optional i32 earnedStars
}

struct TPlayerCampaignStatus {
  1: optional string campaignId
  2: optional i64 nextResetTime  // server time in milliseconds; 0: never
}

struct TGetCampaignInfoRequest {
  1: optional string campaignId
}

struct TGetCampaignInfoResponse {
  1: optional TCampaignInfo campaignInfo
}

struct TGetCampaignInfoListRequest {
  1: optional list<string> campaignIds
}

struct TListCampaignInfoResponse {
  1: optional list<TCampaignInfo> campaignInfo
}

struct TGetPlayerCampaignStatusRequest {
  1: optional string campaignId
}

struct TGetPlayerCampaignStatusListRequest {
  1: optional list<string> campaignIds
}

struct TGetPlayerCampaignStatusListResponse {
  1: optional list<TPlayerCampaignStatus> campaignInfos
}

struct TGetChapterInfoRequest {
  1: optional string campaignId
  2: optional string chapterId
}

struct TGetChapterInfoResponse {
  1: optional TChapterInfo chapterInfo
}

struct TGetActInfoRequest {
  1: optional string campaignId
  2: optional string chapterId
  3: optional string actId
}

struct TGetActInfoResponse {
  1: optional TActInfo actInfo
}

struct TGetStageInfoRequest {
  1: optional string campaignId
  2: optional string actId
  3: optional string stageId
}

struct TGetStageInfoResponse {
  1: optional TStageInfo campaignStageInfo
}
