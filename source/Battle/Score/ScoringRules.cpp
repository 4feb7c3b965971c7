#include "source/Battle/Score/ScoringRules.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "source/Battle/Model/VadovModel.h"

namespace Quib::Battle {

static int32_t CheckDivisor(int32_t divisor, const char* complaint, bool namesValue = true) {
  if (divisor == 0) Engine::Log::Error(std::string(complaint) + (namesValue ? "0" : ""));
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
    : ScoringRuleOf(ScoreType::Damage, std::move(id), std::move(locKey), scorePerThreshold,
                    DamageOutcome::Kinds | DamageOverTimeOutcome::Kinds),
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
    : ScoringRuleOf(ScoreType::Injectable, std::move(id), std::move(locKey), points, ScorePointsOutcome::Kinds),
      InjectableSkill(std::move(injectableSkill)),
      InjectOnlyOnce(injectOnlyOnce),
      _battleFeedbackLocalizationKey(std::move(battleFeedbackLocKey)),
      _characterScoreRestriction(std::move(characterRestriction)) {}

KnockoutScoringRule::KnockoutScoringRule(std::string id, std::string locKey, int32_t scorePerKo,
                                         ScoreRestriction attackerRestriction, ScoreRestriction defenderRestriction)
    : ScoringRuleOf(ScoreType::Knockout, std::move(id), std::move(locKey), scorePerKo, KnockoutOutcome::Kinds),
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

// `pointsPerUnit` for each whole `unit` of the value. A unit of 0 gives no points.
static int32_t GetPoints(int32_t value, int32_t unit, int32_t pointsPerUnit) {
  return unit == 0 ? 0 : int32_t(int64_t(value) / unit * pointsPerUnit);
}

static bool IsAllowed(const ScoreRestriction& restriction, const IRestrictedCharacter& character) {
  return !restriction || !restriction->Restricts(character);
}

// The team of the first fighter who isn't knocked out. If there is none, logs a message and returns Undefined.
static EVadovTeam FindWinner(const VadovModel& model) {
  auto standing = std::ranges::find_if(model.AllCharacters, &VadovCharacter::IsAlive);
  EVadovTeam winner = standing == model.AllCharacters.end() ? EVadovTeam::Undefined : (*standing)->Team;
  if (winner == EVadovTeam::Undefined) model.MessageRouter.RaiseLogMessage("Invalid winning team!");
  return winner;
}

void AbsoluteHpLeftScoringRule::Score(ScoringRuleData& scoringRuleData) {
  if (scoringRuleData.VadovFlowState != EVadovFlowState::BattleEnd) return;
  for (VadovCharacter* character : scoringRuleData.Context.VadovModel.Team1) {
    if (!IsAllowed(_characterScoreRestriction, *character)) continue;
    int32_t amount = GetPoints(character->Stats.Health.CurrentValue(), _hpAbsolute, Points());
    if (amount < 1) continue;
    scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_absolute_hp_left", amount, nullptr,
                             *character);
  }
}

void BattleTurnsScoringRule::Score(ScoringRuleData& scoringRuleData) {
  if (scoringRuleData.VadovFlowState != EVadovFlowState::BattleEnd) return;
  const VadovModel& model = scoringRuleData.Context.VadovModel;
  if (FindWinner(model) != EVadovTeam::Team1) return;
  if (model.TurnCount < MinTurns || (MaxTurns != -1 && model.TurnCount > MaxTurns)) return;
  scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_battle_turns", Points(), nullptr,
                           *model.AllCharacters.front());
}

static int32_t GetDamage(const BaseEffectOutcome& outcome) {
  if (const auto* hit = outcome.As<DamageOutcome>()) return hit->Delta;
  const auto* lasting = outcome.As<DamageOverTimeOutcome>();
  return lasting ? lasting->Damage : 0;
}

void DamageScoringRule::Score(ScoringRuleData& scoringRuleData) {
  for (const BaseEffectOutcome* outcome : scoringRuleData.FilteredEvaluatedOutcomes) {
    int32_t damage = GetDamage(*outcome);
    if (damage < 1 || !IsAllowed(_attackerScoreRestriction, *outcome->Perpetrator) ||
        !IsAllowed(_defenderScoreRestriction, *outcome->Target)) {
      continue;
    }
    int32_t amount = GetScore(damage);
    if (amount < 1) continue;
    scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_default_damage", amount,
                             outcome->OriginatingEffect, *outcome->Perpetrator);
  }
}

int32_t DamageScoringRule::GetScore(int32_t damage) const { return GetPoints(damage, _damageThreshold, Points()); }

void HpLeftScoringRule::Score(ScoringRuleData& scoringRuleData) {
  if (scoringRuleData.VadovFlowState != EVadovFlowState::BattleEnd) return;
  for (VadovCharacter* character : scoringRuleData.Context.VadovModel.Team1) {
    if (!IsAllowed(_characterScoreRestriction, *character)) continue;
    int32_t percent = (character->Stats.Health.CurrentPercent() * CustomFloat(100)).ToInt();
    int32_t amount = GetPoints(int32_t(int64_t(percent) * 100), _hpPercentage, Points());
    if (amount < 1) continue;
    scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_hp_left", amount, nullptr, *character);
  }
}

void InjectableScoringRule::Score(ScoringRuleData& scoringRuleData) {
  for (const BaseEffectOutcome* outcome : scoringRuleData.EvaluatedOutcomes) {
    const auto* points = outcome->As<ScorePointsOutcome>();
    if (!points || points->RelatedSkill != InjectableSkill) continue;
    auto amount = int32_t(int64_t(points->Power.ToInt()) * Points());
    if (amount == 0) continue;
    scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), _battleFeedbackLocalizationKey, amount, nullptr,
                             *scoringRuleData.Context.VadovModel.Team1.front());
  }
}

bool InjectableScoringRule::IsScorable(const VadovCharacter& character) const {
  return IsAllowed(_characterScoreRestriction, character);
}

// A knockout by lasting damage is credited to the fighter who dealt most of it in this step.
static VadovCharacter* FindDealer(const OutcomeList& outcomes, const VadovCharacter& target) {
  std::vector<std::pair<VadovCharacter*, int64_t>> dealers;
  for (const BaseEffectOutcome* outcome : outcomes) {
    const auto* damage = outcome->As<DamageOverTimeOutcome>();
    if (!damage || damage->Target != &target) continue;
    auto known = std::ranges::find(dealers, damage->Perpetrator, &std::pair<VadovCharacter*, int64_t>::first);
    if (known == dealers.end()) known = dealers.insert(known, {damage->Perpetrator, 0});
    known->second += damage->Damage;
  }
  auto best = std::ranges::max_element(dealers, {}, &std::pair<VadovCharacter*, int64_t>::second);
  return best == dealers.end() ? nullptr : best->first;
}

void KnockoutScoringRule::Score(ScoringRuleData& scoringRuleData) {
  std::vector<const KnockoutOutcome*> byLastingDamage;
  auto isGranted = [&](const KnockoutOutcome& knockout) {
    return _alreadyGrantedPointTargets.contains(knockout.Target->UniqueId);
  };
  auto grant = [&](const KnockoutOutcome& knockout, VadovCharacter& winner) {
    scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_default_knockout", Points(),
                             knockout.OriginatingEffect, winner);
    _alreadyGrantedPointTargets.insert(knockout.Target->UniqueId);
  };
  for (const BaseEffectOutcome* outcome : scoringRuleData.FilteredEvaluatedOutcomes) {
    const auto* knockout = outcome->As<KnockoutOutcome>();
    if (!knockout || knockout->Target->Team != EVadovTeam::Team2 || isGranted(*knockout)) continue;
    if (!IsAllowed(_attackerScoreRestriction, *knockout->Perpetrator) ||
        !IsAllowed(_defenderScoreRestriction, *knockout->Target) || !knockout->OriginatingEffect) {
      continue;
    }
    const auto* status = knockout->OriginatingEffect->As<StatusEffectUnit>();
    if (knockout->OriginatingEffect->As<DamageEffect>()) {
      grant(*knockout, *knockout->Perpetrator);
    } else if (status && status->StatusEffectType == EStatusEffectType::DamageOverTime) {
      byLastingDamage.push_back(knockout);
    }
  }
  for (const KnockoutOutcome* knockout : byLastingDamage) {
    if (isGranted(*knockout)) continue;
    VadovCharacter* dealer = FindDealer(scoringRuleData.FilteredEvaluatedOutcomes, *knockout->Target);
    if (dealer) grant(*knockout, *dealer);
  }
}

void SurvivorScoringRule::Score(ScoringRuleData& scoringRuleData) {
  if (scoringRuleData.VadovFlowState != EVadovFlowState::BattleEnd) return;
  const VadovModel& model = scoringRuleData.Context.VadovModel;
  if (FindWinner(model) != EVadovTeam::Team1) return;
  std::vector<const IRestrictedCharacter*> survivors;
  VadovCharacter* first = nullptr;
  for (VadovCharacter* character : model.Team1) {
    if (!character->IsAlive()) continue;
    if (!first) first = character;
    survivors.push_back(character);
  }
  if (_survivorScoreRestriction && _survivorScoreRestriction->Restricts(survivors)) return;
  scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_default_survivor", Points(), nullptr,
                           *first);
}

void TeamPowerMultiplierScoringRule::Score(ScoringRuleData& scoringRuleData) {
  if (scoringRuleData.VadovFlowState != EVadovFlowState::BattleEnd) return;
  const VadovModel& model = scoringRuleData.Context.VadovModel;
  int64_t power = 0;
  for (const VadovCharacter* character : model.Team1) power += character->Power;
  CustomFloat percent(GetPoints(int32_t(power), Points(), _percentagePerAmount));
  int32_t amount = (percent / 100 * CustomFloat(model.ScoringModule->TotalScore)).ToInt();
  if (amount < 1) return;
  scoringRuleData.AddScore(Type(), ScoringRuleLocalizationKey(), "scoring_rule_team_power_multiplier", amount, nullptr,
                           *model.Team1.front());
}

}  // namespace Quib::Battle
