#pragma once

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "sdk/ruleengine/RuleEnginePredicateLexer.h"

namespace Kestrix::RuleEngine {

// A node of a predicate's tree. Its token determines the type: an operator has two children and "(" has one; "["
// contains the text of its whole list; the end mark stands for a missing operand.
struct Node {
  RuleEngine::Token Token;
  std::vector<Node> Children;
};

using TokenSet = uint32_t;  // a bit per type

// Parses a predicate into a tree. An invalid text gives a tree of the parts that can be parsed, and a log message.
// Throws FormatError for a text that is too large to evaluate.
class RuleEnginePredicateParser {
 public:
  static Node Parse(std::string_view predicate);

 private:
  explicit RuleEnginePredicateParser(std::vector<Token> tokens) : _tokens(std::move(tokens)) {}

  // After an error, each of these functions continues, but not beyond the next token in `until`, which its caller
  // expects.
  Node Expression(int32_t leastRank, TokenSet until);  // parses operators with at least this precedence
  Node Operand(TokenSet until);
  Node Parentheses(TokenSet until);
  Node List(TokenSet until);

  TokenType Now() const { return _tokens[_next].Type; }
  Token Take();
  bool Reach(TokenSet wanted);
  void SkipTo(TokenSet until);  // `until` always includes the end mark
  void NoteMistake();

  std::vector<Token> _tokens;
  size_t _next = 0;
  size_t _mistakePlace = RuleEnginePredicateLexer::Nowhere;
  int32_t _levelCount = 0;
  int32_t _operatorCount = 0;
  bool _isLost = false;  // after an error, the expression that contains the faulty part ends, too
};

}  // namespace Kestrix::RuleEngine
