#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_set>
#include <utility>

#include "source/Battle/Score/CharacterRestrictions.h"
#include "source/Battle/Score/ScoringModule.h"

namespace Quib::Battle {

struct IScoringRule {
  const OutcomeKinds CountedOutcomes;  // what the rule gives points for before the battle's end

  explicit IScoringRule(OutcomeKinds countedOutcomes) : CountedOutcomes(countedOutcomes) {}
  virtual ~IScoringRule() = default;
  virtual ScoreType Type() const = 0;
  virtual const std::string& Id() const = 0;
  virtual const std::string& ScoringRuleLocalizationKey() const = 0;
  virtual void Score(ScoringRuleData& scoringRuleData) = 0;
  virtual int32_t Points() const = 0;
  virtual void Reset() = 0;
  virtual std::shared_ptr<IScoringRule> Clone() const = 0;  // for one battle
};

// The base of all scoring rules.
template <class Rule>
class ScoringRuleOf : public IScoringRule {
 public:
  ScoreType Type() const override { return _type; }
  const std::string& Id() const override { return _id; }
  const std::string& ScoringRuleLocalizationKey() const override { return _localizationKey; }
  int32_t Points() const override { return _points; }
  void Reset() override {}
  std::shared_ptr<IScoringRule> Clone() const override {
    return std::make_shared<Rule>(static_cast<const Rule&>(*this));
  }

 protected:
  ScoringRuleOf(ScoreType type, std::string id, std::string localizationKey, int32_t points,
                OutcomeKinds countedOutcomes = 0)
      : IScoringRule(countedOutcomes),
        _type(type),
        _id(std::move(id)),
        _localizationKey(std::move(localizationKey)),
        _points(points) {}

 private:
  ScoreType _type;
  std::string _id, _localizationKey;
  int32_t _points;
};

using ScoreRestriction = std::optional<CharacterScoreRestriction>;  // empty: everybody counts

class AbsoluteHpLeftScoringRule : public ScoringRuleOf<AbsoluteHpLeftScoringRule> {
 public:
  AbsoluteHpLeftScoringRule(std::string id, std::string locKey, int32_t hpAbsolute, int32_t scorePerAbsolute,
                            ScoreRestriction characterRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;

 private:
  int32_t _hpAbsolute;
  ScoreRestriction _characterScoreRestriction;
};

class BattleTurnsScoringRule : public ScoringRuleOf<BattleTurnsScoringRule> {
 public:
  const int32_t MinTurns;
  const int32_t MaxTurns;  // -1: no upper bound
  BattleTurnsScoringRule(std::string id, std::string locKey, int32_t points, int32_t minTurns, int32_t maxTurns);
  void Score(ScoringRuleData& scoringRuleData) override;
};

class DamageScoringRule : public ScoringRuleOf<DamageScoringRule> {
 public:
  DamageScoringRule(std::string id, std::string locKey, int32_t damageThreshold, int32_t scorePerThreshold,
                    ScoreRestriction attackerRestriction, ScoreRestriction defenderRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;
  int32_t GetScore(int32_t damage) const;

 private:
  int32_t _damageThreshold;
  ScoreRestriction _attackerScoreRestriction, _defenderScoreRestriction;
};

class HpLeftScoringRule : public ScoringRuleOf<HpLeftScoringRule> {
 public:
  HpLeftScoringRule(std::string id, std::string locKey, int32_t hpPercentage, int32_t scorePerPercentage,
                    ScoreRestriction characterRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;

 private:
  int32_t _hpPercentage;  // in hundredths of a percent
  ScoreRestriction _characterScoreRestriction;
};

// A rule whose skill is given to the attackers. The effects of that skill score the points.
class InjectableScoringRule : public ScoringRuleOf<InjectableScoringRule> {
 public:
  const std::string InjectableSkill;
  const bool InjectOnlyOnce;
  InjectableScoringRule(std::string id, std::string locKey, std::string battleFeedbackLocKey, int32_t points,
                        std::string injectableSkill, bool injectOnlyOnce, ScoreRestriction characterRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;
  bool HasCharacterRestrictions() const { return _characterScoreRestriction.has_value(); }
  bool IsScorable(const VadovCharacter& character) const;

 private:
  std::string _battleFeedbackLocalizationKey;
  ScoreRestriction _characterScoreRestriction;
};

class KnockoutScoringRule : public ScoringRuleOf<KnockoutScoringRule> {
 public:
  KnockoutScoringRule(std::string id, std::string locKey, int32_t scorePerKo, ScoreRestriction attackerRestriction,
                      ScoreRestriction defenderRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;
  void Reset() override { _alreadyGrantedPointTargets.clear(); }

 private:
  ScoreRestriction _attackerScoreRestriction, _defenderScoreRestriction;
  std::unordered_set<std::string> _alreadyGrantedPointTargets;
};

class SurvivorScoringRule : public ScoringRuleOf<SurvivorScoringRule> {
 public:
  SurvivorScoringRule(std::string id, std::string locKey, int32_t scorePerSurvivor,
                      ScoreRestriction survivorScoreRestriction);
  void Score(ScoringRuleData& scoringRuleData) override;

 private:
  ScoreRestriction _survivorScoreRestriction;
};

class TeamPowerMultiplierScoringRule : public ScoringRuleOf<TeamPowerMultiplierScoringRule> {
 public:
  TeamPowerMultiplierScoringRule(std::string id, std::string locKey, int32_t powerAmount, int32_t percentagePerAmount);
  void Score(ScoringRuleData& scoringRuleData) override;

 private:
  int32_t _percentagePerAmount;
};

}  // namespace Quib::Battle
