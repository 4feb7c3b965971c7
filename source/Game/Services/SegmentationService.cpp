#include "source/Game/Services/SegmentationService.h"

#include "engine/core/Text.h"

namespace Quib {

Engine::Any SegmentationService::Get(const std::string& variableName) const {
  auto variable = _variables.find(variableName);
  return variable == _variables.end() ? Engine::Any() : variable->second;
}

bool SegmentationService::GetAsBool(const std::string& variableName) const {
  Engine::Any value = Get(variableName);
  if (const bool* isOn = value.As<bool>()) return *isOn;
  if (!value.Is<std::string>()) return false;
  std::string text = *value.As<std::string>();
  text.erase(text.find_last_not_of(" \t\r\n") + 1);
  text.erase(0, text.find_first_not_of(" \t\r\n"));
  return Engine::CompareText(text, "true", true) == 0;
}

void SegmentationService::TakeVariables(const std::map<std::string, std::string>& variables) {
  for (const auto& [name, value] : variables) {
    if (_variables.contains(name)) _variables[name] = value;
  }
}

}  // namespace Quib
