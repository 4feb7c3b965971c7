#include "sdk/identity/KestrixId.h"

#include "sdk/core/KestrixServiceFactory.h"
#include "sdk/identity/AndroidAuthorizer.h"
#include "sdk/identity/IdTokenStorage.h"

namespace Kestrix::Identity {

DESCRIBE(KestrixIdConfig, Engine::DataAsset, _clientId, _authorizationEndpoint, _logoutEndpoint, _logoutUrl,
         _apiEndpoint, _verboseLogging, _mobileAuthUrlScheme, _loginSuccessMessageUrl, _logoutSuccessMessageUrl,
         _halvorApiKey, _authBrowserSessionDurationSeconds);

static Engine::Ref<KestrixIdConfig> _current;

void KestrixIdConfig::Initialize(Engine::Ref<KestrixIdConfig> config) {
  KestrixIdLog::Write(Engine::Severity::Info, "Kestrix Identity v1.1.3 initializing...");
  _current = std::move(config);
}
const KestrixIdConfig& KestrixIdConfig::Current() {
  return _current ? *_current : KestrixServiceFactory::GetService<KestrixIdConfig>();
}

void KestrixIdLog::Write(Engine::Severity level, const std::string& message) {
  Engine::Log::Write({.Level = level, .Text = "KestrixId: " + message});
}
void KestrixIdLog::Verbose(const std::string& message) {
  if (KestrixIdConfig::Current()._verboseLogging) Write(Engine::Severity::Info, message);
}

bool KestrixId::IsLoggedIn() { return !IdTokenStorage::IdToken().empty(); }
Engine::Owned<OidcAuthorizer> AuthorizerFactory::Create() { return Engine::MakeOwned<AndroidAuthorizer>(); }

}  // namespace Kestrix::Identity
