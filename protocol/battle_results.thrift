// The data that the server needs to replay and verify a battle.
namespace * quib.protocol.battle_results

include "battle_parameters.thrift"

enum TEVadovTeam {
  Undefined = 0,
  Team1 = 1,
  Team2 = 2,
}

enum TBattleFinishFlow {
  REGULAR = 0,
  FORFEIT = 1,
}

// A skill used on a target of the defending side.
struct TBattleInput {
  1: optional TEVadovTeam vadovTeam  // the target's
  2: optional string characterId  // the target
  3: optional string skillId
}

// Left is the attacking side, right the defending one.
struct TBattleResult {
  1: optional string battleId
  2: optional i32 stars  // 0: lost
  3: optional list<TBattleInput> battleInputs  // in the order they were played
  4: optional map<string, i32> leftScoring  // by scoring rule
  5: optional map<string, i32> rightScoring
  6: optional map<string, i32> leftTeamPowers  // by character
  7: optional map<string, i32> rightTeamPowers
  8: optional list<battle_parameters.TBattleCharacter> poweredLeftTeam
  9: optional list<battle_parameters.TBattleCharacter> poweredRightTeam
  10: optional TBattleFinishFlow finishFlow = TBattleFinishFlow.REGULAR
  11: optional list<string> achievements  // the completed ones, in the order of completion
}

// The client's own replay of a battle that the server found invalid.
struct TClientBattleLog {
  1: optional binary fileData  // gzip of UTF-8 text
  2: optional string playerId
  3: optional string battleId
}
