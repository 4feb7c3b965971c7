// Campaigns, their chapters and acts, with the conditions that unlock them.
namespace * quib.protocol.campaigns

include "assets.thrift"
include "model_references.thrift"

enum TECampaignType {
  FIXED = 0,
  EVENT = 1,
}

enum TEWeekDays {
  MONDAY = 0,
  TUESDAY = 1,
  WEDNESDAY = 2,
  THURSDAY = 3,
  FRIDAY = 4,
  SATURDAY = 5,
  SUNDAY = 6,
}

// Player levels between which something is open, both included.
struct TLevelRange {
  1: optional i32 minLevel
  2: optional i32 maxLevel
}

struct TCharacterRequirement {
  1: optional list<string> requiredCharacters
  2: optional i32 amountRequired  // how many of them the player must own
}

struct TCampaignV2 {
  1: optional string id
  2: optional string name  // deep links open a campaign by it
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  // MODEL is the look of its card ("Assets/UI/Fights/coast.asset"), CAMPAIGN_LOC_BANNER the title above its chapters.
  5: optional map<assets.TEAssetType, string> assetsMap
  // If the first one is a daily challenge, the campaign belongs to the challenges building in the town.
  6: optional list<model_references.TSinglePrioritizedModelReference> chapters
  7: optional i64 refreshWindowInMillis
  8: optional TCharacterRequirement characterRequirement
  9: optional bool isAvailable  // unless true, the campaign is never offered
  10: optional TLevelRange levelRequirement
  11: optional TECampaignType campaignType
  12: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
  13: optional string campaignCoverDeepLink  // behind the banner of the campaign screen
  14: optional string featuredChapterId  // shown separately, not in the list
  15: optional bool featuredCampaign
}

struct TChapter {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap  // MODEL, as for a campaign
  6: optional list<model_references.TSinglePrioritizedModelReference> acts
  7: optional bool requiresPreviousCompletion
  8: optional TLevelRange levelRequirement
  9: optional TCharacterRequirement characterRequirement
  // Days in UTC; any entry makes this a daily challenge, an empty list means always open.
  10: optional list<TEWeekDays> daysAvailable
  11: optional string requiredLeague
  12: optional i32 allowedCompletionsInPeriod  // of a daily challenge
  13: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
  14: optional bool disappearAfterCompletion
}

struct TAct {
  1: optional string id
  2: optional string name  // with "_short" behind it the localization key of the short title
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  // CAMPAIGN_REGION_IMAGE is shown on its button, CAMPAIGN_COVER_IMAGE behind its battles. Without the latter, title
  // and description aren't shown there.
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional list<model_references.TSinglePrioritizedModelReference> stages
  7: optional string stageBattleCostItemId  // the energy that pays for battles; each stage has its amount
  8: optional string refreshCostItemId
  9: optional bool requiresPreviousCompletion
  10: optional TLevelRange levelRequirement
  11: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
  12: optional i64 startRecurrenceTimestamp
  13: optional i64 endRecurrenceTimestamp
}

struct TListCampaignV2Response {
  1: optional list<TCampaignV2> campaignV2List
}

struct TListChapterResponse {
  1: optional list<TChapter> chapterList
}

struct TListActResponse {
  1: optional list<TAct> actList
}
