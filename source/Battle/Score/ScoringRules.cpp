#include "source/Battle/Score/ScoringRules.h"

#include <cstdio>

#include "engine/core/Error.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

static int32_t CheckDivisor(int32_t divisor, const char* complaint, bool namesValue = true) {
  if (divisor == 0) std::puts(namesValue ? (std::string(complaint) + "0").c_str() : complaint);
  return divisor;
}

AbsoluteHpLeftScoringRule::AbsoluteHpLeftScoringRule(std::string id, std::string locKey, int32_t hpAbsolute,
                                                     int32_t scorePerAbsolute, ScoreRestriction characterRestriction)
    : ScoringRuleOf(ScoreType::AbsoluteHpLeft, std::move(id), std::move(locKey), scorePerAbsolute),
      _hpAbsolute(CheckDivisor(hpAbsolute, "Invalid hpValue for absolute HP left scoring rule: ")),
      _characterScoreRestriction(std::move(characterRestriction)) {}

BattleTurnsScoringRule::BattleTurnsScoringRule(std::string id, std::string locKey, int32_t points, int32_t minTurns,
                                               int32_t maxTurns)
    : ScoringRuleOf(ScoreType::BattleTurns, std::move(id), std::move(locKey), points),
      MinTurns(minTurns),
      MaxTurns(maxTurns) {}

DamageScoringRule::DamageScoringRule(std::string id, std::string locKey, int32_t damageThreshold,
                                     int32_t scorePerThreshold, ScoreRestriction attackerRestriction,
                                     ScoreRestriction defenderRestriction)
    : ScoringRuleOf(ScoreType::Damage, std::move(id), std::move(locKey), scorePerThreshold),
      _damageThreshold(CheckDivisor(damageThreshold, "Invalid damage threshold for damage scoring rule", false)),
      _attackerScoreRestriction(std::move(attackerRestriction)),
      _defenderScoreRestriction(std::move(defenderRestriction)) {}

HpLeftScoringRule::HpLeftScoringRule(std::string id, std::string locKey, int32_t hpPercentage,
                                     int32_t scorePerPercentage, ScoreRestriction characterRestriction)
    : ScoringRuleOf(ScoreType::HpLeft, std::move(id), std::move(locKey), scorePerPercentage),
      _hpPercentage(CheckDivisor(hpPercentage, "Invalid hpPercentage for HP left scoring rule: ")),
      _characterScoreRestriction(std::move(characterRestriction)) {}

InjectableScoringRule::InjectableScoringRule(std::string id, std::string locKey, std::string battleFeedbackLocKey,
                                             int32_t points, std::string injectableSkill, bool injectOnlyOnce,
                                             ScoreRestriction characterRestriction)
    : ScoringRuleOf(ScoreType::Injectable, std::move(id), std::move(locKey), points),
      InjectableSkill(std::move(injectableSkill)),
      InjectOnlyOnce(injectOnlyOnce),
      _battleFeedbackLocalizationKey(std::move(battleFeedbackLocKey)),
      _characterScoreRestriction(std::move(characterRestriction)) {}

KnockoutScoringRule::KnockoutScoringRule(std::string id, std::string locKey, int32_t scorePerKo,
                                         ScoreRestriction attackerRestriction, ScoreRestriction defenderRestriction)
    : ScoringRuleOf(ScoreType::Knockout, std::move(id), std::move(locKey), scorePerKo),
      _attackerScoreRestriction(std::move(attackerRestriction)),
      _defenderScoreRestriction(std::move(defenderRestriction)) {}

SurvivorScoringRule::SurvivorScoringRule(std::string id, std::string locKey, int32_t scorePerSurvivor,
                                         ScoreRestriction survivorScoreRestriction)
    : ScoringRuleOf(ScoreType::Survivor, std::move(id), std::move(locKey), scorePerSurvivor),
      _survivorScoreRestriction(std::move(survivorScoreRestriction)) {}

TeamPowerMultiplierScoringRule::TeamPowerMultiplierScoringRule(std::string id, std::string locKey, int32_t powerAmount,
                                                               int32_t percentagePerAmount)
    : ScoringRuleOf(ScoreType::TeamPowerMultiplier, std::move(id), std::move(locKey),
                    CheckDivisor(powerAmount, "Invalid power value for Team Power Multiplier scoring rule: ")),
      _percentagePerAmount(percentagePerAmount) {}

void AbsoluteHpLeftScoringRule::Score(ScoringRuleData& scoringRuleData) {
  Engine::NotBuilt("AbsoluteHpLeftScoringRule::Score");
}
void BattleTurnsScoringRule::Score(ScoringRuleData& scoringRuleData) {
  Engine::NotBuilt("BattleTurnsScoringRule::Score");
}
void DamageScoringRule::Score(ScoringRuleData& scoringRuleData) { Engine::NotBuilt("DamageScoringRule::Score"); }
int32_t DamageScoringRule::GetScore(int32_t damage) const { Engine::NotBuilt("DamageScoringRule::GetScore"); }
void HpLeftScoringRule::Score(ScoringRuleData& scoringRuleData) { Engine::NotBuilt("HpLeftScoringRule::Score"); }
void InjectableScoringRule::Score(ScoringRuleData& scoringRuleData) {
  Engine::NotBuilt("InjectableScoringRule::Score");
}
bool InjectableScoringRule::IsScorable(const VadovCharacter& character) const {
  return !_characterScoreRestriction || !_characterScoreRestriction->Restricts(character);
}
void KnockoutScoringRule::Score(ScoringRuleData& scoringRuleData) { Engine::NotBuilt("KnockoutScoringRule::Score"); }
void SurvivorScoringRule::Score(ScoringRuleData& scoringRuleData) { Engine::NotBuilt("SurvivorScoringRule::Score"); }
void TeamPowerMultiplierScoringRule::Score(ScoringRuleData& scoringRuleData) {
  Engine::NotBuilt("TeamPowerMultiplierScoringRule::Score");
}

}  // namespace Quib::Battle
