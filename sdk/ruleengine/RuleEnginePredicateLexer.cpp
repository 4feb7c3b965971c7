#include "sdk/ruleengine/RuleEnginePredicateLexer.h"

namespace Kestrix::RuleEngine {

namespace {
bool IsDigit(char c) { return c >= '0' && c <= '9'; }
bool IsLetter(char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }
bool IsInKey(char c) { return IsLetter(c) || IsDigit(c) || c == '_' || c == '.' || c == '-'; }
bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r' || c == '\f'; }

// Returns the end of a sequence of matching characters that begins at `from`.
size_t EndOfRun(std::string_view text, size_t from, bool (*isInside)(char)) {
  while (from < text.size() && isInside(text[from])) ++from;
  return from;
}

// Each …Length function returns the length of its kind of token at the start of a text, or 0.
size_t DecimalLength(std::string_view text) {
  size_t start = text.starts_with('-') ? 1 : 0;
  size_t end = EndOfRun(text, start, IsDigit);
  if (end == start) return 0;
  if (end == text.size() || text[end] != '.') return end;
  size_t endOfFraction = EndOfRun(text, end + 1, IsDigit);
  return endOfFraction > end + 1 ? endOfFraction : end;
}

size_t NamespaceLength(std::string_view text) {
  size_t colon = EndOfRun(text, 0, IsLetter);
  if (colon == 0 || colon == text.size() || text[colon] != ':') return 0;
  size_t end = EndOfRun(text, colon + 1, IsInKey);
  return end > colon + 1 ? end : 0;
}

size_t StringLength(std::string_view text) {
  if (!text.starts_with('"')) return 0;
  size_t end = text.find('"', 1);
  return end == std::string_view::npos ? 0 : end + 1;
}

size_t ListLength(std::string_view text) {
  size_t end = StringLength(text);
  if (end == 0) return 0;
  while (text.substr(end).starts_with(',')) {
    size_t length = StringLength(text.substr(end + 1));
    if (length == 0) break;
    end += 1 + length;
  }
  bool isClosedTwice = text.substr(end).starts_with('"');  // accepts an old format of lists with one item: ["Ann""]
  return isClosedTwice ? end + 1 : end;
}

size_t BlankLength(std::string_view text) { return EndOfRun(text, 0, IsBlank); }

struct TokenRule {
  TokenType Type;
  std::string_view Word;
  size_t (*Length)(std::string_view text) = nullptr;  // null for a fixed word
};
// If several tokens have the same length, the first one is chosen.
constexpr TokenRule _rules[] = {
    {TokenType::AND, "AND"},
    {TokenType::OR, "OR"},
    {TokenType::TRUE, "TRUE"},
    {TokenType::FALSE, "FALSE"},
    {TokenType::TRUE_LOWER, "true"},
    {TokenType::FALSE_LOWER, "false"},
    {TokenType::GT, ">"},
    {TokenType::GE, ">="},
    {TokenType::LT, "<"},
    {TokenType::LE, "<="},
    {TokenType::EQ, "="},
    {TokenType::NEQ, "!="},
    {TokenType::LPAREN, "("},
    {TokenType::RPAREN, ")"},
    {TokenType::LBRA, "["},
    {TokenType::RBRA, "]"},
    {TokenType::IN, "IN"},
    {TokenType::COMMA, ","},
    {TokenType::DECIMAL, "", DecimalLength},
    {TokenType::NAMESPACE, "", NamespaceLength},
    {TokenType::LIST, "", ListLength},
    {TokenType::STRING, "", StringLength},
    {TokenType::WS, "", BlankLength},
};

size_t LengthOf(const TokenRule& rule, std::string_view text) {
  if (rule.Length) return rule.Length(text);
  return text.starts_with(rule.Word) ? rule.Word.size() : 0;
}

bool CanBegin(TokenType type, std::string_view predicate, size_t place, const std::vector<Token>& tokens) {
  // Lists are recognised only after their bracket: elsewhere they would swallow the texts of an invalid predicate.
  if (type == TokenType::LIST) return !tokens.empty() && tokens.back().Type == TokenType::LBRA;
  // A name can't begin in the middle of a word. Without this check, a long word would be searched from each of its
  // characters.
  if (type == TokenType::NAMESPACE) return place == 0 || !IsLetter(predicate[place - 1]);
  return true;
}
}  // namespace

RuleEnginePredicateLexer::RuleEnginePredicateLexer(std::string_view predicate) {
  for (size_t place = 0; place < predicate.size();) {
    std::string_view rest = predicate.substr(place);
    TokenType type = TokenType::End;
    size_t length = 0;
    for (const TokenRule& rule : _rules) {
      size_t candidate = CanBegin(rule.Type, predicate, place, Tokens) ? LengthOf(rule, rest) : 0;
      if (candidate > length) type = rule.Type, length = candidate;
    }
    if (length == 0) {
      if (UnknownPlace == Nowhere) UnknownPlace = place;
      ++place;
      continue;
    }
    if (type != TokenType::WS) Tokens.push_back({type, std::string(rest.substr(0, length)), place});
    place += length;
  }
  Tokens.push_back({TokenType::End, "", predicate.size()});
}

}  // namespace Kestrix::RuleEngine
