/*
 * Turns rules into trees and compares these in a short text form, first with a long list of known
 * results and then for faulty, very deep and random rules. A syntax error doesn't stop the parser:
 * it logs the error, skips what it can't use and returns the rest. Only rules that are nested too
 * deeply or have too many parts make it throw. The last test splits trees into the conditions that
 * they consist of.
 */
#include "sdk/ruleengine/RuleEnginePredicateParser.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "sdk/ruleengine/ConditionExtraction.h"

using namespace Kestrix::RuleEngine;

namespace {
// Returns a tree as pairs in braces, with "?" for a missing operand.
std::string Tree(const Node& node) {
  // Has to come first, since such a node has no children and would otherwise be written as its
  // bare text.
  if (node.Token.Type == TokenType::End) return "?";
  if (node.Children.empty()) return node.Token.Text;
  if (node.Children.size() == 1) return "(" + Tree(node.Children[0]) + ")";
  // Any other node has two children: a missing operand is present as an End node, so the second
  // index is valid.
  return "{" + Tree(node.Children[0]) + " " + node.Token.Text + " " + Tree(node.Children[1]) + "}";
}
std::string TreeOf(std::string_view predicate) { return Tree(RuleEnginePredicateParser::Parse(predicate)); }

std::string Repeated(std::string_view part, int count) {
  std::string text;
  while (count-- > 0) text += part;
  return text;
}
}  // namespace

TEST(PredicateParser, ParsedTreesMatchTheReference) {  // see reference/
  Engine::Log::SetEnabled(false);
  std::vector<std::string> lines = Engine::Files::ReadLines("tests/sdk/ruleengine/PredicateTrees.txt");
  // Without this check, an empty list would let the test pass without comparing anything.
  ASSERT_EQ(lines.size(), 2000u);
  for (const std::string& line : lines) {
    size_t tab = line.find('\t');
    EXPECT_EQ(TreeOf(line.substr(0, tab)), line.substr(tab + 1)) << line;
  }
}

TEST(PredicateParser, CharactersThatStartNoTokenAreSkipped) {
  // A minus counts as a sign only directly before its digits, and a dot only with digits after it.
  // INx is read as IN, and its x is dropped. The operators need capitals, so the word "and" leaves
  // no tree at all.
  struct {
    std::string Predicate, Tree;
  } cases[] = {
      {"User:a > 5.", "{User:a > 5}"},
      {"User:a > - 5", "{User:a > 5}"},
      {"User:a INx [\"b\"]", "{User:a IN [\"b\"]}"},
      {"and", "?"},
      {"\xFF true \"", "true"},
      {"User:a IN [\"New York\", \"é\"]", "{User:a IN [\"New York\",\"é\"]}"},
  };
  for (const auto& [predicate, tree] : cases) EXPECT_EQ(TreeOf(predicate), tree) << predicate;
}

TEST(PredicateParser, ASyntaxErrorIsLoggedOnceWithItsPosition) {
  Engine::Log::Clear();
  TreeOf("User:a = 1 AND (true OR false)");
  EXPECT_TRUE(Engine::Log::Lines().empty());
  TreeOf("User:a = # 1 )) AND");
  ASSERT_EQ(Engine::Log::Lines().size(), 1u);
  // Three places are wrong, but only the first is logged. Characters are counted from zero, which
  // gives 9 for the #.
  EXPECT_EQ(Engine::Log::Lines()[0].Text, "A rule has a syntax error at character 9: User:a = # 1 )) AND");
}

TEST(PredicateParser, RulesThatWouldOverflowTheStackAreRejected) {
  // The limit is 200 open parentheses at a time. The 300 pairs further down are fine because each
  // closes before the next opens.
  EXPECT_NO_THROW(TreeOf(Repeated("(", 200) + "1" + Repeated(")", 200)));
  EXPECT_THROW(TreeOf(Repeated("(", 201) + "1"), Engine::FormatError);
  EXPECT_NO_THROW(TreeOf(Repeated("(true) AND ", 300) + "true"));
  EXPECT_NO_THROW(TreeOf(Repeated("true AND ", 5000) + "true"));
  EXPECT_THROW(TreeOf(Repeated("[=", 5001)), Engine::FormatError);
}

TEST(PredicateParser, TheParserAcceptsAnyBytes) {
  Engine::Log::SetEnabled(false);
  // The fixed seed makes a failure repeatable.
  std::mt19937 random(1);
  const std::string alphabet = "ANDORIN()[]<>=!,\"\"::-.019aztrue \n\0\xC3\xFF";
  const int rounds = std::getenv("LONG_RUNS") ? 2'000'000 : 20'000;
  for (int i = 0; i < rounds; ++i) {
    std::string text(random() % 60, ' ');
    for (char& c : text) c = alphabet[random() % alphabet.size()];
    for (const std::string& condition : ExtractConditions(RuleEnginePredicateParser::Parse(text))) {
      EXPECT_FALSE(condition.empty()) << text;
    }
  }
  // Long runs of unfinished tokens must come back without an exception.
  for (const char* part : {"a", "a:", "\"", "-", "[\"a\",", "1.", "["}) TreeOf(Repeated(part, 100'000));
}

TEST(PredicateParser, ConditionsAreExtractedFromARule) {
  // AND and OR separate conditions, also within parentheses, but not inside an operand of a
  // comparison. Blanks are unified, so differently spaced rules give the same text. A comparison
  // without its right side gets null, while an empty side of OR gives no condition.
  struct {
    std::string Predicate;
    std::vector<std::string> Conditions;
  } cases[] = {
      {"User:a = 1 AND (Device:b > 2 OR true)", {"User:a = 1", "Device:b > 2", "true"}},
      {"User:a   =    1", {"User:a = 1"}},
      {"( User:a = 1 ) = true", {"(User:a=1) = true"}},
      {"(User:a AND User:b IN [\"c d\"]) = true", {"(User:a AND User:b IN [\"c d\"]) = true"}},
      {"User:a =", {"User:a = null"}},
      {"[\"a\", \"b\"] OR ", {"[\"a\",\"b\"]"}},
      {"#", {}},
  };
  for (const auto& [predicate, conditions] : cases) {
    EXPECT_EQ(ExtractConditions(RuleEnginePredicateParser::Parse(predicate)), conditions) << predicate;
  }
}
