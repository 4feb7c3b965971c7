#pragma once

#include <string>

namespace Quib {

// A server environment, as the build brings it or a developer has typed it.
struct EnvironmentInfo {
  EnvironmentInfo() = default;
  EnvironmentInfo(std::string endpoint, std::string cheatEndpoint, std::string name, std::string prefix);
  std::string ToString() const;

  std::string EnvironmentApiEndpoint, EnvironmentCheatApiEndpoint;  // the second one only for some
  std::string EnvironmentName;
  std::string EnvironmentPrefix;  // by which the environment is found, and under which it keeps its preferences
  bool IsLastUsed = false;
};

}  // namespace Quib
