#pragma once

#include "engine/scene/Component.h"
#include "source/Game/Account/AccountSystem.h"

namespace Kestrix::Identity {
struct KestrixIdConfig;
}

namespace Quib {

// The player's account with the publisher. Callbacks run on the main thread, and get no profile if the sign-in has
// failed.
class KestrixIdService {
 public:
  static void Initialize(Engine::Ref<Kestrix::Identity::KestrixIdConfig> config,
                         Engine::Ref<Engine::Texture> defaultProfileImage);
  static bool IsKestrixIdSignedIn();
  static void Login(AccountSystem::ProfileHandler onComplete, bool forceNewSession);
  static void LoadKestrixIdCredentials(bool forceLogin, AccountSystem::ProfileHandler onComplete);

  // The profile's id is the one that the server has linked with the player.
  static ExternalProfileInfo GenerateExternalProfileInfo(const std::string& accessToken);
  static ExternalProfileInfo GetProfileInfoWithOverwrittenId(const ExternalProfileInfo& profile, const std::string& id);
  static void UpdateKestrixLinkedId(const AccountSystem::SocialConnections& connections);
};

// Stands in the first scene, with the app's configuration.
class KestrixIdInitializer : public Engine::Component {
  void HandleCreation() override { KestrixIdService::Initialize(_config, _defaultProfileImage); }

  Engine::Ref<Kestrix::Identity::KestrixIdConfig> _config;
  Engine::Ref<Engine::Texture> _defaultProfileImage;
  DESCRIBED(KestrixIdInitializer)
};

}  // namespace Quib
