#include "source/Battle/BattleReplay.h"

#include "engine/core/Error.h"
#include "source/Battle/BattleUtils.h"

namespace Quib::Battle {

std::shared_ptr<BattleUtils::ITraceableNotifier> BattleUtils::Trace::Notifier;

std::string ScoringRuleResult::ToString() const { Engine::NotBuilt("ScoringRuleResult::ToString"); }
std::string ScoringRulesResult::ToString() const { Engine::NotBuilt("ScoringRulesResult::ToString"); }
std::string BattleResult::ToString() const { Engine::NotBuilt("BattleResult::ToString"); }
std::string BattleValidationResult::ToString() const { Engine::NotBuilt("BattleValidationResult::ToString"); }
std::string BattleGenerationResult::ToString() const { Engine::NotBuilt("BattleGenerationResult::ToString"); }
BattleUtils::TraceElement::TraceElement(std::shared_ptr<ITraceableNotifier> notifier, const std::string& traceMessage) {
  Engine::NotBuilt("BattleUtils::TraceElement::TraceElement");
}
BattleUtils::TraceElement::~TraceElement() { Engine::NotBuilt("BattleUtils::TraceElement::~TraceElement"); }
void BattleUtils::TraceElement::AddTag(const std::string& tagId, const std::string& tagMessage) {
  Engine::NotBuilt("BattleUtils::TraceElement::AddTag");
}
void BattleUtils::TraceElement::SetException(const std::exception& exception) {
  Engine::NotBuilt("BattleUtils::TraceElement::SetException");
}
std::unique_ptr<BattleUtils::TraceElement> BattleUtils::Trace::StartTrace(const std::string& traceMessage) {
  Engine::NotBuilt("BattleUtils::Trace::StartTrace");
}
BattleValidationResult BattleUtils::BattleIsValidWithScoringRule(const BattleValidationData& battleValidationData) {
  Engine::NotBuilt("BattleUtils::BattleIsValidWithScoringRule");
}
BattleValidationResult BattleUtils::BattleIsValidWithScoringRule(std::shared_ptr<BattleInstance> battleInstance,
                                                                 std::deque<BattleValidationInput> battleInputs,
                                                                 bool forceLogResult) {
  Engine::NotBuilt("BattleUtils::BattleIsValidWithScoringRule");
}
BattleGenerationResult BattleUtils::GenerateBattle(const BattleGenerationData& battleGenerationData,
                                                   bool forceLogResult) {
  Engine::NotBuilt("BattleUtils::GenerateBattle");
}
std::vector<ScoringRuleResult> BattleUtils::ToScoringRuleResults(const ScoringModule& scoringModule) {
  Engine::NotBuilt("BattleUtils::ToScoringRuleResults");
}
void BattleUtils::ToScoringRuleMap(const ScoringModule& scoringModule, std::map<std::string, int32_t>& leftScoring,
                                   std::map<std::string, int32_t>& rightScoring) {
  Engine::NotBuilt("BattleUtils::ToScoringRuleMap");
}
void BattleUtils::LogWithBattleLogger(std::string_view title, std::string_view message,
                                      BattleInstance* battleInstance) {
  Engine::NotBuilt("BattleUtils::LogWithBattleLogger");
}
void BattleUtils::LogErrorWithBattleLogger(std::string_view message, BattleInstance* battleInstance) {
  Engine::NotBuilt("BattleUtils::LogErrorWithBattleLogger");
}

}  // namespace Quib::Battle
