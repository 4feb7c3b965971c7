#include "source/Common/Util/TypeFormat.h"

#include <regex>

#include "engine/core/Type.h"

namespace Quib {

std::string TypeFormat::GetBeautifiedTypeName(std::type_index type) {
  static const std::regex superfluous(R"((\w+|\(anonymous namespace\))::| (?=>))");
  static const std::string text = Engine::FullTypeName(typeid(std::string));
  std::string name = Engine::FullTypeName(type);
  for (size_t at; (at = name.find(text)) != std::string::npos;) name.replace(at, text.size(), "string");
  return std::regex_replace(name, superfluous, "");
}

}  // namespace Quib
