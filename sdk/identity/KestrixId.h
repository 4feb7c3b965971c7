#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/core/Log.h"
#include "sdk/identity/OidcAuthorizer.h"

namespace Kestrix::Identity {

// The app's settings for the publisher's sign-in service: its client id, the service's addresses and more.
struct KestrixIdConfig : Engine::DataAsset {
  std::string _clientId, _authorizationEndpoint, _logoutEndpoint, _logoutUrl, _apiEndpoint;
  bool _verboseLogging = false;
  std::string _mobileAuthUrlScheme, _loginSuccessMessageUrl, _logoutSuccessMessageUrl, _halvorApiKey;
  int32_t _authBrowserSessionDurationSeconds = 7200;  // how long a login counts

  static void Initialize(Engine::Ref<KestrixIdConfig> config);  // must be called first
  static const KestrixIdConfig& Current();                      // empty before that
  DESCRIBED(KestrixIdConfig)
};

// Writes this module's log messages, which never contain a token, a code or the query of an address.
struct KestrixIdLog {
  static void Write(Engine::Severity level, const std::string& message);
  static void Verbose(const std::string& message);  // only if enabled in the configuration
};

// Implemented by the host application: receives login events and provides the player's ids for the identity service.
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
  static const Engine::Ref<IAnalytics>& Analytics() { return _analytics; }  // empty: no player ids are sent

 private:
  static inline Engine::Ref<IAnalytics> _analytics;
};

struct AuthorizerFactory {
  static Engine::Owned<OidcAuthorizer> Create();
};

}  // namespace Kestrix::Identity
