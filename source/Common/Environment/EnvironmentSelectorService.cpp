#include "source/Common/Environment/EnvironmentSelectorService.h"

#include <algorithm>
#include <sstream>

#include "engine/assets/Resources.h"

namespace Quib {

using Environment = EnvironmentSelectorService::Environment;

EnvironmentSelectorService::EnvironmentSelectorService() {
  InitializeEnvironments("data/Environments/default");
  InitializeEnvironments("data/Environments/feature");
}

void EnvironmentSelectorService::InitializeEnvironments(std::string_view folder) {
  for (Engine::TextAsset* resource : Engine::Resources::LoadAll<Engine::TextAsset>(folder)) {
    std::istringstream lines(resource->Text());
    std::string name, endpoint;
    if (!std::getline(lines, name) || !std::getline(lines, endpoint)) continue;
    _environments.push_back(std::make_shared<EnvironmentInfo>(endpoint, "", name, resource->Name));
  }
}

static Environment Find(const std::vector<Environment>& environments, std::string EnvironmentInfo::* field,
                        std::string_view text) {
  auto found = std::ranges::find_if(environments, [&](const Environment& one) { return (*one).*field == text; });
  return found == environments.end() ? nullptr : *found;
}

Environment EnvironmentSelectorService::GetEnvironmentByPrefix(std::string_view prefix) const {
  return Find(_environments, &EnvironmentInfo::EnvironmentPrefix, prefix);
}

Environment EnvironmentSelectorService::GetEnvironmentByName(std::string_view environmentName) const {
  return Find(_environments, &EnvironmentInfo::EnvironmentName, environmentName);
}

Environment EnvironmentSelectorService::GetEnvironmentByUrl(const std::string& url) const {
  std::string prefix = url;
  std::erase_if(prefix, [](char c) { return c == '/' || c == '.' || c == ':'; });
  return std::make_shared<EnvironmentInfo>(url, url + "/cheat", url, prefix);
}

}  // namespace Quib
