// Quests: daily, side and event quests, battle pass milestones among them. Times are milliseconds.
// What is over stays with the game until it is told as UNAVAILABLE.
namespace * quib.protocol.quests

include "assets.thrift"
include "item_drops.thrift"
include "live_ops_events.thrift"
include "quest_tabs.thrift"

enum TEQuestState {
  UNAVAILABLE = 0,
  AVAILABLE = 1,
  CLAIMABLE = 2,
  CLAIMABLE_PREMIUM = 3,  // with the premium battle pass only
  COMPLETED = 4,  // claimed
}

struct TQuestProgress {
  1: optional i64 requiredProgress
  2: optional i64 currentProgress
  3: optional TEQuestState state
}

struct TQuestConfig {
  1: optional string title  // localization key
  2: optional string description  // localization key
  3: optional map<assets.TEAssetType, string> assets  // daily and side quests are shown only with a DEEP_LINK
  4: optional list<item_drops.TItemDrop> rewards
  5: optional list<item_drops.TItemDrop> premiumRewards
  6: optional i32 priority  // lower first; within an event also the quest's place, which a new quest takes over
  7: optional string androidAchievement
  8: optional string iosAchivement
  9: optional bool isMainHudEnabled  // may show on the home screen
  10: optional i32 mainHudPriority  // lower first
}

struct TNextQuest {
  1: optional string id
  2: optional TQuestConfig config
}

struct TQuest {
  1: optional string id
  2: optional TQuestConfig config
  3: optional TQuestProgress progress
  4: optional TNextQuest nextQuest  // follows once this one is claimed
}

struct TGetQuestsRequest {
  1: optional i64 modifiedSince  // the latest answer's now; 0 at first
  2: optional set<string> questsSeen = []  // ids of all quests that the client holds
}

// Only what has changed since.
struct TGetQuestsResponse {
  1: optional i64 now
  2: optional list<TQuest> regularMainQuests  // not shown
  3: optional list<TQuest> regularSideQuests
  4: optional i64 dailyQuestsNextResetAt
  5: optional TQuest dailyQuestsHeader  // the day's bonus quest; without it the player reads that goals will come soon
  6: optional list<TQuest> dailyQuests
  7: optional list<TQuest> eventQuestsHeaders  // the bonus quest of each event
  8: optional list<TQuest> eventQuests
  9: optional list<live_ops_events.TQuestLiveOpsEvent> eventQuestsEvents
}

struct TClaimQuestsRewardsRequest {
  1: optional list<string> quests
}

struct TClaimQuestsRewardsResponse {
  1: optional list<string> modifiedPlayerModelIds
  2: optional list<string> failedQuests = []
}

struct TListEventQuestTabsResponse {
  1: optional list<quest_tabs.TEventQuestTab> eventQuestTabs
}

struct TGetSolvedQuestRewardsRequest {
  1: optional list<string> questIds
}

struct TDropInfo {
  1: optional string iconPath
  2: optional string descriptionPath
}

struct TGetSolvedQuestRewardsResponse {
  1: optional map<string, list<item_drops.TItemDrop>> dropsByQuest  // by quest id
  2: optional map<string, TDropInfo> dropsInfo
}
