// Which content belongs to a client's version, and the variables of a player's segment.
namespace * quib.protocol.content_versions

// The names, in lower case, are used in file names.
enum TEGameContentType {
  BUNDLE = 0,
  LOCALIZATION = 1,
  TUTORIAL = 2,
  CHARACTER_SKILLS = 3,
  CHARACTER_STATS = 4,
  LOW_RESOLUTION_BUNDLE = 5,
  BATTLE_HISTORY_CDN_PATH = 6,
  LOCALIZATION_LIVEOPS = 7,
}

struct TGetGameContentVersionConfigRequest {
  1: optional string clientVersion
}

struct TGameContentInfo {
  1: optional string clientVersion
  2: optional string cdnPath  // a host, without scheme
  3: optional map<TEGameContentType, string> gameContentVersion  // a path for BATTLE_HISTORY_CDN_PATH
}

struct TGetGameContentVersionConfigResponse {
  1: optional TGameContentInfo gameContentInfo
}

struct TGetPlayerVariablesRequest {
  1: optional string halvorToken (secret = "true")  // the device's token for analytics
}

struct TListPlayerVariablesResponse {
  1: optional map<string, string> segmentationVariables  // by name, upper case
}

struct TGetSegmentationVersionResponse {
  // Version of the fixed campaigns: the client keeps them until this version or that of the catalogue changes.
  1: optional string version
}
