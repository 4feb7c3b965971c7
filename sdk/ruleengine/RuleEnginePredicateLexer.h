#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace Kestrix::RuleEngine {

enum class TokenType : uint8_t {
  End,
  AND,
  OR,
  TRUE,
  FALSE,
  TRUE_LOWER,
  FALSE_LOWER,
  GT,
  GE,
  LT,
  LE,
  EQ,
  NEQ,
  LPAREN,
  RPAREN,
  LBRA,
  RBRA,
  IN,
  COMMA,
  DECIMAL,
  NAMESPACE,  // "User:level"
  LIST,       // all between the brackets: "Ann","Bo"
  STRING,
  WS,
};

struct Token {
  TokenType Type = TokenType::End;
  std::string Text;
  size_t Place = 0;  // position in the predicate
};

// Splits a predicate into tokens. Whitespace and invalid characters are skipped.
struct RuleEnginePredicateLexer {
  static constexpr size_t Nowhere = std::string_view::npos;

  explicit RuleEnginePredicateLexer(std::string_view predicate);

  std::vector<Token> Tokens;      // the last one is the end
  size_t UnknownPlace = Nowhere;  // position of the first invalid character
};

}  // namespace Kestrix::RuleEngine
