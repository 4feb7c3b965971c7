// The player's titles, settings, level and name history; a profile's league; the current terms of service.
namespace * quib.protocol.profile_requests

struct TPlayerTitles {
  1: optional string id
  2: optional list<string> availableTitles
}

struct TGetPlayerTitlesResponse {
  1: optional TPlayerTitles playerTitles
  2: optional string activeTitle
}

struct TListPlayerTitlesResponse {
  1: optional list<TPlayerTitles> playerTitlesList
}

struct TChangePlayerActiveTitleRequest {
  1: optional string playerId
  2: optional string newTitle
}

struct TPlayerSettings {
  1: optional string id
  2: optional bool notificationsEnabled
}

struct TListPlayerSettingsResponse {
  1: optional list<TPlayerSettings> playerSettingsList
}

// The game requests each new level (ProcessUpgradePlayerLevelRecipe), since only the response tells what the level
// unlocks.
struct TPlayerAccountProgression {
  1: optional string id
  2: optional i32 currentLevelExperience  // gained within the level
  3: optional i32 totalExperience
  4: optional i16 level
}

struct TListPlayerAccountProgressionResponse {
  1: optional list<TPlayerAccountProgression> playerAccountProgressionList
}

struct TPlayerNameStatus {
  1: optional string id
  2: optional i32 currentNameChanges
  3: optional list<string> nameHistory
  4: optional i64 firstNameChangeTimestamp
}

struct TPlayerProfileRequest {
  1: optional string playerIdentifier
}

struct TPlayerProfileLeague {
  1: optional string id
  2: optional i32 position
  3: optional i32 currentTrophies
  4: optional i32 highestTrophies
}

struct TTermsOfServiceResponse {
  1: optional string tOfSVersion
}
