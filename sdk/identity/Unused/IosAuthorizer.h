#pragma once

#include "engine/scene/Component.h"
#include "sdk/identity/AndroidAuthorizer.h"

namespace Kestrix::Identity {

// On iOS, the page opens in a system session that only native code can start. Without that code, a login ends
// immediately.
class IosAuthorizer : public DeepLinkAuthorizer {
 public:
  void HandleCallback(const std::string& callbackUrl, const std::optional<NativeAuthError>& error);

 protected:
  bool PresentLoginUrlToUser(const std::string& url) override;
};

// Receives the result of that session from the native code: the returned link, or "NativeError:5:No window".
struct IosAuthReceiver : Engine::Component {
  Engine::Callback<void(const std::string& callbackUrl, const std::optional<NativeAuthError>& error)> AuthResultHandler;
  void HandleAuthResult(const std::string& callbackUrl);
  DESCRIBED(IosAuthReceiver)
};

}  // namespace Kestrix::Identity
