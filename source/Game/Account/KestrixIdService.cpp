#include "source/Game/Account/KestrixIdService.h"

#include "engine/core/Frame.h"
#include "engine/core/Time.h"
#include "engine/render/Texture.h"
#include "sdk/identity/KestrixId.h"

namespace Quib {

using namespace Kestrix::Identity;

DESCRIBE(KestrixIdInitializer, Engine::Component, _config, _defaultProfileImage);

namespace {
Engine::Ref<Engine::Texture> _defaultProfileImage;
std::string _currentKestrixLinkedId;
Engine::Owned<OidcAuthorizer> _authorizer;  // while the player signs in

const Engine::ApplicationPart _part(Engine::ApplicationPart::Phase::Game, nullptr, [] {
  _authorizer.reset();
  _currentKestrixLinkedId.clear();
});
}  // namespace

void KestrixIdService::Initialize(Engine::Ref<KestrixIdConfig> config, Engine::Ref<Engine::Texture> image) {
  KestrixIdConfig::Initialize(std::move(config));
  _defaultProfileImage = std::move(image);
}

bool KestrixIdService::IsKestrixIdSignedIn() { return KestrixId::IsLoggedIn(); }

void KestrixIdService::Login(AccountSystem::ProfileHandler onComplete, bool forceNewSession) {
  _authorizer = AuthorizerFactory::Create();
  _authorizer->Login(
      [onComplete](const AuthResult& result) {
        Engine::RunOnMainThread([onComplete, result] {
          if (!result.Success) return onComplete({});
          onComplete(GenerateExternalProfileInfo(result.AccessToken));
        });
      },
      forceNewSession);
}

void KestrixIdService::LoadKestrixIdCredentials(bool forceLogin, AccountSystem::ProfileHandler onComplete) {
  if (forceLogin) return Login(std::move(onComplete), false);
  onComplete(GenerateExternalProfileInfo(""));
}

ExternalProfileInfo KestrixIdService::GenerateExternalProfileInfo(const std::string& accessToken) {
  const ExternalProfileInfo profile{.ConnectionType = ESocialConnection::KESTRIX_ID, .AccessToken = accessToken};
  return GetProfileInfoWithOverwrittenId(profile, _currentKestrixLinkedId);
}

ExternalProfileInfo KestrixIdService::GetProfileInfoWithOverwrittenId(const ExternalProfileInfo& profile,
                                                                      const std::string& id) {
  return {.ConnectionType = profile.ConnectionType,
          .UserId = id,
          .AccessToken = profile.AccessToken,
          .Name = id,
          .Picture = _defaultProfileImage};
}

void KestrixIdService::UpdateKestrixLinkedId(const AccountSystem::SocialConnections& connections) {
  auto linked = connections.find(ESocialConnection::KESTRIX_ID);
  // Emptied if the player has no link. Otherwise the last player's id would stay.
  _currentKestrixLinkedId = linked == connections.end() ? "" : linked->second;
}

}  // namespace Quib
