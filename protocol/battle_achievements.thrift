// Optional goals inside one battle.
namespace * quib.protocol.battle_achievements

include "item_drops.thrift"

// The fields common to all types of achievements.
struct TBaseBattleAchievement {
  1: optional map<string, list<item_drops.TItemDrop>> difficultyRewardMap  // keys: difficulties, named as in the event
  2: optional map<string, string> localizationKeyMap  // by role: "TITLE", "DESCRIPTION"
  3: optional string ribbonImage  // downloaded
  4: optional string ribbonColor  // hexadecimal
}

struct TScoreBattleAchievement {
  1: optional string id
  2: optional i32 scoreToBeat  // reaching it is enough
  3: optional TBaseBattleAchievement baseInfo
}

// Certain characters must fight for the attackers.
struct TToonRequirementBattleAchievement {
  1: optional string id
  2: optional list<string> toons
  3: optional bool mustSurvive
  4: optional TBaseBattleAchievement baseInfo
}

// Completed by an effect of a skill that names injectableSkill.
struct TInjectableBattleAchievement {
  1: optional string id
  2: optional string injectableSkill
  3: optional TBaseBattleAchievement baseInfo
}

// Exactly one of the three should be set. If several are set, the score achievement takes precedence, then the
// injectable one.
struct TBattleAchievement {
  1: optional TScoreBattleAchievement scoreBattleAchievement
  2: optional TToonRequirementBattleAchievement toonRequirementBattleAchievement
  3: optional TInjectableBattleAchievement injectableBattleAchievement
}
