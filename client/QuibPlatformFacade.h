#pragma once

#include "client/QuibServiceFacade.h"

namespace Quib::Client {

// The game's connection to its server. It takes the access token from the responses to some logins; after all others,
// the caller sets it.
class QuibPlatformFacade : public QuibServiceFacade {
 public:
  static QuibPlatformFacade& Instance();  // created on first use, destroyed at the end of the application
  static QuibPlatformFacade& Instance(PlatformSetup platformSetup);  // uses the setup only if it creates the instance
  static bool Initialized() { return _instance != nullptr; }

  const std::string& AccessToken() const override { return _accessToken; }
  void SetAccessToken(const std::string& accessToken) override { _accessToken = accessToken; }

 private:
  QuibPlatformFacade();

  static Engine::Owned<QuibPlatformFacade> _instance;
  std::string _accessToken;
};

}  // namespace Quib::Client
