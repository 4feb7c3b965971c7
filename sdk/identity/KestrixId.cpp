#include "sdk/identity/KestrixId.h"

#include "engine/core/Error.h"

namespace Kestrix::Identity {

DESCRIBE(KestrixIdConfig, Engine::DataAsset, _clientId, _authorizationEndpoint, _logoutEndpoint, _logoutUrl,
         _apiEndpoint, _verboseLogging, _mobileAuthUrlScheme, _loginSuccessMessageUrl, _logoutSuccessMessageUrl,
         _halvorApiKey, _authBrowserSessionDurationSeconds);

void KestrixIdConfig::Initialize(Engine::Ref<KestrixIdConfig>) { Engine::NotBuilt("KestrixIdConfig::Initialize"); }
bool KestrixId::IsLoggedIn() { Engine::NotBuilt("KestrixId::IsLoggedIn"); }
Engine::Owned<OidcAuthorizer> AuthorizerFactory::Create() { Engine::NotBuilt("AuthorizerFactory::Create"); }

}  // namespace Kestrix::Identity
