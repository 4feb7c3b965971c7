#include "sdk/ruleengine/PredicateService.h"

#include "engine/core/Log.h"
#include "sdk/core/CorePackage.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "sdk/ruleengine/ConditionExtraction.h"

namespace Kestrix::RuleEngine {

namespace {
bool IsBlank(const std::string& text) { return text.find_first_not_of(" \t\r\n\f\v") == std::string::npos; }

void Report(const std::string& predicate) {
  if (auto reporter = ErrorReporter::ErrorReporterPackage::ErrorReporterApi) {
    reporter->ReportException(std::current_exception(), "[RULE-ENGINE]", {{"predicate", predicate}});
  }
}
}  // namespace

bool PredicateService::Eval(const std::string& predicate) {
  std::optional<Node> tree;
  return Holds(predicate, tree);
}

bool PredicateService::Holds(const std::string& predicate, std::optional<Node>& tree) const {
  if (IsBlank(predicate)) return true;
  try {
    if (!tree) tree = RuleEnginePredicateParser::Parse(predicate);
    return AsBoolean(Evaluate(*tree, _processors));
  } catch (...) {
    Report(predicate);
    return false;
  }
}

Engine::OrderedMap<std::string, bool> PredicateService::EvalIndividualRules(const std::string& predicate) {
  Engine::OrderedMap<std::string, bool> results;
  for (const std::string& condition : ExtractConditions(predicate)) results[condition] = Eval(condition);
  return results;
}

std::vector<std::string> PredicateService::ExtractConditions(const std::string& predicate) {
  if (IsBlank(predicate)) return {};
  try {
    return RuleEngine::ExtractConditions(RuleEnginePredicateParser::Parse(predicate));
  } catch (...) {
    Report(predicate);
    return {};
  }
}

void PredicateService::AddNamespaceProcessor(const std::string& namespaceKey,
                                             Engine::Ref<INamespaceProcessor> processor) {
  _processors[namespaceKey] = std::move(processor);
}

void PredicateService::AddPredicate(const std::string& predicate, DeepLink deeplink) {
  Find(predicate).DeepLink = std::move(deeplink);
}

void PredicateService::AddPredicate(const std::string& predicate, Engine::Callback<void()> action) {
  AddPredicate(predicate, [action = std::move(action)](const EventMetaData&) { action(); });
}

void PredicateService::AddPredicate(const std::string& predicate, Engine::Callback<void(const EventMetaData&)> action) {
  Find(predicate).Action = std::move(action);
}

PredicateService::ReactivePredicate& PredicateService::Find(const std::string& predicate) {
  auto found = std::ranges::find(_predicates, predicate, &ReactivePredicate::Predicate);
  return found == _predicates.end() ? _predicates.emplace_back(predicate) : *found;
}

void PredicateService::EvalAllPredicates(const EventMetaData& eventMetaData) {
  const size_t count = _predicates.size();  // predicates added by a callback start with the next event
  for (size_t i = 0; i < count; ++i) {
    ReactivePredicate& predicate = _predicates[i];
    if (Holds(predicate.Predicate, predicate.Tree)) Fire(predicate, eventMetaData);
  }
}

void PredicateService::Fire(const ReactivePredicate& predicate, const EventMetaData& eventMetaData) {
  try {
    if (!predicate.DeepLink) return predicate.Action(eventMetaData);
    if (auto broadcaster = CorePackage::DeepLinkBroadcaster) broadcaster->NotifyDeeplink(predicate.DeepLink->Url);
  } catch (...) { Engine::Log::WriteException("PredicateService::Fire"); }
}

}  // namespace Kestrix::RuleEngine
