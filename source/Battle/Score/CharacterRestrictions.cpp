#include "source/Battle/Score/CharacterRestrictions.h"

#include <utility>

#include "engine/core/Error.h"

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

void RestrictedCharacterRuleValidator::Validate(const CharacterRestrictionRule& rule,
                                                const IRestrictedCharacter& character) {
  Engine::NotBuilt("RestrictedCharacterRuleValidator::Validate");
}
int32_t RestrictedCharacterRuleValidator::GetAttributeValue(const IRestrictedCharacter& character,
                                                            ECharacterRestrictionAttribute attribute) {
  Engine::NotBuilt("RestrictedCharacterRuleValidator::GetAttributeValue");
}
void RestrictedCharacterRulesListValidator::Validate(const std::vector<CharacterRestrictionRule>& rules,
                                                     const IRestrictedCharacter& character) {
  Engine::NotBuilt("RestrictedCharacterRulesListValidator::Validate");
}
void RestrictedCharactersListValidator::Validate(const std::vector<CharacterRestrictionRule>& rules,
                                                 const std::vector<const IRestrictedCharacter*>& characters,
                                                 int32_t totalAvailableCharactersMinQuantity) {
  Engine::NotBuilt("RestrictedCharactersListValidator::Validate");
}
bool CharacterScoreRestriction::Restricts(const IRestrictedCharacter& character) const {
  Engine::NotBuilt("CharacterScoreRestriction::Restricts");
}
bool CharacterScoreRestriction::Restricts(const std::vector<const IRestrictedCharacter*>& characters) const {
  Engine::NotBuilt("CharacterScoreRestriction::Restricts");
}

}  // namespace Quib::Battle
