// The characters of the catalogue, and the limits for all of them.
namespace * quib.protocol.characters

include "assets.thrift"
include "item_common.thrift"

enum TECharacterAttributeType {
  ATTACK = 0,
  DEFENSE = 1,
  COMEBACK = 2,
  CRITICAL = 3,
}

// The growth of an attribute between two levels.
struct TCharacterAttributeBehaviour {
  1: optional i32 lowerLevel
  2: optional i32 upperLevel
  3: optional i32 lowerQualityStartValue
  4: optional i32 lowerQualityEndValue
  5: optional i32 upperQualityStartValue
  6: optional i32 upperQualityEndValue
}

// An active skill.
struct TCharacterVadov {
  1: optional string vadovReference
  2: optional i32 unlockStars
  3: optional i32 maxPower
  4: optional i32 minPower
}

struct TCharacterPassive {
  1: optional string passiveReference
  2: optional i32 unlockStars
  3: optional string vadovReference  // the active skill it belongs to
}

struct TCharacter {
  1: optional string id  // battle data are found by it
  2: optional string name  // models and texts are found by it
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<string> relatedRegionList  // only the first one is used
  6: optional string experienceReference  // a rewarded level curve
  7: optional item_common.TEItemRarityQualifier rarity  // here UNCOMMON means legendary, the highest
  8: optional map<TECharacterAttributeType, list<TCharacterAttributeBehaviour>> attributesMap
  9: optional string evolutionReference
  10: optional list<TCharacterVadov> pranksList
  11: optional list<TCharacterPassive> passivesList
  // Keys are the evolution levels at which the looks begin, the first at 1. The second look uses the template NAME_2.
  12: optional map<i32, string> evolutionSkinsMap
  13: optional map<assets.TEAssetType, string> assetsMap
  14: optional string databaseName
  15: optional bool isUncollectable
  16: optional string experienceCurveHashReference
  17: optional list<string> relatedFamilyList
  18: optional list<string> relatedArchetypeList
  19: optional list<string> relatedRaceList
  20: optional list<string> relatedThemeList
  21: optional bool isBoss
  22: optional bool isOriginal
  // Server time in milliseconds from which the character can be sent on idle missions; absent: never.
  23: optional i64 sourceableTimestamp
}

struct TListCharacterResponse {
  1: optional list<TCharacter> characterList
}

struct TCharacterConfig {
  1: optional string id
  2: optional string name
  3: optional i16 maximumQuality
  4: optional i16 levelCap  // a player of a higher level lifts it
}

struct TListCharacterConfigResponse {
  1: optional list<TCharacterConfig> characterConfigList
}
