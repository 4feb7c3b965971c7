#include "source/Battle/Score/ScoringModule.h"

#include <algorithm>

#include "engine/core/Error.h"
#include "source/Battle/Score/ScoringRules.h"

namespace Quib::Battle {

ScoringModule::ScoringModule(const std::vector<std::shared_ptr<IScoringRule>>& rules) {
  for (const auto& rule : rules) {
    if (rule) ScoringRules.push_back(rule->Clone());
  }
  auto isMultiplier = [](const auto& rule) { return rule->Type() == ScoreType::TeamPowerMultiplier; };
  auto multiplier = std::ranges::find_if(ScoringRules, isMultiplier);
  if (multiplier != ScoringRules.end()) std::swap(*multiplier, ScoringRules.back());
}

void ScoringRuleData::AddScore(ScoreType scoreType, const std::string& locKey, const std::string& smallLocKey,
                               int32_t amount, const BaseEffect* effect, VadovCharacter& perpetrator) {
  Engine::NotBuilt("ScoringRuleData::AddScore");
}
void ScoringModule::ResetScores() { Engine::NotBuilt("ScoringModule::ResetScores"); }
void ScoringModule::HandleScores(EVadovFlowState vadovFlowState, VadovContext& vadovContext) {
  Engine::NotBuilt("ScoringModule::HandleScores");
}
void ScoringModule::AddScore(ScoreOutcome& outcome, VadovContext& context) {
  Engine::NotBuilt("ScoringModule::AddScore");
}

}  // namespace Quib::Battle
