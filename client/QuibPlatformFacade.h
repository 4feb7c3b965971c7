#pragma once

#include "client/QuibServiceFacade.h"

namespace Quib::Client {

// The game's own way to its server. It takes over the access token out of the answer of every login.
class QuibPlatformFacade : public QuibServiceFacade {
 public:
  static QuibPlatformFacade& Instance();                             // made at its first use, ends with the application
  static QuibPlatformFacade& Instance(PlatformSetup platformSetup);  // the setup counts only when this call makes it
  static bool Initialized() { return _instance != nullptr; }

  const std::string& AccessToken() const override { return _accessToken; }
  void SetAccessToken(const std::string& accessToken) override { _accessToken = accessToken; }

 private:
  QuibPlatformFacade();

  static Engine::Owned<QuibPlatformFacade> _instance;
  std::string _accessToken;
};

}  // namespace Quib::Client
