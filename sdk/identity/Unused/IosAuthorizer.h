#pragma once

#include "engine/scene/Component.h"
#include "sdk/identity/AndroidAuthorizer.h"

namespace Kestrix::Identity {

// On iOS the page opens in a session of the system's, which only a native part of the app can begin. Without one a
// login ends at once.
class IosAuthorizer : public DeepLinkAuthorizer {
 public:
  void HandleCallback(const std::string& callbackUrl, const std::optional<NativeAuthError>& error);

 protected:
  bool PresentLoginUrlToUser(const std::string& url) override;
};

// The object to which that part sends how the session has ended: the link back, or "NativeError:5:No window".
struct IosAuthReceiver : Engine::Component {
  Engine::Callback<void(const std::string& callbackUrl, const std::optional<NativeAuthError>& error)> AuthResultHandler;
  void HandleAuthResult(const std::string& callbackUrl);
  DESCRIBED(IosAuthReceiver)
};

}  // namespace Kestrix::Identity
