#pragma once

#include <map>
#include <string>

#include "engine/core/Type.h"

namespace Engine {
struct Texture;
}

namespace Quib {

ENUM(ESocialConnection, NONE = 0, GOOGLE_PLAY = 1, GAME_CENTER = 2, FACEBOOK = 3, APPLE_ACCOUNT = 4, KESTRIX_ID = 5);

// The player's profile at an external provider.
struct ExternalProfileInfo {
  ESocialConnection ConnectionType = ESocialConnection::NONE;
  std::string UserId, AccessToken, Name, Email;
  Engine::Ref<Engine::Texture> Picture;
  std::string AuthorizationCode;  // of Apple's sign-in alone

  std::string ToString() const;  // without the secrets
};

namespace Client {
enum class TEIntegrationType : int32_t;
}

// The player's ids at the providers, as the server has linked them.
struct SocialConnectionExt {
  using SocialConnections = std::map<ESocialConnection, std::string>;
  template <class Map>  // the server's map, by its own types
  static SocialConnections ConvertToSocialConnections(const Map& ids) {
    SocialConnections connections;
    for (const auto& [type, id] : ids) connections[Convert(type)] = id;
    return connections;
  }
  static ESocialConnection Convert(Client::TEIntegrationType type);
  static std::string ToPrintable(const SocialConnections& connections);
};

}  // namespace Quib
