#pragma once

#include <cstdint>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/core/Type.h"

// Decides which characters count for a scoring rule, or may enter an arena.

namespace Quib::Battle {

struct IRestrictedCharacter {
  virtual ~IRestrictedCharacter() = default;
  virtual const std::string& GameItemId() const = 0;
  virtual int32_t Level() const = 0;
  virtual int32_t Quality() const = 0;
  virtual int32_t Evolution() const = 0;
};

ENUM(ECharacterRestrictionAttribute, Level, Rank, TuneUp)

struct CharacterAttributeRestriction {
  ECharacterRestrictionAttribute RestrictedAttribute = ECharacterRestrictionAttribute::Level;
  int32_t MinAttributeValue = 0;
  int32_t MaxAttributeValue = -1;  // negative: no upper bound
};

struct CharacterRestrictionRule {
  std::unordered_set<std::string> RelatedCharacters;  // empty: any
  std::vector<CharacterAttributeRestriction> Restrictions;
  std::string LocalizationKey;
  int32_t MinQuantity = 0;  // how many of a team must match

  CharacterRestrictionRule(const std::vector<std::string>& characters, int32_t minQuantity,
                           std::vector<CharacterAttributeRestriction> restrictions, std::string localizationKey);
};

class RestrictedCharacterRuleValidator {  // one character, one rule
 public:
  bool CharacterMatchesTheRule = false;
  void Validate(const CharacterRestrictionRule& rule, const IRestrictedCharacter& character);
  static int32_t GetAttributeValue(const IRestrictedCharacter& character, ECharacterRestrictionAttribute attribute);
};

class RestrictedCharacterRulesListValidator {  // one character, every rule
 public:
  bool CharacterMatchesAllRules = false;
  void Validate(const std::vector<CharacterRestrictionRule>& rules, const IRestrictedCharacter& character);
};

class RestrictedCharactersListValidator {  // a team, every rule's quantity
 public:
  bool HasPassed = false;
  virtual ~RestrictedCharactersListValidator() = default;
  void Validate(const std::vector<CharacterRestrictionRule>& rules,
                const std::vector<const IRestrictedCharacter*>& characters,
                int32_t totalAvailableCharactersMinQuantity);

 protected:
  virtual void AddEntryRequirement(const CharacterRestrictionRule& rule, bool hasPassed);  // called for each rule
};

class CharacterScoreRestriction {
 public:
  explicit CharacterScoreRestriction(std::vector<CharacterRestrictionRule> characterRestrictionRules);
  bool Restricts(const IRestrictedCharacter& character) const;  // true if it doesn't count
  bool Restricts(const std::vector<const IRestrictedCharacter*>& characters) const;

 private:
  std::vector<CharacterRestrictionRule> _characterRestrictionRules;
};

struct ArenaEntryRequirement {
  std::string LocalizedText;
  bool HasPassed = false;
};

}  // namespace Quib::Battle
