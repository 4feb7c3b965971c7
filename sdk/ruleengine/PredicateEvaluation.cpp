#include "sdk/ruleengine/PredicateEvaluation.h"

#include <charconv>
#include <cmath>

#include "engine/core/Error.h"

namespace Kestrix::RuleEngine {

namespace {
using TextList = std::vector<std::string>;

double NumberOf(const std::string& text) {
  double number = 0;
  if (std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc()) {
    throw Engine::OverflowError("A rule's number is too large", text);
  }
  return number;
}

// Returns the items of a list such as [1,"Ann","Bo"], without the brackets and quotation marks.
TextList ItemsOf(std::string_view list) {
  auto trim = [](std::string_view text, const char* marks) {
    size_t first = text.find_first_not_of(marks);
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(marks) - first + 1);
  };
  TextList items;
  for (std::string_view rest = trim(list, "[]"); !rest.empty();) {
    size_t comma = std::min(rest.find(','), rest.size());
    if (comma > 0) items.emplace_back(trim(rest.substr(0, comma), "\""));
    rest.remove_prefix(std::min(comma + 1, rest.size()));
  }
  return items;
}

RuleValue NamedValue(const std::string& name, const NamespaceProcessors& processors) {
  size_t colon = name.find(':');
  std::string_view space = std::string_view(name).substr(0, colon);
  auto found = processors.find(space);
  if (found == processors.end()) { throw Engine::ArgumentError("Invalid namespace processor :" + std::string(space)); }
  return found->second->Process(name.substr(colon + 1));
}

bool AreEqual(const RuleValue& left, const RuleValue& right) {
  if (left.Is<TextList>()) return left.Data() == right.Data();  // lists are compared by identity
  if (left.Is<double>() && right.Is<double>() && std::isnan(left.Get<double>())) return std::isnan(right.Get<double>());
  return left == right;
}

bool IsIn(const RuleValue& item, const RuleValue& list) {
  if (list.IsNone()) return false;
  const TextList& items = list.Get<TextList>();
  return !item.IsNone() && std::ranges::find(items, item.ToText()) != items.end();
}

bool Compare(const RuleValue& left, TokenType comparator, const RuleValue& right) {
  if (comparator == TokenType::EQ) return AreEqual(left, right);
  if (comparator == TokenType::NEQ) return !AreEqual(left, right);
  if (comparator == TokenType::IN) return IsIn(left, right);

  if (!GenericNamespaceProcessor::IsNumber(left) || !GenericNamespaceProcessor::IsNumber(right)) return false;
  double a = left.ToNumber(), b = right.ToNumber();
  if (comparator == TokenType::GT) return a > b;
  if (comparator == TokenType::GE) return a >= b;
  if (comparator == TokenType::LT) return a < b;
  return a <= b;
}
}  // namespace

RuleValue Evaluate(const Node& node, const NamespaceProcessors& processors) {
  auto operand = [&](size_t index) { return Evaluate(node.Children[index], processors); };
  switch (node.Token.Type) {
    case TokenType::LPAREN:
      return operand(0);
    case TokenType::TRUE:
    case TokenType::TRUE_LOWER:
      return true;
    case TokenType::FALSE:
    case TokenType::FALSE_LOWER:
      return false;
    case TokenType::DECIMAL:
      return NumberOf(node.Token.Text);
    case TokenType::STRING:
      return node.Token.Text.substr(1, node.Token.Text.size() - 2);
    case TokenType::NAMESPACE:
      return NamedValue(node.Token.Text, processors);
    case TokenType::LBRA:
      return ItemsOf(node.Token.Text);
    case TokenType::AND:
      return AsBoolean(operand(0)) && AsBoolean(operand(1));
    case TokenType::OR:
      return AsBoolean(operand(0)) || AsBoolean(operand(1));
    case TokenType::End:  // a missing operand
      return {};
    default:
      return Compare(operand(0), node.Token.Type, operand(1));
  }
}

bool AsBoolean(const RuleValue& value) {
  if (value.IsNone()) throw Engine::MissingError("A rule expects true or false, but the value is missing");
  return value.Get<bool>();
}

}  // namespace Kestrix::RuleEngine
