#pragma once

#include <deque>
#include <optional>

#include "sdk/ruleengine/PredicateEvaluation.h"

namespace Kestrix::RuleEngine {

// Evaluates rules, and stores those that wait for events.
class PredicateService : public Engine::Object,
                         public IPredicateApi,
                         public IPredicateDebugApi,
                         public IPredicateNamespaceApi,
                         public IReactivePredicateApi {
 public:
  bool Eval(const std::string& predicate) override;
  Engine::OrderedMap<std::string, bool> EvalIndividualRules(const std::string& predicate) override;
  std::vector<std::string> ExtractConditions(const std::string& predicate) override;

  void AddNamespaceProcessor(const std::string& namespaceKey, Engine::Ref<INamespaceProcessor> processor) override;

  void AddPredicate(const std::string& predicate, DeepLink deeplink) override;
  void AddPredicate(const std::string& predicate, Engine::Callback<void()> action) override;
  void AddPredicate(const std::string& predicate, Engine::Callback<void(const EventMetaData&)> action) override;
  void EvalAllPredicates(const EventMetaData& eventMetaData = {}) override;

 private:
  struct ReactivePredicate {
    explicit ReactivePredicate(std::string predicate) : Predicate(std::move(predicate)) {}
    std::string Predicate;
    std::optional<Node> Tree;  // parsed on first use
    std::optional<RuleEngine::DeepLink> DeepLink;
    Engine::Callback<void(const EventMetaData&)> Action;
  };

  ReactivePredicate& Find(const std::string& predicate);
  bool Holds(const std::string& predicate, std::optional<Node>& tree) const;
  static void Fire(const ReactivePredicate& predicate, const EventMetaData& eventMetaData);

  NamespaceProcessors _processors;
  std::deque<ReactivePredicate> _predicates;  // entries are never removed
};

}  // namespace Kestrix::RuleEngine
