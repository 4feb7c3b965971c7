#include "source/Features/BattleModes/ScoringRulesThriftParser.h"

#include "protocol/arena_scoring.h"
#include "source/Battle/Score/ScoringRules.h"
#include "source/Features/BattleModes/CharacterRestrictionThriftParser.h"

namespace Quib {

using Rule = std::shared_ptr<Battle::IScoringRule>;

static Battle::CharacterScoreRestriction For(const std::vector<Client::TCharacterRestrictionRule>& characters) {
  return Battle::CharacterScoreRestriction(CharacterRestrictionThriftParser::Parse(characters));
}

static Rule RuleOf(const Client::TScoringRule& record) {
  using namespace Battle;
  if (record.InjectableScoringRule.IsSet()) {
    const auto& rule = *record.InjectableScoringRule;
    return std::make_shared<InjectableScoringRule>(rule.Id, rule.LocalizationKey, rule.BattleFeedbackLocalizationKey,
                                                   rule.Points, rule.InjectableSkill, rule.InjectOnlyOnce,
                                                   For(rule.Attackers));
  }
  if (record.TeamPowerMultiplierScoringRule.IsSet()) {
    const auto& rule = *record.TeamPowerMultiplierScoringRule;
    return std::make_shared<TeamPowerMultiplierScoringRule>(rule.Id, rule.LocalizationKey, rule.Points, rule.TeamPower);
  }
  if (record.AbsoluteHpLeftScoringRule.IsSet()) {
    const auto& rule = *record.AbsoluteHpLeftScoringRule;
    return std::make_shared<AbsoluteHpLeftScoringRule>(rule.Id, rule.LocalizationKey, rule.HpAbsolute, rule.Points,
                                                       For(rule.Attackers));
  }
  if (record.BattleTurnsScoringRule.IsSet()) {
    const auto& rule = *record.BattleTurnsScoringRule;
    return std::make_shared<BattleTurnsScoringRule>(rule.Id, rule.LocalizationKey, rule.Points, rule.MinTurns,
                                                    rule.MaxTurns);
  }
  if (record.HpLeftScoringRule.IsSet()) {
    const auto& rule = *record.HpLeftScoringRule;
    return std::make_shared<HpLeftScoringRule>(rule.Id, rule.LocalizationKey, rule.HpPercentage, rule.Points,
                                               For(rule.Attackers));
  }
  if (record.DamageDealScoringRule.IsSet()) {
    const auto& rule = *record.DamageDealScoringRule;
    return std::make_shared<DamageScoringRule>(rule.Id, rule.LocalizationKey, rule.Damage, rule.Points,
                                               For(rule.Attackers), For(rule.Defenders));
  }
  if (record.KnockOutScoringRule.IsSet()) {
    const auto& rule = *record.KnockOutScoringRule;
    return std::make_shared<KnockoutScoringRule>(rule.Id, rule.LocalizationKey, rule.Points, For(rule.Attackers),
                                                 For(rule.Defenders));
  }
  if (record.SurviveScoringRule.IsSet()) {
    const auto& rule = *record.SurviveScoringRule;
    return std::make_shared<SurvivorScoringRule>(rule.Id, rule.LocalizationKey, rule.Points, For(rule.Attackers));
  }
  return nullptr;
}

std::vector<Rule> ScoringRulesThriftParser::Parse(const std::vector<Client::TScoringRule>& rules) {
  std::vector<Rule> parsed;
  for (const Client::TScoringRule& rule : rules) parsed.push_back(RuleOf(rule));
  return parsed;
}

}  // namespace Quib
