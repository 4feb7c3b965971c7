// Conditions for characters, and how many matching characters a team needs.
namespace * quib.protocol.character_restrictions

enum TECharacterUpgradeType {
  LEVEL = 0,
  RANK = 1,
  TUNE = 2,
}

struct TCharacterAttributeRange {
  1: optional i32 minimum
  2: optional i32 maximum  // inclusive; negative: no limit
}

struct TCharacterAttributeRestriction {
  1: optional TCharacterAttributeRange characterAttributeRange  // absent: every value
  2: optional TECharacterUpgradeType characterAttribute
}

struct TCharacterRestrictionRule {
  1: optional list<string> relatedCharacters  // empty: every character
  2: optional list<TCharacterAttributeRestriction> characterRestrictionRules  // a character must meet all of them
  3: optional i32 minQuantity
  4: optional string localizationKey  // {0} is minQuantity
}
