#pragma once

#include <string>

namespace Quib {

// The server environment that this client talks to. Without one all is empty.
struct QuibServiceConfiguration {
  std::string EnvironmentName, APIEndpoint, CheatAPIEndpoint;
  std::string EnvironmentPrefix;  // of every stored preference: environments never see each other's
  std::string BackendVersion = "UNKNOWN";

  static QuibServiceConfiguration& Instance();
};

}  // namespace Quib
