#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Engine {
struct Texture;
}

namespace Quib {

ENUM(ESocialConnection, NONE = 0, GOOGLE_PLAY = 1, GAME_CENTER = 2, FACEBOOK = 3, APPLE_ACCOUNT = 4, KESTRIX_ID = 5);

// What a provider outside the game knows of the player.
struct ExternalProfileInfo {
  ESocialConnection ConnectionType = ESocialConnection::NONE;
  std::string UserId, AccessToken, Name, Email;
  Engine::Ref<Engine::Texture> Picture;
  std::string AuthorizationCode;  // of Apple's sign-in alone
};

}  // namespace Quib
