#include "sdk/ruleengine/PredicateService.h"

#include <gtest/gtest.h>

#include <cmath>
#include <functional>
#include <random>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "sdk/core/CorePackage.h"
#include "sdk/core/ProvidersApi.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"

using namespace Kestrix::RuleEngine;

namespace {
struct Reporter : Engine::Object, Kestrix::ErrorReporter::IErrorReporterApi {
  void Log(const std::string&, const std::string&, const Filter&) override {}
  void SetCustomData(const std::string&, const std::string&, const std::string&, const Filter&) override {}
  void ReportException(std::exception_ptr error, const std::string& context, const Engine::ValueMap& metadata,
                       const Filter&) override {
    EXPECT_EQ(context, "[RULE-ENGINE]");
    // Joins the rule and its error into one text. A report without its rule fails here, since at()
    // throws for a missing key.
    Reports.push_back(metadata.at("predicate").ToText() + ": " + Engine::ErrorText(error));
  }
  std::vector<std::string> Reports;
};

struct Broadcaster : Engine::Object, Kestrix::IDeepLinkBroadcaster {
  void NotifyDeeplink(const std::string& link) override { Links.push_back(link); }
  std::vector<std::string> Links;
};

struct Values : GenericNamespaceProcessor {
  RuleValue Get(const std::string& key) override { return Known[key]; }
  Engine::ValueMap Known;
};

// Returns an integer as it is. GenericNamespaceProcessor would convert it to a double.
struct PlainValues : Engine::Object, INamespaceProcessor {
  // The name doesn't matter: Plain:x is 12 just like User:level and differs from it only in its
  // type.
  RuleValue Process(const std::string&) override { return 12; }
};

struct PredicateServiceTest : testing::Test {
  PredicateServiceTest() {
    Engine::Log::SetEnabled(false);
    // The packages now refer to the objects of this fixture, so each test starts with empty lists
    // of reports and links.
    Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi = &_reporter;
    Kestrix::CorePackage::DeepLinkBroadcaster = &_broadcaster;
    _service.AddNamespaceProcessor("User", &_user);
    _service.AddNamespaceProcessor("Plain", &_plain);
    // One value for each type that a rule may meet: gold exceeds 32 bits, and odds is not a
    // number.
    _user.Known = {{"level", 12}, {"name", "Ann"},
                   {"vip", true}, {"gold", int64_t(5'000'000'000)},
                   {"odds", NAN}, {"tags", std::vector<std::string>{"new", "5"}},
                   {"half", 2.5f}};
  }

  // Unknown names have an empty value.
  Values _user;
  PlainValues _plain;
  Reporter _reporter;
  Broadcaster _broadcaster;
  // Declared last and thus destroyed first, while the processors that it was given by address
  // still exist.
  PredicateService _service;
};
}  // namespace

TEST_F(PredicateServiceTest, RulesAreEvaluated) {
  // An empty rule is true. A missing operand equals an empty value, so "User:no = " holds. Unlike
  // in C++, NaN equals itself here. IN compares texts, so 5 is found among tags that contain "5",
  // and a true flag matches "True". The right side of an OR isn't evaluated once the left is true,
  // so the unknown namespace in "true OR Nobody:x" does no harm.
  const char* trueOnes[] = {"",
                            " \n",
                            "true",
                            "TRUE",
                            "(true)",
                            "true = TRUE",
                            "(1 = 1) = true",
                            "false OR true",
                            "true OR false AND true",
                            "User:level <= 12 AND User:name != \"Bo\"",
                            "User:level >= 10 AND User:name = \"Ann\"",
                            "User:level = 12",
                            "User:gold > 4999999999",
                            "User:half = 2.5",
                            "User:vip",
                            "User:level > -4.99",
                            "Plain:x > 10",
                            "Plain:x != 12",
                            "User:no = User:nobody",
                            "User:odds = User:odds",
                            "User:tags = User:tags",
                            "\"b\" IN [\"a\",\"b\"]",
                            "User:name IN [\"Bo\", \"Ann\"]",
                            "User:name IN [\"Ann\"\"]",
                            "User:level IN [5, 12]",
                            "User:half IN [2.5]",
                            "5 IN User:tags",
                            "User:vip IN [\"True\"]",
                            "true OR Nobody:x",
                            "5 = 5 = true",
                            "User:no = ",
                            "\"\" IN [\"\"]"};
  for (const char* predicate : trueOnes) EXPECT_TRUE(_service.Eval(predicate)) << predicate;

  // AND and OR have the same rank and are read from left to right: "true OR true AND false" means
  // (true OR true) AND false, which is false, while C++ would give true. Equality needs the same
  // type: 5 is not "5", and the integer 12 of Plain:x is not the 12 of a rule, although both can
  // be ordered by size. NaN is neither above nor below 0.
  const char* falseOnes[] = {"false",
                             "true OR true AND false",
                             "User:name = \"ann\"",
                             "5 = \"5\"",
                             "5 > \"4\"",
                             "Plain:x = 12",
                             "User:no != User:nobody",
                             "User:no > 0",
                             "User:no IN [\"a\"]",
                             "User:odds > 0",
                             "User:odds <= 0",
                             "\"B\" IN [\"a\",\"b\"]",
                             "\"a\" IN []",
                             "\"a\" IN User:no",
                             "[\"a\"] = [\"a\"]",
                             "false AND Nobody:x",
                             "User:level = ",
                             "User:level < 12"};
  for (const char* predicate : falseOnes) EXPECT_FALSE(_service.Eval(predicate)) << predicate;

  // Shows that the false rules are valid and really false, since an invalid one would give false
  // as well.
  EXPECT_EQ(_reporter.Reports, std::vector<std::string>());
}

TEST_F(PredicateServiceTest, InvalidRulesAreReportedAndCountAsFalse) {
  // Some of these have a result that is not a flag, such as 5. Others use an unknown namespace;
  // its case matters, so user is not User. AND and OR need flags on both sides.
  const char* predicates[] = {
      "5", "User:no", "Nobody:x = 1", "user:level = 12", "User:no AND true", "1 OR true", "1 IN \"a\"", "#"};
  // A number of 400 digits is too large for a double, which ends near 1.8e308.
  std::string tooLong = std::string(400, '9') + " > 1";
  std::string tooDeep = std::string(1000, '(');
  for (std::string predicate : predicates) EXPECT_FALSE(_service.Eval(predicate)) << predicate;
  EXPECT_FALSE(_service.Eval(tooLong));
  EXPECT_FALSE(_service.Eval(tooDeep));
  // Each rule is reported exactly once: the eight above and the two long ones.
  ASSERT_EQ(_reporter.Reports.size(), std::size(predicates) + 2);
  EXPECT_EQ(_reporter.Reports[2], "Nobody:x = 1: ArgumentError: Invalid namespace processor :Nobody");
}

TEST_F(PredicateServiceTest, VeryLongRulesAreEvaluated) {
  std::string rule = "User:level > 1";
  // Gives 2500 comparisons and 2499 ANDs, together 4999 operators. The rule below has 5000 ANDs.
  for (int i = 0; i < 2499; ++i) rule += " AND User:level > 1";
  EXPECT_TRUE(_service.Eval(rule));
  std::string left = "true";
  for (int i = 0; i < 5000; ++i) left += " AND true";
  EXPECT_TRUE(_service.Eval(left));
  EXPECT_TRUE(_reporter.Reports.empty());
}

// A true rule has a true condition, and a false rule a false one. Invalid rules may have any value.
TEST_F(PredicateServiceTest, RandomRulesAreEvaluatedWithoutErrors) {
  std::mt19937 random(Engine::Random::Seed());
  const auto any = [&](const std::vector<std::string>& choices) { return choices[random() % choices.size()]; };
  // Writes a random rule. Each call passes on one level less, and at zero only a single value is
  // possible, so four levels give at most 16 values. It is a std::function because it calls
  // itself.
  const std::function<std::string(int32_t)> write = [&](int32_t levels) -> std::string {
    if (levels == 0 || random() % 4 == 0) {
      return any({"true", "FALSE", "5", "-2.5", "\"Ann\"", "[\"Ann\",\"5\"]", "[]", "Plain:x", "User:no", "User:tags",
                  "User:level", "User:vip", "Nobody:x"});
    }
    if (random() % 4 == 0) return "(" + write(levels - 1) + ")";
    return write(levels - 1) + any({" AND ", " OR ", "=", "!=", ">", ">=", "<", "<=", " IN "}) + write(levels - 1);
  };
  const int32_t rounds = std::getenv("LONG_RUNS") ? 1'000'000 : 10'000;
  // Stops at the first failure instead of repeating it thousands of times.
  for (int32_t round = 0; round < rounds && !HasFailure(); ++round) {
    std::string rule = write(4);
    // Emptied for each rule, as the check below applies only if this very rule was valid.
    _reporter.Reports.clear();
    const bool holds = _service.Eval(rule);
    if (_reporter.Reports.empty()) {
      const auto conditions = _service.EvalIndividualRules(rule);
      const auto isTrue = [](const auto& condition) { return condition.second; };
      // Conditions are joined only by AND and OR and never negated. So a rule can't be true if all
      // its conditions are false, nor false if all are true.
      EXPECT_TRUE(holds ? std::ranges::any_of(conditions, isTrue) : !std::ranges::all_of(conditions, isTrue)) << rule;
    }
    // Replaces up to three characters with a stray one or with nothing. The results don't matter;
    // the calls just have to return.
    rule.replace(random() % rule.size(), random() % 4, any({"", "(", ")", "[", "]", "\"", ",", "=", " AND ", "#"}));
    _service.Eval(rule);
    _service.EvalIndividualRules(rule);
  }
}

TEST_F(PredicateServiceTest, TheResultOfEachConditionIsKnown) {
  auto results =
      _service.EvalIndividualRules("User:level > 1 AND (User:level>1 OR Nobody:x = 1 OR User:name = \"Bo\")");
  // Four conditions are written, but two differ only in their blanks and share one entry.
  ASSERT_EQ(results.size(), 3u);
  // The results keep the order of the rule: sorted by name, Nobody:x would come first.
  EXPECT_EQ(results.begin()->first, "User:level > 1");
  EXPECT_TRUE(results.at("User:level > 1"));
  EXPECT_FALSE(results.at("Nobody:x = 1"));
  EXPECT_FALSE(results.at("User:name = \"Bo\""));
  EXPECT_TRUE(_service.EvalIndividualRules(" ").empty());
  // Leaves only the report of the next rule to be counted.
  _reporter.Reports.clear();
  EXPECT_TRUE(_service.EvalIndividualRules(std::string(1000, '(')).empty());
  EXPECT_EQ(_reporter.Reports.size(), 1u);
}

TEST_F(PredicateServiceTest, AnActionRunsEachTimeItsRuleIsTrue) {
  std::vector<std::string> calls;
  auto note = [&calls](std::string name) {
    return [&calls, name](const EventMetaData& event) { calls.push_back(name + event.GetData("event_name").ToText()); };
  };
  _service.AddPredicate("User:level > 10", note("replaced"));
  // The same rule again replaces its action, so "replaced" never appears in the calls.
  _service.AddPredicate("User:level > 10", note("high "));
  _service.AddPredicate("User:level > 20", note("very high "));
  _service.AddPredicate("Nobody:x", note("broken "));
  // This failure must not keep the action of the following rule from running.
  _service.AddPredicate("User:vip", [] { throw Engine::Error("a listener's own failure"); });
  _service.AddPredicate("User:name = \"Ann\"", [&] {
    calls.push_back("Ann");
    // True only in the first round, when "high win" and "Ann" are noted. The new rule isn't run in
    // the round that adds it, but only in the next.
    if (calls.size() == 2) _service.AddPredicate("true", note("new "));
  });

  EventMetaData event({{"event_name", "win"}});
  _service.EvalAllPredicates(event);
  EXPECT_EQ(calls, (std::vector<std::string>{"high win", "Ann"}));
  _user.Known["level"] = 30;
  _service.EvalAllPredicates();
  // This round has no event, so the names end without "win". Level 30 now fulfils the rule with 20
  // as well.
  EXPECT_EQ(calls, (std::vector<std::string>{"high win", "Ann", "high ", "very high ", "Ann", "new "}));
  // Nobody:x is reported once in each of the two rounds. The exception of the action is not among
  // the reports.
  EXPECT_EQ(_reporter.Reports.size(), 2u);
}

TEST_F(PredicateServiceTest, ALinkReplacesTheActionOfItsRule) {
  int actions = 0;
  _service.AddPredicate("true", [&] { ++actions; });
  _service.AddPredicate("true", DeepLink{"game://shop"}.WithMetadata("a", "1"));
  // The rule is true but has an empty action, which must be passed over without an error.
  _service.AddPredicate("1 = 1", Engine::Callback<void()>());
  _service.EvalAllPredicates();
  // The broadcaster gets the bare link, without the metadata a=1.
  EXPECT_EQ(_broadcaster.Links, std::vector<std::string>{"game://shop"});
  EXPECT_EQ(actions, 0);
}

TEST(EventMetaData, DataOfAnEventCannotBeOverwritten) {
  EventMetaData event;
  event.Add("event_name", "win");
  // AddAll passes over a name that is already there and adds the rest, whereas Add throws for it.
  event.AddAll({{"event_name", "loss"}, {"score", 3}});
  EXPECT_EQ(event.GetData("event_name"), RuleValue("win"));
  EXPECT_EQ(event.GetData("score"), RuleValue(3));
  EXPECT_THROW(event.Add("score", 4), Engine::DuplicateKeyError);
}

TEST(DeepLink, ADeepLinkKeepsTheOrderOfItsParameters) {
  DeepLink link{"game://shop?x=0"};
  link.WithMetadata("a", "1").WithMetadata("b", "2").WithMetadata("a", "3");
  // The link already has a parameter, so the others follow after an ampersand. Setting a again
  // changes its value to 3 but keeps its place before b.
  EXPECT_EQ(link.ToText(), "game://shop?x=0&a=3&b=2");
}

TEST(RuleEnginePackage, RulesAskTheGameOnceItProvidesPlayerData) {
  struct Player : Engine::Object, Kestrix::IAttributesProvider {
    Engine::Any Get(const std::string& key) override { return key == "player.level" ? Engine::Any(7) : Engine::Any(); }
    Engine::ValueMap GetAllAttributes() override { return {}; }
  } player;
  RuleEnginePackage::Init();
  EXPECT_FALSE(RuleEnginePackage::PredicateApi->Eval("User:player.level = 7"));
  // The provider is set after Init and still takes effect, so the package must look it up when a
  // rule is evaluated. The part after "User:" reaches it as the key.
  Kestrix::ProvidersApi::SetupProvider<Kestrix::IAttributesProvider>(&player, true);
  EXPECT_TRUE(RuleEnginePackage::PredicateApi->Eval("User:player.level = 7"));
  // Ends the services while the player still exists; the API pointer is empty afterwards.
  Kestrix::KestrixServiceFactory::End();
  EXPECT_FALSE(RuleEnginePackage::PredicateApi);
}
