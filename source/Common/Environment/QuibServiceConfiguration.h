#pragma once

#include <string>

namespace Quib {

struct EnvironmentInfo;

// The server environment that this client uses. Everything is empty if there is none.
struct QuibServiceConfiguration {
  std::string EnvironmentName, APIEndpoint, CheatAPIEndpoint;
  std::string EnvironmentPrefix;           // in the names of stored preferences, to separate the environments
  std::string BackendVersion = "UNKNOWN";  // until the server has sent it

  static QuibServiceConfiguration& Instance();  // at first that of the build's environment "default"
  static void SetNewConfiguration(const EnvironmentInfo& environment);
};

}  // namespace Quib
