#include "sdk/identity/Unused/IosAuthorizer.h"

#include <charconv>

#include "sdk/identity/KestrixId.h"

namespace Kestrix::Identity {

DESCRIBE(IosAuthReceiver, Engine::Component, HandleAuthResult);

bool IosAuthorizer::PresentLoginUrlToUser(const std::string& url) {
  KestrixIdLog::Verbose("Presenting Auth URL [" + HttpParser::WithoutQuery(url) + "]");
  return false;
}

void IosAuthorizer::HandleCallback(const std::string& callbackUrl, const std::optional<NativeAuthError>& error) {
  if (error) return HandleNativeAuthError(*error);
  HandleDeepLinkActivated(callbackUrl);
}

// Any error from the system ends the login, including the one that it reports if the player closes the page.
void IosAuthReceiver::HandleAuthResult(const std::string& callbackUrl) {
  static constexpr std::string_view mark = "NativeError:";
  const size_t colon = callbackUrl.starts_with(mark) ? callbackUrl.find(':', mark.size()) : std::string::npos;
  if (colon == std::string::npos) return AuthResultHandler(callbackUrl, {});
  NativeAuthError error{0, callbackUrl.substr(colon + 1)};
  std::from_chars(callbackUrl.data() + mark.size(), callbackUrl.data() + colon, error.NativeErrorCode);
  AuthResultHandler("", error);
}

}  // namespace Kestrix::Identity
