#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Any.h"
#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

ENUM(ScoreType, Damage = 1, Knockout = 2, Survivor = 4, HpLeft = 8, BattleTurns = 16, AbsoluteHpLeft = 32,
     TeamPowerMultiplier = 64, Injectable = 128)
FLAGS(ScoreType)

struct IScoringRule;

// Points that a rule gave. Its texts belong to the rule.
struct ScoreOutcome : BaseEffectOutcome {
  static constexpr OutcomeKinds Kinds = KindsOf(EOutcomeKind::ScoreOutcome);
  int32_t Amount;
  std::string_view LocKey, SmallLocKey, Tag;
  int32_t Priority = 0;
  ScoreType Type;

  ScoreOutcome(ScoreType scoreType, std::string_view locKey, std::string_view smallLocKey, int32_t amount,
               const BaseEffect* effect, VadovCharacter& perpetrator)
      : BaseEffectOutcome(EOutcomeKind::ScoreOutcome, effect, perpetrator, perpetrator),
        Amount(amount),
        LocKey(locKey),
        SmallLocKey(smallLocKey),
        Tag(locKey),
        Type(scoreType) {}
};

// The input of a scoring rule, and the list for its points.
struct ScoringRuleData {
  EVadovFlowState VadovFlowState;
  VadovContext& Context;
  OutcomeView EvaluatedOutcomes;
  const OutcomeList& FilteredEvaluatedOutcomes;  // the outcomes that the player's side caused
  BattlePooledList<ScoreOutcome*>& GeneratedScoreOutcomes;

  void AddScore(ScoreType scoreType, std::string_view locKey, std::string_view smallLocKey, int32_t amount,
                const BaseEffect* effect, VadovCharacter& perpetrator);
};

// Counts the score of one battle. It works with copies of the rules, so that one rule can serve many battles.
class ScoringModule {
 public:
  int32_t TotalScore = 0;  // never below 0
  int32_t AttackerScore = 0;
  int32_t DefenderScore = 0;
  Engine::OrderedMap<const IScoringRule*, std::vector<ScoreOutcome*>> ScoreMap;
  std::vector<std::shared_ptr<IScoringRule>> ScoringRules;  // the team power multiplier last

  explicit ScoringModule(const std::vector<std::shared_ptr<IScoringRule>>& rules);
  void ResetScores();
  void HandleScores(EVadovFlowState vadovFlowState, VadovContext& vadovContext);

 private:
  void AddScore(ScoreOutcome& outcome, VadovContext& context);

  OutcomeKinds _countedOutcomes = 0;  // by any rule
};

}  // namespace Quib::Battle
