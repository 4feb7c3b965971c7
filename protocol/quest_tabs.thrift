// The tabs of the goals screen that show event quests.
namespace * quib.protocol.quest_tabs

enum TEQuestEventType {
  REGULAR = 0,
  BATTLE_PASS = 1,  // the milestones
  BATTLE_PASS_QUESTS = 2,  // the quests that lead to them
  WEBPORTAL = 3,
}

struct TEventQuestTab {
  1: optional string id
  2: optional string name
  3: optional i32 priority  // lower first
  4: optional bool highlightTab
  5: optional map<string, string> localizationKeysMap
  6: optional TEQuestEventType questEventType = TEQuestEventType.REGULAR
}
