#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

// Evaluates rules from the publisher's services about the player, the device and events in the game:
//   User:player.level >= 10 AND Device:OSName IN ["Android","iOS"]
// Main thread only.
namespace Kestrix::RuleEngine {

using RuleValue = Engine::Any;  // none, bool, double, std::string or std::vector<std::string>

// Evaluates the names of one namespace: for "User:player.level", the processor for "User" gets the rest as the key.
struct INamespaceProcessor {
  virtual ~INamespaceProcessor() = default;
  virtual RuleValue Process(const std::string& key) = 0;  // empty if unknown
};
// Converts all numbers to double, which rules use: an integer 12 wouldn't equal a rule's 12.
struct GenericNamespaceProcessor : Engine::Object, INamespaceProcessor {
  static bool IsNumber(const RuleValue& value);
  RuleValue Process(const std::string& key) final;

 protected:
  virtual RuleValue Get(const std::string& key) = 0;
};

struct DeepLink {
  std::string Url;
  Engine::OrderedMap<std::string, std::string> Metadata = {};

  DeepLink& WithMetadata(const std::string& key, const std::string& value);
  std::string ToText() const;
};

// The event that triggered a rule: "event_name", "event_time" and the event's parameters.
class EventMetaData {
 public:
  EventMetaData() = default;
  explicit EventMetaData(Engine::ValueMap data) : _data(std::move(data)) {}
  void Add(const std::string& key, RuleValue value) { _data.Add(key, std::move(value)); }
  void AddAll(const Engine::ValueMap& data);  // known keys keep their values
  RuleValue GetData(const std::string& key) const;

 private:
  Engine::ValueMap _data;
};

// A rule that can't be evaluated is reported and counts as false; an empty one is true.
struct IPredicateApi {
  virtual ~IPredicateApi() = default;
  virtual bool Eval(const std::string& predicate) = 0;
};

// Rules that are evaluated for each event. Each has one link and one action, the latest ones set; if there is a link,
// the action isn't run.
struct IReactivePredicateApi {
  virtual ~IReactivePredicateApi() = default;
  virtual void AddPredicate(const std::string& predicate, DeepLink deeplink) = 0;
  virtual void AddPredicate(const std::string& predicate, Engine::Callback<void()> action) = 0;
  virtual void AddPredicate(const std::string& predicate, Engine::Callback<void(const EventMetaData&)> action) = 0;
  virtual void EvalAllPredicates(const EventMetaData& eventMetaData = {}) = 0;
};

struct IPredicateNamespaceApi {
  virtual ~IPredicateNamespaceApi() = default;
  // Replaces the previous one. The caller remains the owner of the processor.
  virtual void AddNamespaceProcessor(const std::string& namespaceKey, Engine::Ref<INamespaceProcessor> processor) = 0;
};

// Splits a rule into its conditions, to show which of them are true.
struct IPredicateDebugApi {
  virtual ~IPredicateDebugApi() = default;
  virtual Engine::OrderedMap<std::string, bool> EvalIndividualRules(const std::string& predicate) = 0;
  virtual std::vector<std::string> ExtractConditions(const std::string& predicate) = 0;
};

struct RuleEnginePackage {
  // None until the package has started.
  static inline Engine::Ref<IReactivePredicateApi> ReactivePredicateApi;
  static inline Engine::Ref<IPredicateApi> PredicateApi;
  static inline Engine::Ref<IPredicateDebugApi> PredicateDebugApi;
  static inline Engine::Ref<IPredicateNamespaceApi> PredicateNamespaceApi;
  static void Init();
};

}  // namespace Kestrix::RuleEngine
