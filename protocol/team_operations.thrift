// Reading, saving and deleting the player's teams.
namespace * quib.protocol.team_operations

include "assets.thrift"
include "saved_teams.thrift"
include "team_config.thrift"

struct TTeamsEvaluateRequest {
}

// The ready-made team that is featured now.
struct TTeamsEvaluateResponse {
  1: optional team_config.TTeamConfig teamConfig
  2: optional map<assets.TEAssetType, string> assetsMap
}

struct TTeamsGetRequest {
  1: optional bool wantConfig
}

struct TTeamsGetResponse {
  1: optional bool canAccessFeature  // if false, the other fields are ignored
  2: optional team_config.TTeamsGetConfigResponse config
  3: optional TTeamsEvaluateResponse evaluate
  4: optional list<saved_teams.TPlayerTeam> playerTeams
}

// A TPlayerTeam with only the fields that changed. Without an id it is a new team.
struct TTeamsSaveRequestEntry {
  1: optional string id
  2: optional i8 priority
  3: optional list<string> characterIds
  4: optional string name
  5: optional string badge
  6: optional string teamConfigId
}

struct TTeamsSaveRequest {
  1: optional list<TTeamsSaveRequestEntry> entries
}

struct TTeamsSaveResponse {
  1: optional list<saved_teams.TPlayerTeam> savedTeams
}

struct TTeamsDeleteRequest {
  1: optional list<string> teamIds
}

struct TTeamsDeleteResponse {
}

// The server uses the id -1 for this field; Thrift warns about it, but accepts it.
struct TPlayerTeamSinceRequest {
  -1: optional i64 retrieveTeamsSince  // server time in milliseconds
}

// Contains only the game modes whose teams have changed.
struct TPlayerTeamSinceResponse {
  1: optional i64 timeNow  // server time in milliseconds
  2: optional saved_teams.TZaphTeams zaph
  3: optional saved_teams.TAllianceWarTeams allianceWars
  4: optional saved_teams.TBrawlTeams brawl
  5: optional saved_teams.TCampaignTeams campaign
  6: optional saved_teams.TArenaTeams arena
  7: optional saved_teams.TEnduranceTowerTeams enduranceTower
}
