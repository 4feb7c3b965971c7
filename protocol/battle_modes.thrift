// Battle modes, and the fixed settings of a stage's battle: the scene, its own attackers, and limits for the player's.
namespace * quib.protocol.battle_modes

include "assets.thrift"
include "battle_parameters.thrift"
include "model_references.thrift"

enum TEBattleSceneType {
  DEFAULT = 0,
  ZAPH = 1,
}

struct TBattleModes {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional list<model_references.TSinglePrioritizedModelReference> battleModesReferences  // its campaigns; lower weights are shown first
}

struct TListBattleModesResponse {
  1: optional list<TBattleModes> battleModesList
}

// A character that a stage puts into the player's team.
struct TPredefinedAttacker {
  1: optional string characterId
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional i32 promotion
  6: optional map<i32, i32> boostMap  // stat boost type → ten-thousandths
  7: optional list<battle_parameters.TBattleGadget> battleGadgetList
  8: optional battle_parameters.TBattleGadgetSet battleGadgetSet
}

// The range into which the stats of the player's characters are moved for a stage. A negative value means no limit; an
// absent one counts as 0.
struct TPredefinedStats {
  1: optional i32 minLevel
  2: optional i32 maxLevel
  3: optional i32 minQuality
  4: optional i32 maxQuality
  5: optional i32 minEvolution
  6: optional i32 maxEvolution
  7: optional i32 minPromotion
  8: optional i32 maxPromotion
  9: optional map<i32, map<string, i32>> statBoostsMinAndMax  // stat boost type → "lowerBound", "upperBound" in ten-thousandths
  10: optional string boostsDescription  // localization key
}

struct TBattleScene {
  1: optional TEBattleSceneType sceneType
  2: optional map<assets.TEAssetType, string> assetMap
  3: optional map<string, string> localizationKeyMap
}
