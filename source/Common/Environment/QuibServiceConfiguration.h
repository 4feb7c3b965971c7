#pragma once

#include <string>

namespace Quib {

struct EnvironmentInfo;

// The server environment that this client talks to. Without one all is empty.
struct QuibServiceConfiguration {
  std::string EnvironmentName, APIEndpoint, CheatAPIEndpoint;
  std::string EnvironmentPrefix;           // of every stored preference: environments never see each other's
  std::string BackendVersion = "UNKNOWN";  // until the server has told it

  static QuibServiceConfiguration& Instance();  // at first that of the build's environment "default"
  static void SetNewConfiguration(const EnvironmentInfo& environment);
};

}  // namespace Quib
