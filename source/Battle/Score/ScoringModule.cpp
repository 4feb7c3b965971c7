#include "source/Battle/Score/ScoringModule.h"

#include <algorithm>

#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

ScoringModule::ScoringModule(const std::vector<std::shared_ptr<IScoringRule>>& rules) {
  for (const auto& rule : rules) ScoringRules.push_back(rule ? rule->Clone() : nullptr);
  auto isMultiplier = [](const auto& rule) { return rule && rule->Type() == ScoreType::TeamPowerMultiplier; };
  auto multiplier = std::ranges::find_if(ScoringRules, isMultiplier);
  if (multiplier != ScoringRules.end()) std::swap(*multiplier, ScoringRules.back());
  std::erase(ScoringRules, nullptr);  // rules that don't score in battles; they only mattered for the order above
  for (const auto& rule : ScoringRules) _countedOutcomes |= rule->CountedOutcomes;
}

void ScoringRuleData::AddScore(ScoreType scoreType, std::string_view locKey, std::string_view smallLocKey,
                               int32_t amount, const BaseEffect* effect, VadovCharacter& perpetrator) {
  GeneratedScoreOutcomes.push_back(
      &Context.VadovModel.Arena.Make<ScoreOutcome>(scoreType, locKey, smallLocKey, amount, effect, perpetrator));
}

void ScoringModule::ResetScores() {
  for (const auto& rule : ScoringRules) rule->Reset();
}

void ScoringModule::HandleScores(EVadovFlowState vadovFlowState, VadovContext& vadovContext) {
  const OutcomeKinds happened = KindsIn(vadovContext.NewOutcomes);
  auto isDue = [&](OutcomeKinds countedOutcomes) {
    return vadovFlowState == EVadovFlowState::BattleEnd || (happened & countedOutcomes) != 0;
  };
  if (!isDue(_countedOutcomes)) return;
  OutcomeList ofAttackers;
  auto addIfOfAttacker = [&](BaseEffectOutcome* outcome) {
    if (outcome->Perpetrator->Team == EVadovTeam::Team1) ofAttackers.push_back(outcome);
  };
  for (BaseEffectOutcome* outcome : vadovContext.NewOutcomes) addIfOfAttacker(outcome);
  BattlePooledList<ScoreOutcome*> scores;
  for (const auto& rule : ScoringRules) {
    if (!isDue(rule->CountedOutcomes)) continue;
    scores.clear();
    ScoringRuleData data{vadovFlowState, vadovContext, vadovContext.NewOutcomes, ofAttackers, scores};
    rule->Score(data);
    for (ScoreOutcome* score : scores) {
      AddScore(*score, vadovContext);
      ScoreMap[rule.get()].push_back(score);
      vadovContext.NewOutcomes.push_back(score);
      addIfOfAttacker(score);
    }
  }
}

static int32_t Add(int32_t a, int32_t b) { return int32_t(int64_t(a) + b); }  // wraps around on overflow

void ScoringModule::AddScore(ScoreOutcome& outcome, VadovContext& context) {
  switch (outcome.Perpetrator->Team) {
    case EVadovTeam::Team1:
      AttackerScore = Add(AttackerScore, outcome.Amount);
      break;
    case EVadovTeam::Team2:
      DefenderScore = Add(DefenderScore, outcome.Amount);
      break;
    default:
      context.VadovModel.MessageRouter.RaiseLogMessage("Invalid score outcome:\n" + outcome.ToString());
  }
  TotalScore = std::max(0, Add(TotalScore, outcome.Amount));
}

}  // namespace Quib::Battle
