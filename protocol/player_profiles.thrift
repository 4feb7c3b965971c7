// A player's public profile.
namespace * quib.protocol.player_profiles

include "account_progress.thrift"
include "battle_parameters.thrift"
include "profile_requests.thrift"

struct TPlayerProfileCharacter {
  1: optional string id  // id in the catalogue
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional map<i32, i32> boostMap  // stat boost type → ten-thousandths
  6: optional i32 promotion
  7: optional list<battle_parameters.TBattleGadget> gadgets
  8: optional list<battle_parameters.TBattleGadgetSet> gadgetSets
}

struct TPlayerProfilePvp {
  1: optional list<string> lastBattleCharacterIds  // the last arena team, in its order
}

struct TPlayerProfileQuests {
  1: optional i32 completedCount
  2: optional string latestCompletedTitle
}

// The arena's score is counted in masks.
struct TPlayerProfileArenaLeague {
  1: optional string leagueId
  2: optional i32 position
  3: optional i32 currentMasks
  4: optional i32 highestMasks
}

struct TPlayerProfile {
  1: optional string id
  2: optional string name
  3: optional string title  // a title's id
  4: optional i32 level
  5: optional list<TPlayerProfileCharacter> characters
  6: optional account_progress.TPlayerProfileAlliance alliance
  7: optional profile_requests.TPlayerProfileLeague league
  8: optional TPlayerProfilePvp pvp
  9: optional TPlayerProfileQuests quests
  10: optional i32 arenaVictories
  11: optional bool lookingForAlliance
  12: optional TPlayerProfileArenaLeague arenaLeague
}

struct TPlayerProfileResponse {
  1: optional TPlayerProfile playerProfile
}
