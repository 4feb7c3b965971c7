#include "source/Battle/Score/CharacterRestrictions.h"

#include <algorithm>
#include <utility>

#include "engine/core/Log.h"

namespace Quib::Battle {

CharacterRestrictionRule::CharacterRestrictionRule(const std::vector<std::string>& characters, int32_t minQuantity,
                                                   std::vector<CharacterAttributeRestriction> restrictions,
                                                   std::string localizationKey)
    : RelatedCharacters(characters.begin(), characters.end()),
      Restrictions(std::move(restrictions)),
      LocalizationKey(std::move(localizationKey)),
      MinQuantity(minQuantity) {}

void RestrictedCharactersListValidator::AddEntryRequirement(const CharacterRestrictionRule&, bool) {}

CharacterScoreRestriction::CharacterScoreRestriction(std::vector<CharacterRestrictionRule> characterRestrictionRules)
    : _characterRestrictionRules(std::move(characterRestrictionRules)) {}

static bool IsWithin(const CharacterAttributeRestriction& restriction, const IRestrictedCharacter& character) {
  int32_t value = RestrictedCharacterRuleValidator::GetAttributeValue(character, restriction.RestrictedAttribute);
  return value >= restriction.MinAttributeValue &&
         (restriction.MaxAttributeValue < 0 || value <= restriction.MaxAttributeValue);
}

void RestrictedCharacterRuleValidator::Validate(const CharacterRestrictionRule& rule,
                                                const IRestrictedCharacter& character) {
  bool isRelated = rule.RelatedCharacters.empty() || rule.RelatedCharacters.contains(character.GameItemId());
  CharacterMatchesTheRule = isRelated && std::ranges::all_of(rule.Restrictions, [&](const auto& restriction) {
                              return IsWithin(restriction, character);
                            });
}

int32_t RestrictedCharacterRuleValidator::GetAttributeValue(const IRestrictedCharacter& character,
                                                            ECharacterRestrictionAttribute attribute) {
  switch (attribute) {
    case ECharacterRestrictionAttribute::Level:
      return character.Level();
    case ECharacterRestrictionAttribute::Rank:
      return character.Quality();
    case ECharacterRestrictionAttribute::TuneUp:
      return character.Evolution();
  }
  Engine::Log::Error("Invalid ECharacterRestrictionAttribute: " + Engine::EnumName(attribute));
  return 0;
}

void RestrictedCharacterRulesListValidator::Validate(const std::vector<CharacterRestrictionRule>& rules,
                                                     const IRestrictedCharacter& character) {
  CharacterMatchesAllRules = std::ranges::all_of(rules, [&](const CharacterRestrictionRule& rule) {
    RestrictedCharacterRuleValidator validator;
    validator.Validate(rule, character);
    return validator.CharacterMatchesTheRule;
  });
}

void RestrictedCharactersListValidator::Validate(const std::vector<CharacterRestrictionRule>& rules,
                                                 const std::vector<const IRestrictedCharacter*>& characters,
                                                 int32_t totalAvailableCharactersMinQuantity) {
  HasPassed = true;
  if (rules.empty()) return;
  int32_t total = 0;  // a character that matches two rules counts twice
  for (const CharacterRestrictionRule& rule : rules) {
    auto matching = int32_t(std::ranges::count_if(characters, [&](const IRestrictedCharacter* character) {
      RestrictedCharacterRuleValidator validator;
      validator.Validate(rule, *character);
      return validator.CharacterMatchesTheRule;
    }));
    bool isEnough = matching >= rule.MinQuantity;
    if (isEnough) total += matching;
    HasPassed &= isEnough;
    AddEntryRequirement(rule, isEnough);
  }
  HasPassed &= total >= totalAvailableCharactersMinQuantity;
}

bool CharacterScoreRestriction::Restricts(const IRestrictedCharacter& character) const {
  RestrictedCharacterRulesListValidator validator;
  validator.Validate(_characterRestrictionRules, character);
  return !validator.CharacterMatchesAllRules;
}

bool CharacterScoreRestriction::Restricts(const std::vector<const IRestrictedCharacter*>& characters) const {
  RestrictedCharactersListValidator validator;
  validator.Validate(_characterRestrictionRules, characters, 0);
  return !validator.HasPassed;
}

}  // namespace Quib::Battle
