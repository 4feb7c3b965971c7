#pragma once

#include <string>

namespace Quib {

// A server environment, from the build or typed in by a developer.
struct EnvironmentInfo {
  EnvironmentInfo() = default;
  EnvironmentInfo(std::string endpoint, std::string cheatEndpoint, std::string name, std::string prefix);
  std::string ToString() const;

  std::string EnvironmentApiEndpoint, EnvironmentCheatApiEndpoint;  // the second one only for some
  std::string EnvironmentName;
  std::string EnvironmentPrefix;  // identifies the environment, also in the names of its preferences
  bool IsLastUsed = false;
};

}  // namespace Quib
