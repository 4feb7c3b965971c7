#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Log.h"
#include "sdk/identity/OidcAuthorizer.h"

namespace Kestrix::Identity {

// How the app is known to the publisher's sign-in.
struct KestrixIdConfig : Engine::DataAsset {
  std::string _clientId, _authorizationEndpoint, _logoutEndpoint, _logoutUrl, _apiEndpoint;
  bool _verboseLogging = false;
  std::string _mobileAuthUrlScheme, _loginSuccessMessageUrl, _logoutSuccessMessageUrl, _halvorApiKey;
  int32_t _authBrowserSessionDurationSeconds = 7200;  // how long a login counts

  static void Initialize(Engine::Ref<KestrixIdConfig> config);  // before anything else here
  static const KestrixIdConfig& Current();                      // without texts before that
  DESCRIBED(KestrixIdConfig)
};

// Log lines of this module. They never hold a token, a code or the query of an address.
struct KestrixIdLog {
  static void Write(Engine::Severity level, const std::string& message);
  static void Verbose(const std::string& message);  // only where the configuration asks for it
};

// What the host counts of logins, and what it tells the identity service about its player.
struct IAnalytics {
  virtual ~IAnalytics() = default;
  virtual void TrackLoginStart() {}
  virtual void TrackLoginEnd(bool /*success*/) {}
  virtual void TrackLogoutStart() {}
  virtual void TrackLogoutEnd(bool /*success*/) {}
  virtual std::string DeviceToken() const = 0;
  virtual std::string GameUserId() const = 0;
};

struct KestrixId {
  static bool IsLoggedIn();
  static void SetAnalytics(Engine::Ref<IAnalytics> analytics) { _analytics = std::move(analytics); }
  static const Engine::Ref<IAnalytics>& Analytics() { return _analytics; }  // none: the service hears of no player

 private:
  static inline Engine::Ref<IAnalytics> _analytics;
};

struct AuthorizerFactory {
  static Engine::Owned<OidcAuthorizer> Create();
};

}  // namespace Kestrix::Identity
