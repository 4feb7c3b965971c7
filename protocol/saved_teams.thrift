// The player's saved teams, and the last teams used in each game mode. Characters are in slot order; an empty text is
// an empty slot.
namespace * quib.protocol.saved_teams

struct TPlayerTeam {
  1: optional string id
  2: optional i8 priority  // the position in the player's list, from 0
  3: optional list<string> characterIds
  4: optional string name
  5: optional string badge  // an icon tag or the path of a badge
  6: optional string teamConfigId  // the TTeamConfig it was copied from
}

struct TPlayerTeamResponse {
  1: optional list<string> characterIds
}

struct TCampaignTeams {
  1: optional map<string, TPlayerTeamResponse> attackPerAct
}

struct TZaphTeams {
  1: optional map<string, TPlayerTeamResponse> attackPerEvent
}

struct TArenaTeams {
  1: optional map<string, TPlayerTeamResponse> attackPerEvent  // by tournament
  2: optional map<string, TPlayerTeamResponse> defensePerEvent
}

struct TBrawlTeams {
  1: optional TPlayerTeamResponse attack
  2: optional map<string, TPlayerTeamResponse> defensePerBank  // by the bank's catalogue item
}

struct TEnduranceTowerTeams {
  1: optional map<string, TPlayerTeamResponse> attackPerTower
}

struct AllianceWarMapInfo {
  1: optional map<string, TPlayerTeamResponse> attackPerNode
  2: optional map<string, TPlayerTeamResponse> defensePerNode
}

struct TAllianceWarTeams {
  1: optional map<string, AllianceWarMapInfo> teamsPerMap  // by war group
}
