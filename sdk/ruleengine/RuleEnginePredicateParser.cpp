#include "sdk/ruleengine/RuleEnginePredicateParser.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"

namespace Kestrix::RuleEngine {

namespace {
// Both limit the depth of a tree, since functions that process it are recursive and could exhaust the stack.
constexpr int32_t _maxLevels = 200;
constexpr int32_t _maxOperators = 5000;

template <class... T>
constexpr TokenSet SetOf(T... types) {
  return (... | (TokenSet(1) << int32_t(types)));
}
constexpr TokenSet _comparators =
    SetOf(TokenType::GT, TokenType::GE, TokenType::LT, TokenType::LE, TokenType::EQ, TokenType::NEQ, TokenType::IN);
constexpr TokenSet _operators = _comparators | SetOf(TokenType::AND, TokenType::OR);
constexpr TokenSet _values = SetOf(TokenType::TRUE, TokenType::FALSE, TokenType::TRUE_LOWER, TokenType::FALSE_LOWER,
                                   TokenType::NAMESPACE, TokenType::DECIMAL, TokenType::STRING);
constexpr TokenSet _starts = _values | SetOf(TokenType::LPAREN, TokenType::LBRA);

bool Has(TokenSet set, TokenType type) { return (set & SetOf(type)) != 0; }

// Comparisons have a higher precedence than AND and OR.
int32_t RankOf(TokenType type) {
  if (Has(_comparators, type)) return 7;
  return Has(_operators, type) ? 6 : -1;
}
}  // namespace

Node RuleEnginePredicateParser::Parse(std::string_view predicate) {
  RuleEnginePredicateLexer lexer(predicate);
  RuleEnginePredicateParser parser(std::move(lexer.Tokens));
  Node tree = parser.Expression(0, SetOf(TokenType::End));
  if (parser.Now() != TokenType::End) parser.NoteMistake();

  size_t mistake = std::min(lexer.UnknownPlace, parser._mistakePlace);
  if (mistake != RuleEnginePredicateLexer::Nowhere) {
    Engine::Log::Warning(
        Engine::Format("A rule has a syntax error at character {0}: {1}", int64_t(mistake), predicate.substr(0, 200)));
  }
  return tree;
}

// All operators are left-associative.
Node RuleEnginePredicateParser::Expression(int32_t leastRank, TokenSet until) {
  Node left = Operand(until);
  while (!_isLost && RankOf(Now()) >= leastRank) {
    if (++_operatorCount > _maxOperators) throw Engine::FormatError("A rule has too many operators");
    Node pair{Take(), {}};
    int32_t rank = RankOf(pair.Token.Type);
    pair.Children.reserve(2);
    pair.Children.push_back(std::move(left));
    pair.Children.push_back(Expression(rank + 1, until | _operators));
    left = std::move(pair);
  }
  _isLost = false;
  return left;
}

Node RuleEnginePredicateParser::Operand(TokenSet until) {
  bool isThere = Reach(_starts);
  if (Now() == TokenType::LPAREN) return Parentheses(until);
  if (Now() == TokenType::LBRA) return List(until);
  if (isThere) return {Take(), {}};
  SkipTo(until);
  _isLost = true;
  return {};
}

Node RuleEnginePredicateParser::Parentheses(TokenSet until) {
  if (++_levelCount > _maxLevels) throw Engine::FormatError("A rule has too many levels");
  Node node{Take(), {}};
  node.Children.push_back(Expression(0, until | SetOf(TokenType::RPAREN)));
  --_levelCount;

  if (Reach(SetOf(TokenType::RPAREN))) {
    ++_next;
  } else if (!Has(until | _operators, Now())) {
    SkipTo(until);
    _isLost = true;
  }
  return node;
}

// Skipped tokens still belong to the list, so [1, 2] contains 1 and 2.
Node RuleEnginePredicateParser::List(TokenSet until) {
  size_t first = _next++;
  bool hasInside = Reach(SetOf(TokenType::LIST));
  if (hasInside) ++_next;
  if (hasInside ? Reach(SetOf(TokenType::RBRA)) : Now() == TokenType::RBRA) {
    ++_next;
  } else {
    SkipTo(until | _operators);
  }

  Node list{_tokens[first], {}};
  for (size_t i = first + 1; i < _next; ++i) list.Token.Text += _tokens[i].Text;
  return list;
}

Token RuleEnginePredicateParser::Take() { return std::move(_tokens[_next++]); }

// Returns true if the next token is one of `wanted`, possibly after skipping a superfluous one.
bool RuleEnginePredicateParser::Reach(TokenSet wanted) {
  if (Has(wanted, Now())) return true;
  NoteMistake();
  if (Now() == TokenType::End || !Has(wanted, _tokens[_next + 1].Type)) return false;
  ++_next;
  return true;
}

void RuleEnginePredicateParser::SkipTo(TokenSet until) {
  while (!Has(until, Now())) ++_next;
}

void RuleEnginePredicateParser::NoteMistake() { _mistakePlace = std::min(_mistakePlace, _tokens[_next].Place); }

}  // namespace Kestrix::RuleEngine
