#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Callback.h"

namespace Kestrix::Identity {

// How the app is known to the publisher's sign-in.
struct KestrixIdConfig : Engine::DataAsset {
  std::string _clientId, _authorizationEndpoint, _logoutEndpoint, _logoutUrl, _apiEndpoint;
  bool _verboseLogging = false;
  std::string _mobileAuthUrlScheme, _loginSuccessMessageUrl, _logoutSuccessMessageUrl, _halvorApiKey;
  int32_t _authBrowserSessionDurationSeconds = 7200;  // how long a login counts

  static void Initialize(Engine::Ref<KestrixIdConfig> config);  // before anything else here
  DESCRIBED(KestrixIdConfig)
};

struct KestrixId {
  static bool IsLoggedIn();
};

struct AuthResult {
  bool Success = false;
  std::string Error, IdToken, AccessToken;
  std::string ToText() const;  // without the tokens
};

// Signs the player in to his account with the publisher, in the browser.
struct OidcAuthorizer : Engine::Object {
  using ResultHandler = Engine::Callback<void(const AuthResult&)>;
  virtual void Login(ResultHandler resultHandler, bool forceNewSession) = 0;
  virtual void Logout(const std::string& idToken = "",
                      Engine::Callback<void()> onComplete = {}) = 0;  // "": the stored one
};

struct AuthorizerFactory {
  static Engine::Owned<OidcAuthorizer> Create();
};

}  // namespace Kestrix::Identity
