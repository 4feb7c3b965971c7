#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

// Rules that the publisher's services write about the player, the device and what happens in the game:
//   User:player.level >= 10 AND Device:OSName IN ["Android","iOS"]
// All of it belongs to the main thread.
namespace Kestrix::RuleEngine {

using RuleValue = Engine::Any;  // none, bool, double, std::string or std::vector<std::string>

// What stands behind the first half of a name: "User" of "User:player.level", with the rest as the key.
struct INamespaceProcessor {
  virtual ~INamespaceProcessor() = default;
  virtual RuleValue Process(const std::string& key) = 0;  // none: not known
};
// Turns all numbers into doubles, as rules have them: an integer 12 doesn't equal theirs.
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

// An event of the game, as those hear of it whose rule it meets: "event_name", "event_time" and its parameters.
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

// A rule that can't be evaluated is reported and counts as false; a blank one is true.
struct IPredicateApi {
  virtual ~IPredicateApi() = default;
  virtual bool Eval(const std::string& predicate) = 0;
};

// Rules that are asked for each event. Each has one link and one action, the newest; with a link the action rests.
struct IReactivePredicateApi {
  virtual ~IReactivePredicateApi() = default;
  virtual void AddPredicate(const std::string& predicate, DeepLink deeplink) = 0;
  virtual void AddPredicate(const std::string& predicate, Engine::Callback<void()> action) = 0;
  virtual void AddPredicate(const std::string& predicate, Engine::Callback<void(const EventMetaData&)> action) = 0;
  virtual void EvalAllPredicates(const EventMetaData& eventMetaData = {}) = 0;
};

struct IPredicateNamespaceApi {
  virtual ~IPredicateNamespaceApi() = default;
  // In place of the one before. Whoever makes the processor keeps it.
  virtual void AddNamespaceProcessor(const std::string& namespaceKey, Engine::Ref<INamespaceProcessor> processor) = 0;
};

// Takes a rule apart, to show which of its conditions hold.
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
