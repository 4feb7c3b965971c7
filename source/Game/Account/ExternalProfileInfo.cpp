#include "source/Game/Account/ExternalProfileInfo.h"

#include "engine/render/Texture.h"
#include "protocol/account.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

std::string ExternalProfileInfo::ToString() const {
  return "[ ConnectionType: " + Engine::EnumName(ConnectionType) + ", UserId: " + UserId + ", Name: " + Name +
         ", Email: " + Email + ", HasPicture: " + (Picture ? "True" : "False") + ", ]";
}

ESocialConnection SocialConnectionExt::Convert(Client::TEIntegrationType type) {
  using enum Client::TEIntegrationType;
  switch (type) {
    case GAME_CENTER:
      return ESocialConnection::GAME_CENTER;
    case GOOGLE_PLAY:
      return ESocialConnection::GOOGLE_PLAY;
    case FACEBOOK:
      return ESocialConnection::FACEBOOK;
    case APPLE_ACCOUNT:
      return ESocialConnection::APPLE_ACCOUNT;
    case KESTRIX_ID:
      return ESocialConnection::KESTRIX_ID;
    default:
      QuibDebug::LogError("You SHOULD check this code if this error popup.");
      return ESocialConnection::NONE;
  }
}

std::string SocialConnectionExt::ToPrintable(const SocialConnections& connections) {
  std::string text = "{\n";
  for (const auto& [connection, id] : connections) text += "{ " + Engine::EnumName(connection) + ": " + id + " }\n";
  return text + "}";
}

}  // namespace Quib
