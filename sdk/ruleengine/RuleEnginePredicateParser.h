#pragma once

#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

#include "sdk/ruleengine/RuleEnginePredicateLexer.h"

namespace Kestrix::RuleEngine {

// A part of a predicate. Its token tells what it is: an operator has two children, "(" has one, "[" holds the text of
// its whole list, the end stands for an operand that is missing.
struct Node {
  RuleEngine::Token Token;
  std::vector<Node> Children;
};

using TokenSet = uint32_t;  // a bit per type

// Turns the text of a predicate into its tree. A broken text gives the tree of what can be understood, and a line in
// the log. FormatError for one that is too large to be evaluated.
class RuleEnginePredicateParser {
 public:
  static Node Parse(std::string_view predicate);

 private:
  explicit RuleEnginePredicateParser(std::vector<Token> tokens) : _tokens(std::move(tokens)) {}

  // After a mistake each of these goes on, no farther than to one of `until`, for which its caller waits.
  Node Expression(int32_t leastRank, TokenSet until);  // with operators that bind at least so tightly
  Node Operand(TokenSet until);
  Node Parentheses(TokenSet until);
  Node List(TokenSet until);

  TokenType Now() const { return _tokens[_next].Type; }
  Token Take();
  bool Reach(TokenSet wanted);
  void SkipTo(TokenSet until);  // always holds the end
  void NoteMistake();

  std::vector<Token> _tokens;
  size_t _next = 0;
  size_t _mistakePlace = RuleEnginePredicateLexer::Nowhere;
  int32_t _levelCount = 0;
  int32_t _operatorCount = 0;
  bool _isLost = false;  // a part broke off: whatever it is an operand of ends here, too
};

}  // namespace Kestrix::RuleEngine
