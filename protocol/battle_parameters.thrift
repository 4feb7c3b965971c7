// The initial state of a battle, defined by the server: both teams, their gadgets and the scoring rules. Stat maps go
// from a type of stat boost to an amount in ten-thousandths (500 is 0.05). The types are: 0 attack, 1 defense, 2
// health, 3 speed, 4 piercing, 5 critical damage, 6 critical defense, 7 debuff resistance, 8 debuff accuracy.
namespace * quib.protocol.battle_parameters

include "arena_scoring.thrift"
include "battle_achievements.thrift"

struct TBattleGadget {
  1: optional string rarityId
  2: optional string setId
  3: optional i32 level
  4: optional map<i32, i32> stats
  5: optional i32 primaryStatType
}

// The bonus of a character for wearing gadgets of the same set.
struct TBattleGadgetSet {
  1: optional string setId
  2: optional i32 quantity  // gadgets of the set worn
  3: optional list<string> activatedInjectableSkills
  4: optional map<i32, i32> activatedStats
}

// A fighter. The server sends its initial state; after the battle, the client returns it with power, stats and damage.
struct TBattleCharacter {
  1: optional string identifier  // id in the catalogue
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional i32 priority  // place in the team, from 0
  6: optional bool boss
  // The character's first region in the catalogue, which the game uses in battles. In the text form it comes before
  // displayAttributes.
  8: optional string regionIdentifier
  7: optional map<i32, i32> displayAttributes
  9: optional string behavior  // the strategy used when the computer controls it
  10: optional map<i32, i32> boostMap
  11: optional map<i32, i32> statsValues  // whole numbers by character stat: 2 health, 3 attack, 4 defense, 5 speed
  12: optional i32 power
  13: optional i32 lostHp
  14: optional bool isAlive
  15: optional i32 promotion
  16: optional list<TBattleGadget> gadgets
  17: optional list<TBattleGadgetSet> gadgetSets
}

// A skill given to a whole team.
struct TInjectedSkill {
  1: optional string injectedSkill
  2: optional string localizationKey
}

struct TBattleParameters {
  1: optional string battleId
  2: optional i32 seed  // the server replays the battle from it
  3: optional list<TBattleCharacter> attackers
  4: optional list<TBattleCharacter> defenders
  5: optional list<string> injectableSkills
  6: optional list<arena_scoring.TScoringRule> scoringRules
  7: optional list<TInjectedSkill> attackerInjectedSkills  // includes those of the stage, the crate or the totem
  8: optional list<TInjectedSkill> defenderInjectedSkills
  9: optional list<battle_achievements.TBattleAchievement> achievements
}
