// Quests: daily, side and event quests, including battle pass milestones. Times are in milliseconds. The game keeps a
// finished quest until the server sends it as UNAVAILABLE.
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
  // The lowest value comes first; in an event, also the quest's position, which a new quest takes over.
  6: optional i32 priority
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
  4: optional TNextQuest nextQuest  // starts when this one is claimed
}

struct TGetQuestsRequest {
  1: optional i64 modifiedSince  // `now` of the latest response; 0 at first
  2: optional set<string> questsSeen = []  // ids of all quests stored by the client
}

// Contains only the changes since then.
struct TGetQuestsResponse {
  1: optional i64 now
  2: optional list<TQuest> regularMainQuests  // not shown
  3: optional list<TQuest> regularSideQuests
  4: optional i64 dailyQuestsNextResetAt
  // The day's bonus quest; without it, the game announces that goals will come soon.
  5: optional TQuest dailyQuestsHeader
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
