#include "sdk/ruleengine/ConditionExtraction.h"

namespace Kestrix::RuleEngine {

namespace {
bool IsWord(TokenType type) { return type == TokenType::AND || type == TokenType::OR || type == TokenType::IN; }

std::string TextOf(const Node& node) {
  const std::string& token = node.Token.Text;
  if (node.Token.Type == TokenType::LPAREN) return "(" + TextOf(node.Children[0]) + ")";
  if (node.Children.empty()) return token;
  // Operators that are words need spaces around them, or they would merge with their neighbours.
  std::string operation = IsWord(node.Token.Type) ? " " + token + " " : token;
  return TextOf(node.Children[0]) + operation + TextOf(node.Children[1]);
}

std::string OperandText(const Node& operand) {
  std::string text = TextOf(operand);
  return text.empty() ? "null" : text;
}

void Gather(const Node& node, std::vector<std::string>& conditions) {
  switch (node.Token.Type) {
    case TokenType::End:
      break;
    case TokenType::LPAREN:
    case TokenType::AND:
    case TokenType::OR:
      for (const Node& child : node.Children) Gather(child, conditions);
      break;
    default:
      conditions.push_back(node.Children.empty() ? TextOf(node)
                                                 : OperandText(node.Children[0]) + " " + node.Token.Text + " " +
                                                       OperandText(node.Children[1]));
  }
}
}  // namespace

std::vector<std::string> ExtractConditions(const Node& tree) {
  std::vector<std::string> conditions;
  Gather(tree, conditions);
  return conditions;
}

}  // namespace Kestrix::RuleEngine
