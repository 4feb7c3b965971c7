#include "source/Features/BattleModes/CharacterRestrictionThriftParser.h"

#include "protocol/character_restrictions.h"

namespace Quib {

using namespace Client;
using Attribute = Battle::ECharacterRestrictionAttribute;

static Battle::CharacterAttributeRestriction RestrictionOf(const TCharacterAttributeRestriction& record) {
  const TECharacterUpgradeType type = record.CharacterAttribute;
  Battle::CharacterAttributeRestriction restriction;
  restriction.RestrictedAttribute = type == TECharacterUpgradeType::LEVEL  ? Attribute::Level
                                    : type == TECharacterUpgradeType::RANK ? Attribute::Rank
                                                                           : Attribute::TuneUp;
  if (record.CharacterAttributeRange.IsSet()) {
    restriction.MinAttributeValue = record.CharacterAttributeRange->Minimum;
    restriction.MaxAttributeValue = record.CharacterAttributeRange->Maximum;
  }
  return restriction;
}

std::vector<Battle::CharacterRestrictionRule> CharacterRestrictionThriftParser::Parse(
    const std::vector<TCharacterRestrictionRule>& rules) {
  std::vector<Battle::CharacterRestrictionRule> parsed;
  for (const TCharacterRestrictionRule& rule : rules) {
    std::vector<Battle::CharacterAttributeRestriction> restrictions;
    for (const auto& record : rule.CharacterRestrictionRules) restrictions.push_back(RestrictionOf(record));
    parsed.emplace_back(rule.RelatedCharacters, rule.MinQuantity, std::move(restrictions), rule.LocalizationKey);
  }
  return parsed;
}

}  // namespace Quib
