// The types of crates, and the rules of the battles for them.
namespace * quib.protocol.crates

include "assets.thrift"
include "campaign_stages.thrift"
include "zaph_stages.thrift"

enum TECrateRarity {
  WOOD = 0,
  SILVER = 1,
  GOLD = 2,
  DIAMOND = 3,
}

// The characters allowed on one side of a battle.
struct TBrawlCharacterRestrictions {
  1: optional list<campaign_stages.TCharacterRestriction> characterRestrictionList
  2: optional list<campaign_stages.TCharacterRestrictionLocalization> characterRestrictionLocalizationList
  3: optional string mandatoryLocalization  // describes the slots that must be filled
}

struct TTotemSkillEntry {
  1: optional string skillReference
  2: optional string skillDescriptionLocalizationKeyOverride  // empty: the skill's own description
}

// An object in the battle scene that gives skills to the attackers.
struct TTotem {
  1: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
  2: optional list<TTotemSkillEntry> skillEntryList
  3: optional map<assets.TEAssetType, string> assetsMap  // BATTLE_TOTEM and BATTLE_TOTEM_IMAGE
  4: optional string injectedSkill  // in arena tournaments, the only skill given
  5: optional list<string> highlightedTags  // of characters, in arena tournaments
}

struct TCrate {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional i64 timeToOpenMillis
  6: optional i32 costToInstantOpen  // not used: the price is in the recipe for instant opening
  7: optional double stealingBonusPercentage
  8: optional TECrateRarity rarity
  9: optional string rewardReference
  10: optional i64 assignToBankTimeoutMillis
  11: optional map<assets.TEAssetType, string> assetsMap
  12: optional string tier  // a localization key; empty: "crate_tier_1"
  13: optional string hashReference  // its rewards
  14: optional map<string, string> localizationKeysMap
  15: optional TBrawlCharacterRestrictions attackersRestrictions
  16: optional list<zaph_stages.TRecommendedCharacter> recommendedAttackers
  17: optional TBrawlCharacterRestrictions defendersRestrictions
  18: optional list<zaph_stages.TRecommendedCharacter> recommendedDefenders
  19: optional TTotem totem
}

struct TListCrateResponse {
  1: optional list<TCrate> crateList
}
